/*
 * Lists an agent's maintainers and lets them be added and removed. Both actions pass through one
 * helper, which makes the request under the caller's `run` and hands the resulting member to the
 * workspace. The list is read from the agent prop and not copied into state, so a change shows
 * here once that prop carries it.
 */
import { useState } from 'react';
import type { Member } from '#/core/records/workspace';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import type { Busy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Action, ActionList } from '#/ui/controls/lists';
import { Hint } from '#/ui/controls/text';
import { PersonFace } from '#/ui/faces';
import { Steady } from '#/ui/steady';
import { useOwnershipApi } from '../../transfers/api';
import type { Agent } from '../draft';
import { Group, RowButton } from '../sectionKit';
import { PickPersonSheet } from './pickPersonSheet';

interface MaintainersProps extends Busy {
  agent: Agent;
  /** Whether the viewer may add and remove maintainers. Others may only remove themselves. */
  decides: boolean;
}

export function Maintainers({ agent, decides, busy, run }: MaintainersProps) {
  const api = useOwnershipApi();
  const workspaceNow = useWorkspaceNow();
  const [adding, setAdding] = useState(false);
  // A record without the field counts as having no maintainers, which gives the hint below.
  const { maintainers = [], ownerMemberId } = agent.agent;
  // With Ana as owner, Ben as maintainer and Cleo besides, only Cleo can be added. When nobody is
  // left, the button to add goes away.
  const candidates = useWorkspaceValue(({ people }) => people).filter(
    ({ id }) => id !== ownerMemberId && !maintainers.includes(id),
  );
  // Takes a function and not a promise, so the request starts inside `run` and not before it.
  // upsertMember gets the promise itself, so it is handed over before the answer has come.
  const change = (call: () => Promise<Member>) => run(() => workspaceNow().upsertMember(call()));
  // Each row gets `decides` and works out for itself whether to offer Remove, while adding is
  // offered here only to those who decide. An owner who is also listed as maintainer is marked
  // accountable.
  return (
    <Group title="Maintainers" sub="They manage it and approve others' requests with its owner.">
      {maintainers.length === 0 && <Hint>None yet.</Hint>}
      <Steady order={maintainers.join()}>
        <ActionList>
          {maintainers.map((id) => (
            <Maintainer
              key={id}
              id={id}
              accountable={id === ownerMemberId}
              decides={decides}
              busy={busy}
              onRemove={() => change(() => api.removeMaintainer(agent.id, id))}
            />
          ))}
        </ActionList>
      </Steady>
      {decides && candidates.length > 0 && (
        <Button
          size="sm"
          variant="secondary"
          icon="user-plus"
          disabled={busy}
          onPress={() => setAdding(true)}
          style={{ marginTop: 10 }}
        >
          Add a maintainer
        </Button>
      )}
      {adding && (
        <PickPersonSheet
          title="Add a maintainer"
          sub={`They'll manage ${agent.displayName} with its owner`}
          people={candidates}
          onPick={(id) => change(() => api.addMaintainer(agent.id, id))}
          onClose={() => setAdding(false)}
        />
      )}
    </Group>
  );
}

interface MaintainerProps extends Pick<MaintainersProps, 'decides' | 'busy'> {
  id: string;
  accountable: boolean;
  onRemove: () => void;
}

function Maintainer({ id, accountable, decides, busy, onRemove }: MaintainerProps) {
  // An id that matches no member still gets a row, named "Someone", so that whoever decides can
  // remove it.
  const member = useWorkspaceValue((workspace) => workspace.member(id));
  // Lets maintainers take themselves off: a viewer who doesn't decide sees Remove on their own row
  // and on no other.
  const own = useWorkspaceValue(({ me }) => me.id === id);
  const name = member?.displayName ?? 'Someone';
  // The visible word is the same on each row, so the accessibility label adds the name to tell the
  // buttons apart.
  return (
    <Action
      minHeight={56}
      lead={<PersonFace member={member} size={32} />}
      label={name}
      sub={accountable && 'accountable'}
      trail={
        (decides || own) && (
          <RowButton variant="ghost" disabled={busy} accessibilityLabel={`Remove ${name}`} onPress={onRemove}>
            Remove
          </RowButton>
        )
      }
    />
  );
}
