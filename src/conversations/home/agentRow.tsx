/*
 * Draws one agent in the home list, with the latest line of its private chat, its unread count and
 * what it is working on. agentState gathers everything the row needs from the workspace in one
 * selector, and AgentRow turns that into a single status line. Pressing the row opens the chat
 * through the workspace as it is at that moment.
 */
import { LiveWork } from '#/content/runs/liveWork';
import { liveText } from '#/content/runs/narration';
import { formatTime } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceNow, useWorkspaceValue, type WorkspaceContext } from '#/core/workspace/context';
import { Row } from '#/ui/controls/lists';
import { Count } from '#/ui/controls/marks';
import { AgentFace } from '#/ui/faces';
import { openAgentChat } from '#/ui/navigation';
import { RowName } from '#/ui/rowName';
import { useToast } from '#/ui/toast';
import { workRoom } from '../lookup';
import { ownerLabel } from '../rules';
import { latestLine } from './latest';

interface AgentRowProps {
  id: string;
  divider: boolean;
}

/** An agent that the person may ask, with their private chat. */
export function AgentRow({ id, divider }: AgentRowProps) {
  const today = useToday();
  const toast = useToast();
  const workspaceNow = useWorkspaceNow();
  const { agent, chat, latest, author, myId, run, where, online, computer, owner } = useWorkspaceValue(
    (workspace) => agentState(workspace, id),
  );
  // The list may hold an id whose member is gone. This return has to stay below the hooks, which
  // React needs in the same order on each render.
  if (!agent) return null;

  const open = () => openAgentChat(workspaceNow(), id).catch((error) => toast.fail(error));
  const unread = chat?.unread ?? 0;
  // The line for an agent that isn't running. Online, the chat's latest line comes first, then the
  // purpose and owner; an empty purpose becomes 'Agent' because of ||. Offline, the computer's
  // name replaces even the latest message.
  const quiet = online
    ? ((chat && latestLine(latest, myId, author, chat)) ?? `${agent.agent?.purpose || 'Agent'} · ${owner}`)
    : `Offline · ${computer ?? 'no computer'}`;
  return (
    <Row
      lead={<AgentFace workspace={{ agentOnline: () => online, agentRunning: () => run }} agent={agent} />}
      name={<RowName name={agent.displayName} handle={agent.handle} />}
      time={formatTime(latest?.createdAt, today)}
      sub={run ? <LiveWork size={14} text={`Working in ${where} · ${liveText(run.activity)}`} /> : quiet}
      trail={unread > 0 && <Count n={unread} label={`${unread} unread`} />}
      unread={unread > 0}
      divider={divider}
      onPress={open}
    />
  );
}

/** What the row shows, apart from what others do. */
function agentState(workspace: WorkspaceContext, id: string) {
  const { state, member, me } = workspace;
  const agent = member(id);
  const chat = workspace.agentChat(id);
  const latest = chat && state.latest.get(chat.id);
  const run = workspace.agentRunning(id);
  // Without a chat, latest and author stay empty. The place is worked out only during a run, and
  // reads 'a conversation' if no room is found for it.
  return {
    agent,
    chat,
    latest,
    author: member(latest?.authorMemberId),
    myId: me.id,
    run,
    where: run && (workRoom(workspace, run.roomId) ?? 'a conversation'),
    online: workspace.agentOnline(id),
    computer: workspace.agentGateway(id)?.name,
    owner: agent && ownerLabel(agent, workspace),
  };
}
