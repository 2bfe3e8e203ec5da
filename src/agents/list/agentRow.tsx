/*
 * Draws one agent of a list from its id alone: separate selectors read its record, whether it is
 * online and whether it is running, and nothing is drawn while the workspace has no such member.
 * The same two flags feed the face and the words under the name, so the two agree.
 */
import type { AccessLevel } from '#/core/records/agents';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Row } from '#/ui/controls/lists';
import { AgentFace } from '#/ui/faces';
import { Icon } from '#/ui/icon';
import { openScreen } from '#/ui/navigation';
import { RowName } from '#/ui/rowName';
import { useTheme } from '#/ui/theme';

const ACCESS: Record<AccessLevel, string> = {
  read_only: 'read only',
  edit: 'can edit',
  full: 'full access',
};

interface AgentRowProps {
  id: string;
  divider: boolean;
}

/** An agent with what it is for and may do. It leads to its profile. */
export function AgentRow({ id, divider }: AgentRowProps) {
  const { c } = useTheme();
  const agent = useWorkspaceValue(({ member }) => member(id));
  const online = useWorkspaceValue(({ agentOnline }) => agentOnline(id));
  const run = useWorkspaceValue(({ agentRunning }) => agentRunning(id));
  if (!agent) return null;

  // A member without agent settings reads as read only, and so does one whose level ACCESS has no
  // words for.
  const { purpose, accessLevel = 'read_only' } = agent.agent ?? {};
  // Running wins over online: an agent with a run reads 'working' even while it isn't online.
  const state = run ? 'working' : online ? 'ready' : 'offline';
  return (
    <Row
      lead={<AgentFace workspace={{ agentOnline: () => online, agentRunning: () => run }} agent={agent} />}
      name={
        <RowName name={agent.displayName}>
          {accessLevel === 'full' && <Icon name="shield-alert" size={15} color={c.warningText} />}
        </RowName>
      }
      sub={[purpose || 'Agent', state, ACCESS[accessLevel] ?? ACCESS.read_only].join(' · ')}
      chevron
      divider={divider}
      onPress={() => openScreen(`/agent/${id}`)}
    />
  );
}
