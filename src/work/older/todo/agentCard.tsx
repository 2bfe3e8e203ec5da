/*
 * Shows how an agent stands with a to-do that was handed to it, and lets the member answer.
 * `AgentCard` gathers the status, the latest run, the notes and a plan, and adds `Actions` only
 * for an owner or assignee of a to-do that is not done. The to-do and its operations come from
 * `useTask`, so the parts below need few props. Decisions go through `useDecisions`, whose `busy`
 * locks the buttons while one is under way, and written feedback goes through a draft of its own.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import { Markdown } from '#/content/markdown/markdown';
import { RunTicket } from '#/content/runs/runTicket';
import { asRun } from '#/core/records/check';
import type { PlanItem, TodoAgent, TodoPlan } from '#/core/records/work';
import type { Member } from '#/core/records/workspace';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Button } from '#/ui/controls/button';
import { Note } from '#/ui/controls/card';
import { Label } from '#/ui/controls/text';
import { inOrder } from '#/ui/inOrder';
import { openConversation, openThread } from '#/ui/navigation';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { statusInk } from '../../pieces/statusInk';
import { agentStatus } from '../../rules/agentStatus';
import { useReply } from '../../task/drafts';
import { AgentHead } from '../../task/sections/agentHead';
import { ButtonRow } from '../../task/sections/buttonRow';
import { useDecisions } from '../../task/sections/decisions';
import { DraftInput } from '../../task/sections/draftInput';
import { WorkCard } from '../../task/sections/workCard';
import { useTask } from '../../task/taskContext';

interface AgentProps {
  agent: TodoAgent;
  member: Member;
}

/** The agent that a to-do was handed to: how it stands, what it brought, and what the member does about it. */
export function AgentCard({ agent, member }: AgentProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const { todo, detail, access } = useTask();
  // Looks for the run in three places: the workspace's runs, then the runs loaded with the detail,
  // then the copy on the agent. The first that has it wins, so a change to the workspace's run
  // shows without loading the to-do again.
  const { lookUp, run } = useWorkspaceValue((workspace) => ({
    lookUp: workspace.member,
    run:
      workspace.state.runs.get(agent.run?.id ?? '') ??
      detail?.runs.find(({ id }) => id === agent.run?.id) ??
      agent.run,
  }));
  // May come out empty, and then no ticket is drawn. A run that succeeded gets none either. The
  // ticket's key is the run's id, so another run starts with a fresh ticket.
  const ticket = asRun(run);
  // Can be empty too. The card then reads “Done” or “Handed off” by the to-do's own status. A
  // warning tone also marks the whole card as waiting.
  const work = agentStatus(todo, lookUp);
  const done = todo.status === 'done';
  return (
    <WorkCard waiting={work?.tone === 'warning'}>
      <AgentHead agent={member} name={member.displayName} trail={<ReportPlace agent={agent} />}>
        <Text style={[styles.standing, { color: statusInk(work?.tone, c) }]}>
          {work?.label ?? (done ? 'Done' : 'Handed off')}
        </Text>
      </AgentHead>
      {agent.summary ? <Markdown size="small" text={agent.summary} /> : null}
      {agent.blocker ? (
        <Note tone="warn" icon="hand">
          {agent.blocker}
        </Note>
      ) : null}
      {agent.needs ? <Note>{agent.needs}</Note> : null}
      {ticket && ticket.status !== 'succeeded' && <RunTicket key={ticket.id} run={ticket} />}
      {todo.plan && <Plan plan={todo.plan} />}
      {!done && (access.owner || access.assigned) && <Actions agent={agent} member={member} />}
    </WorkCard>
  );
}

/** Leads to where the agent tells of its work. */
function ReportPlace({ agent }: { agent: TodoAgent }) {
  const { report, reportRoomId: room, reportThreadId: thread } = agent;
  // With neither a room nor a thread there is nowhere to lead, so the button is left out.
  if (!room && !thread) return null;
  // A thread is opened together with its room. A room alone opens as a conversation.
  const open = () => {
    if (room && thread) openThread(room, thread);
    else if (room) openConversation(room);
  };
  return (
    <Button size="sm" variant="ghost" onPress={open}>
      {report === 'thread' ? 'Thread' : 'Chat'}
    </Button>
  );
}

/** The parts that the agent would split the to-do into. */
function Plan({ plan: { note, items } }: { plan: TodoPlan }) {
  const { todo } = useTask();
  const api = useWorkspaceValue((workspace) => workspace.api);
  // One `busy` for both buttons, so a plan cannot be approved and discarded at once. `decide`
  // takes a function and not a promise, so the request starts inside it.
  const { busy, decide } = useDecisions();
  return (
    <View style={{ gap: 10 }}>
      <Label style={{ marginVertical: 0 }}>Plan to approve</Label>
      {note ? <Markdown size="small" text={note} /> : null}
      {inOrder(items, (item, place) => (
        <PlannedPart item={item} number={place + 1} />
      ))}
      <ButtonRow>
        <Button
          size="sm"
          variant="agent"
          icon="check"
          disabled={busy}
          onPress={() => decide(() => api.approvePlan(todo.id), 'Plan approved')}
        >
          Approve plan
        </Button>
        <Button
          size="sm"
          variant="ghost"
          disabled={busy}
          onPress={() => decide(() => api.discardPlan(todo.id), 'Plan discarded')}
        >
          Discard
        </Button>
      </ButtonRow>
    </View>
  );
}

/**
 * `number` is the index plus one, so the first part reads “1.”.
 */
function PlannedPart({ item: { title, agentId }, number }: { item: PlanItem; number: number }) {
  const styles = useStyles();
  // The lookup happens inside the selector, so the part follows a change of the agent's name. A
  // part with no agent says so.
  const agent = useWorkspaceValue(({ displayName }) => (agentId ? displayName(agentId) : 'No agent yet'));
  return (
    <View style={styles.part}>
      <Text style={styles.number}>{`${number}.`}</Text>
      <View style={{ flex: 1 }}>
        <Text style={styles.partTitle}>{title}</Text>
        <Text style={styles.partAgent}>{agent}</Text>
      </View>
    </View>
  );
}

/**
 * What is offered depends on the agent's state: `review` can be marked done or sent back,
 * `blocked` and `failed` can be sent back, and any state can be taken back. The feedback box opens
 * below the buttons, and “Send back” above it goes away while it is open.
 */
function Actions({ agent, member }: AgentProps) {
  const { todo, ops } = useTask();
  const api = useWorkspaceValue((workspace) => workspace.api);
  const { busy, decide, settle } = useDecisions();
  // The draft is given the text it answers: what the agent needs, or else its blocker, or else its
  // summary.
  const feedback = useReply('feedback', agent.needs ?? agent.blocker ?? agent.summary);
  // Only says that the box was asked for. Text in the draft opens it as well, so unfinished
  // feedback shows again even after this state is lost.
  const [asked, setAsked] = useState(false);
  // Locks the upper row during either kind of request, so the to-do cannot be taken back while
  // feedback is on its way.
  const waiting = busy || feedback.busy;
  const { state } = agent;
  const back = state === 'review' || state === 'blocked' || state === 'failed';
  // The box stays open while there is text in it.
  const writing = asked || feedback.text !== '';

  // Both steps are needed. With text left in the draft, `writing` would stay true and the box
  // would not close.
  const close = () => {
    feedback.clear();
    setAsked(false);
  };
  const sendBack = () =>
    feedback.send(async (text) => {
      // `settle` gets a promise that is already running, where `decide` would get a function.
      // `feedback.send` hands over the text and is busy meanwhile.
      await settle(api.sendBack(todo.id, text), `Sent back to ${member.displayName}`);
      // Reached only if the line above did not throw. After a rejection the box stays asked for
      // and the member can try again.
      setAsked(false);
    });

  // Cancelling is held up only by the sending itself. Sending also waits for other decisions and
  // needs a draft that is not empty once trimmed.
  return (
    <>
      <ButtonRow>
        {state === 'review' && (
          <Button
            size="sm"
            icon="check"
            disabled={waiting}
            onPress={() => ops.act(() => ops.save({ status: 'done' }), 'Done')}
          >
            Mark done
          </Button>
        )}
        {back && !writing && (
          <Button size="sm" variant="secondary" disabled={waiting} onPress={() => setAsked(true)}>
            Send back
          </Button>
        )}
        <Button
          size="sm"
          variant="ghost"
          disabled={waiting}
          onPress={() => decide(() => api.takeBack(todo.id), 'Taken back')}
        >
          Take it back
        </Button>
      </ButtonRow>
      {writing && (
        <>
          <DraftInput
            draft={feedback}
            maxLength={8000}
            aria-label="Feedback"
            placeholder="What should it change?"
          />
          <ButtonRow>
            <Button size="sm" variant="ghost" disabled={feedback.busy} onPress={close}>
              Cancel
            </Button>
            <Button size="sm" disabled={busy || !feedback.trimmed} busy={feedback.busy} onPress={sendBack}>
              Send back
            </Button>
          </ButtonRow>
        </>
      )}
    </>
  );
}

const useStyles = createStyles((c) => ({
  standing: { ...type.small, fontWeight: '600' },
  part: { flexDirection: 'row', gap: 8 },
  number: { ...type.body, color: c.textFaint },
  partTitle: { ...type.body, fontWeight: '600', color: c.textStrong },
  partAgent: { ...type.small, color: c.textMuted },
}));
