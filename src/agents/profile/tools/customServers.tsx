/*
 * Lists an agent's own MCP servers without a way to change them. Undefined and empty mean
 * different things: without a list the viewer is told who may add servers, and with an empty one
 * where to add them.
 */
import type { CustomServer } from '#/core/records/agentSetup';
import { Action, ActionList } from '#/ui/controls/lists';
import { Hint } from '#/ui/controls/text';
import type { Agent } from '../draft';
import { useOwnerName } from '../owner';
import { Code, Detail, Group } from '../sectionKit';

interface CustomServersProps {
  agent: Agent;
  /** Absent when the viewer may not see them. */
  servers: CustomServer[] | undefined;
}

/** The MCP servers that run for this agent alone. They are added on a computer. */
export function CustomServers({ agent, servers }: CustomServersProps) {
  // The fallback has to read well in mid-sentence and before “'s”, as it is used in both places.
  const owner = useOwnerName(agent) ?? 'its owner';
  const ofWorkspace = agent.agent.ownership === 'workspace';
  return (
    <Group title="Its own MCP servers">
      {!servers && (
        <Hint>
          {ofWorkspace
            ? `Only workspace owners add MCP servers for ${agent.displayName}: they run on a workspace computer.`
            : `Only ${owner} adds MCP servers for ${agent.displayName}: they run on ${owner}'s computer, with ${owner}'s keys.`}
        </Hint>
      )}
      {servers?.length === 0 && (
        <Hint>None. Add them on the desktop app: their keys go in from a computer.</Hint>
      )}
      <ActionList>
        {servers?.map((server) => (
          <Action key={server.id} label={<Code>{server.name}</Code>} sub={<Detail>{about(server)}</Detail>} />
        ))}
      </ActionList>
    </Group>
  );
}

/**
 * A stopped `stdio` server with the command `node` reads “node · off”. An absent command or
 * address is filtered out, so no stray dot remains.
 */
function about({ transport, command, url, enabled }: CustomServer): string {
  return [transport === 'stdio' ? command : url, !enabled && 'off'].filter(Boolean).join(' · ');
}
