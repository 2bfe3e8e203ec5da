/*
 * Offers the buttons that fit the state of the agent's work: feedback once it has stopped, pausing
 * and taking back while it runs, and a new handoff when the state is 'none'. Most decisions go
 * through `decide`, which runs one call under a busy flag and then shows a toast. Feedback goes
 * through its draft's `send` and `settle` instead, so two busy flags have to be looked at there.
 */
import type { TodoAgent } from '#/core/records/work';
import { serverHas } from '#/core/server/features';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Button } from '#/ui/controls/button';
import { useReply } from '../drafts';
import { useTask } from '../taskContext';
import { ButtonRow } from './buttonRow';
import { useDecisions } from './decisions';
import { DraftInput } from './draftInput';

interface AgentActionsProps {
  agent: TodoAgent;
  name: string;
}

/** What the member can do about the agent's work. */
export function AgentActions({ agent, name }: AgentActionsProps) {
  const { todo, access, ops } = useTask();
  // Whatever the agent's state, nothing is offered to a member who can't edit, or on a task that
  // isn't open.
  if (!access.canEdit || todo.status !== 'open') return null;
  switch (agent.state) {
    case 'review':
    case 'blocked':
    case 'failed':
      return <Feedback agent={agent} name={name} />;
    case 'working':
    case 'subtasks':
    case 'plan':
      return <Interruptions />;
    case 'none':
      return (
        <Button size="sm" variant="agent" icon="agent" onPress={() => ops.open('handoff')}>
          Hand off again
        </Button>
      );
    default:
      // Compiles only while the cases above cover every state in the type, so a newly added state
      // shows up here as a type error.
      agent.state satisfies never;
      return null;
  }
}

/** The agent has stopped working. */
function Feedback({ agent, name }: AgentActionsProps) {
  const { todo, ops } = useTask();
  const api = useWorkspaceValue((workspace) => workspace.api);
  // The feedback answers the first of these that isn't null or undefined. An empty string counts
  // as present, so an empty `needs` would still win over a `blocker`.
  const feedback = useReply('feedback', agent.needs ?? agent.blocker ?? agent.summary);
  const { busy, decide, settle } = useDecisions();
  // Joins both flags, so that the task can't be marked done or taken back while feedback is on its
  // way. The button that sends the feedback checks `busy` alone, because it shows `feedback.busy`
  // itself.
  const waiting = busy || feedback.busy;
  return (
    <>
      <DraftInput
        draft={feedback}
        maxLength={8000}
        aria-label="Feedback for the agent"
        placeholder={
          agent.state === 'blocked' ? `Answer ${name}, then send it back` : `What should ${name} change?`
        }
      />
      <ButtonRow>
        {agent.state === 'review' && (
          <Button
            size="sm"
            icon="check"
            disabled={waiting}
            onPress={() => ops.act(() => ops.save({ status: 'done' }), 'Marked done')}
          >
            Mark done
          </Button>
        )}
        <Button
          size="sm"
          variant="secondary"
          disabled={busy || !feedback.trimmed}
          busy={feedback.busy}
          onPress={() => feedback.send((text) => settle(api.sendBack(todo.id, text), 'Sent back'))}
        >
          Send back
        </Button>
        <Button
          size="sm"
          variant="ghost"
          disabled={waiting}
          onPress={() => decide(() => api.takeBack(todo.id), 'Taken back')}
        >
          Take it back
        </Button>
      </ButtonRow>
    </>
  );
}

/** The agent is still working. */
function Interruptions() {
  const { todo } = useTask();
  const { id } = todo;
  // Pausing is offered only where the server has the feature; taking the task back doesn't depend
  // on it.
  const { api, pauses } = useWorkspaceValue((workspace) => ({
    api: workspace.api,
    pauses: serverHas(workspace, 'pause'),
  }));
  const { busy, decide } = useDecisions();
  const paused = Boolean(todo.agentPausedAt);
  // `decide` needs a call that ends in a task detail, so the detail is loaded after the pause has
  // been changed. The order matters: loaded first, it would still tell the old state. On a paused
  // task this sends false, which resumes it.
  const pause = async () => {
    await api.pauseTodo(id, !paused);
    return api.todoDetail(id);
  };
  return (
    <ButtonRow>
      {pauses && (
        <Button
          size="sm"
          variant="secondary"
          icon={paused ? 'play' : 'pause'}
          disabled={busy}
          onPress={() => decide(pause, paused ? 'Resumed' : 'Paused: its next runs wait')}
        >
          {paused ? 'Resume' : 'Pause'}
        </Button>
      )}
      <Button
        size="sm"
        variant="ghost"
        disabled={busy}
        onPress={() => decide(() => api.takeBack(id), 'Taken back: anything still running was stopped')}
      >
        Take it back
      </Button>
    </ButtonRow>
  );
}
