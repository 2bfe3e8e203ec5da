/*
 * Offers an agent to another person or to the workspace, and shows the offer while it waits for an
 * answer. The offers come as one list, from which the one for this agent is picked by its id. The
 * button to offer appears only when that list has loaded without such an offer, so a person can
 * either offer or cancel, not both. `busy` and `run` belong to the caller, and requests made here
 * go through them.
 */
import { useState } from 'react';
import { useOnChange } from '#/core/onChange';
import type { AgentTransfer } from '#/core/records/agentSetup';
import { formatDay } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import type { Busy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Action, ActionList } from '#/ui/controls/lists';
import { useOwnershipApi } from '../../transfers/api';
import { useOffers } from '../../transfers/useOffers';
import type { Agent } from '../draft';
import { Group, NotYet, RowButton, WholeLabel } from '../sectionKit';
import { PickPersonSheet } from './pickPersonSheet';

/** Offers the agent to somebody else, and tells of the offer that waits. */
export function HandOver({ agent, busy, run }: { agent: Agent } & Busy) {
  const api = useOwnershipApi();
  const [choosing, setChoosing] = useState(false);
  const { ownerMemberId, ownership, needsOwnerSince } = agent.agent;
  const workspaceName = useWorkspaceValue(({ state }) => state.workspace.name);
  // The owner can't receive their own agent. Once needsOwnerSince is set this no longer holds, and
  // nobody in the list is left out.
  const receivers = useWorkspaceValue(({ people }) => people).filter(
    ({ id }) => id !== ownerMemberId || needsOwnerSince,
  );
  const offers = useOffers();
  // Undefined both while the offers load and when none is for this agent, so the button below also
  // checks offers.value.
  const waiting = offers.value?.find(({ agentId }) => agentId === agent.id);
  // Once the agent has changed hands that offer is over.
  useOnChange(`${ownerMemberId} ${ownership}`, () => offers.reload());
  // `to` is a person's id or the word 'workspace', which is the id of the sheet's first row; one
  // request serves both.
  const offer = (to: string) =>
    run(async () => {
      const made = await api.handOver(agent.id, to);
      // Taking out the same id first keeps an offer from standing twice: with a and b listed, an
      // answer that is b again gives a and b, not a, b and b.
      offers.change((all) => [...all.filter(({ id }) => id !== made.id), made]);
    });
  // The offer leaves the list only after the server has cancelled it. Then `waiting` is undefined
  // and the button to offer comes back.
  const cancel = (id: string) =>
    run(async () => {
      await api.cancel(id);
      offers.change((all) => all.filter((one) => one.id !== id));
    });
  // The workspace is left out as a receiver when it has the agent already.
  return (
    <Group
      title="Hand it over"
      sub="It moves to their computer with their login, or a workspace computer. Its MCP servers, the owner's private memories, grants and approvals stay behind."
    >
      {!offers.value && <NotYet error={offers.error} />}
      {waiting && <Waiting transfer={waiting} busy={busy} onCancel={cancel} />}
      {offers.value && !waiting && (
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
  // A member who can't be found is called "them", which still fits "Waiting for them to accept".
  // For an offer to the workspace this name goes unused.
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
