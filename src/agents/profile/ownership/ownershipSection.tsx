/*
 * Tells whose the agent is and where it runs, warns when its owner has left, and puts the
 * maintainers and the handover below. Those two share one `busy` and `run`, so work in one
 * disables the buttons of the other. A single rule, canHandOver, decides whether the handover
 * shows at all and whether the viewer may change other maintainers.
 */
import { onDay } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { canHandOver } from '#/core/workspace/rules';
import { useBusy } from '#/ui/busy';
import { Note } from '#/ui/controls/card';
import type { Agent } from '../draft';
import type { SectionProps } from '../section';
import { Group, Intro } from '../sectionKit';
import { HandOver } from './handOver';
import { Maintainers } from './maintainers';

/** Whose the agent is, who looks after it, and how it changes hands. */
export function OwnershipSection({ agent }: SectionProps) {
  const today = useToday();
  const decides = useWorkspaceValue(({ me }) => canHandOver(agent.agent, me));
  // One change at a time: each depends on what the others leave.
  const busy = useBusy();
  const { needsOwnerSince } = agent.agent;
  return (
    <>
      <Whose agent={agent} />
      {needsOwnerSince && (
        <Group>
          <Note tone="warn" icon="triangle-alert">
            Its owner left the workspace {onDay(needsOwnerSince, today)}. It's paused and off their computer,
            without their MCP servers or private memories, until someone takes it over.
          </Note>
        </Group>
      )}
      <Maintainers agent={agent} decides={decides} {...busy} />
      {decides && <HandOver agent={agent} {...busy} />}
    </>
  );
}

function Whose({ agent: { displayName, agent } }: { agent: Agent }) {
  const { ownerMemberId, needsOwnerSince, ownership, funding } = agent;
  const owner = useWorkspaceValue(({ member }) => member(ownerMemberId)?.displayName ?? 'someone');
  // With needsOwnerSince set, the viewer doesn't count as the owner even if the record still has
  // their id.
  const own = useWorkspaceValue(({ me }) => me.id === ownerMemberId && !needsOwnerSince);
  // The owner's name plays no part for a workspace agent, and empty funding reads as "the
  // workspace". The return has to stay below the hooks, which React needs in the same order at
  // each render.
  if (ownership === 'workspace') {
    return (
      <Intro>
        {displayName} is the workspace's: it runs on a workspace computer, paid for by{' '}
        {funding || 'the workspace'}, and nobody's personal setup or login.
      </Intro>
    );
  }
  // The owner reads "yours" and "your computer"; others read "Ana's" and "their computer".
  const whose = own ? 'your' : 'their';
  return (
    <Intro>
      {displayName} is {own ? 'yours' : `${owner}'s`}: it runs on {whose} computer with {whose} login.
    </Intro>
  );
}
