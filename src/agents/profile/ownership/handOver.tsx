import { useState } from 'react';
import { useLoaded } from '#/core/loaded';
import type { AgentTransfer } from '#/core/records/agentSetup';
import { formatDay } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useComingBack } from '#/core/workspace/comingBack';
import { useWorkspaceValue } from '#/core/workspace/context';
import type { Busy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Action, ActionList } from '#/ui/controls/lists';
import { useOwnershipApi } from '../../transfers/api';
import type { Agent } from '../draft';
import { Group, NotYet, RowButton, WholeLabel } from '../sectionKit';
import { PickPersonSheet } from './pickPersonSheet';

/** Offers the agent to somebody else, and tells of the offer that waits. */
export function HandOver({ agent, busy, run }: { agent: Agent } & Busy) {
  const api = useOwnershipApi();
  const [choosing, setChoosing] = useState(false);
  const { ownerMemberId, ownership, needsOwnerSince } = agent.agent;
  const workspaceName = useWorkspaceValue(({ state }) => state.workspace.name);
  const receivers = useWorkspaceValue(({ people }) => people).filter(
    ({ id }) => id !== ownerMemberId || needsOwnerSince,
  );
  // Asked for again once the agent has changed hands: that offer is over.
  const waiting = useLoaded(
    { ownerMemberId, ownership },
    async () => (await api.transfers()).find(({ agentId }) => agentId === agent.id) ?? null,
    { keep: agent.id },
  );
  useComingBack(waiting.reload);
  // Asked for again after a refusal too: somebody else may have offered it, or answered already.
  const change = (call: () => Promise<unknown>) => run(() => call().finally(waiting.reload));
  const offer = (to: string) => change(() => api.handOver(agent.id, to).then(waiting.show));
  const cancel = (id: string) => change(() => api.cancel(id));
  return (
    <Group
      title="Hand it over"
      sub="It moves to their computer with their login, or a workspace computer. Its MCP servers, the owner's private memories, grants and approvals stay behind."
    >
      {waiting.value === undefined && <NotYet error={waiting.error} />}
      {waiting.value && <Waiting transfer={waiting.value} busy={busy} onCancel={cancel} />}
      {waiting.value === null && (
        <Button size="sm" variant="secondary" icon="hand" disabled={busy} onPress={() => setChoosing(true)}>
          Hand it to…
        </Button>
      )}
      {choosing && (
        <PickPersonSheet
          title="Hand it to…"
          sub="They get to accept first"
          people={receivers}
          first={
            ownership === 'workspace'
              ? undefined
              : {
                  id: 'workspace',
                  label: `The workspace (${workspaceName})`,
                  sub: 'A workspace computer, paid for as an owner says',
                }
          }
          onPick={offer}
          onClose={() => setChoosing(false)}
        />
      )}
    </Group>
  );
}

interface WaitingProps {
  transfer: AgentTransfer;
  busy: boolean;
  onCancel: (id: string) => void;
}

function Waiting({ transfer: { id, toKind, toMemberId, createdAt }, busy, onCancel }: WaitingProps) {
  const today = useToday();
  const receiver = useWorkspaceValue(({ member }) => member(toMemberId)?.displayName ?? 'them');
  const whom = toKind === 'workspace' ? 'a workspace owner' : receiver;
  return (
    <ActionList>
      <Action
        label={<WholeLabel>Waiting for {whom} to accept</WholeLabel>}
        sub={`Since ${formatDay(createdAt, today)}`}
        trail={
          <RowButton disabled={busy} onPress={() => onCancel(id)}>
            Cancel
          </RowButton>
        }
      />
    </ActionList>
  );
}
