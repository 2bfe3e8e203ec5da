/*
 * Draws the card of the agent assigned to a task, from its standing down to the actions. The
 * status worked out by agentStatus sets the tone of the card, the ink and the words of the
 * standing. Below the head come the summary, what holds the agent up, its run and any plan to
 * split the task. A small button in the head leads to the conversation where the agent reports.
 */
import { Text } from 'react-native';
import { Markdown } from '#/content/markdown/markdown';
import type { TodoAgent } from '#/core/records/work';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Button } from '#/ui/controls/button';
import { Note } from '#/ui/controls/card';
import { openConversation, openThread } from '#/ui/navigation';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { statusInk } from '../../pieces/statusInk';
import { agentStatus } from '../../rules/agentStatus';
import { useTask } from '../taskContext';
import { AgentActions } from './agentActions';
import { AgentHead } from './agentHead';
import { AgentRun } from './agentRun';
import { reportLine, reportsInThread, standing } from './agentWords';
import { SplitPlan } from './splitPlan';
import { WorkCard } from './workCard';

/** The agent that works on the task, and what it hands in. */
export function TaskAgent() {
  // Without an agent nothing is rendered, so the card and its hooks can count on having one.
  const { agent } = useTask().todo;
  return agent && <AgentCard agent={agent} />;
}

function AgentCard({ agent }: { agent: TodoAgent }) {
  const { c } = useTheme();
  const styles = useStyles();
  const { todo, detail } = useTask();
  const { plan } = todo;
  // The lookup function itself is kept, as it serves twice: for this agent here and within
  // agentStatus.
  const lookUp = useWorkspaceValue((workspace) => workspace.member);
  const member = lookUp(agent.memberId);
  // An agent that is no longer found among the members still gets its card, so its work stays
  // readable.
  const name = member?.displayName ?? 'Removed agent';
  const work = agentStatus(todo, lookUp);
  // The blocker and the needs are shown in these two states only. In any other state they stay
  // hidden, even if the agent still carries them.
  const stuck = agent.state === 'blocked' || agent.state === 'failed';
  // The summary gives way to evidence: it shows while the detail is not loaded or lists none, and
  // goes once there is at least one piece.
  return (
    <WorkCard waiting={work?.tone === 'warning'}>
      <AgentHead agent={member} name={name} trail={<ReportPlace agent={agent} />}>
        <Text style={[type.small, { color: statusInk(work?.tone, c) }]}>{standing(todo, work)}</Text>
        <Text style={styles.report}>{reportLine(agent)}</Text>
      </AgentHead>
      {agent.summary && !detail?.evidence?.length ? <Markdown size="small" text={agent.summary} /> : null}
      {stuck && agent.blocker ? (
        <Note tone="warn" icon="hand">
          {agent.blocker}
        </Note>
      ) : null}
      {stuck && agent.needs ? <Note>{`Needs: ${agent.needs}`}</Note> : null}
      <AgentRun agent={agent} />
      {/* The key lets a new proposal begin without the changes made to the last one. */}
      {plan && <SplitPlan key={JSON.stringify(plan.items)} plan={plan} />}
      <AgentActions agent={agent} name={name} />
    </WorkCard>
  );
}

/** Leads to where the agent tells of its work, if the member is there. */
function ReportPlace({ agent }: { agent: TodoAgent }) {
  const { reportRoomId: room, reportThreadId: thread } = agent;
  // Asked even when there is no room, because a hook has to run before any early return. The next
  // line then rules out both a missing room and an unknown one.
  const known = useWorkspaceValue(({ state }) => state.conversations.has(room ?? ''));
  if (!room || !known) return null;
  // Decides both the button's word and where it leads, so the two cannot disagree. A thread id
  // alone is not enough: reportsInThread has to hold as well.
  const inThread = thread && reportsInThread(agent);
  return (
    <Button
      size="sm"
      variant="ghost"
      icon="message-square"
      style={{ paddingHorizontal: 0 }}
      onPress={() => (inThread ? openThread(room, thread) : openConversation(room))}
    >
      {inThread ? 'Thread' : 'Chat'}
    </Button>
  );
}

const useStyles = createStyles((c) => ({
  report: { ...type.meta, marginTop: 2, color: c.textFaint },
}));
