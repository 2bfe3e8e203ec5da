/*
 * Draws the sheet in which an owner changes somebody's role or removes them from the workspace.
 * `OwnerActions` puts the person's name and handle on the sheet, and `Actions` fills it with rows
 * whose presses go to `useDecisions`. There a press opens an alert first; the request starts from
 * the alert's second button. Both decisions go through one `run`, so either of them disables both
 * rows while it is under way. After a request succeeds, its toast is shown and the sheet closes.
 */
import { useOwnershipApi } from '#/agents/transfers/api';
import type { Member } from '#/core/records/workspace';
import { serverHas } from '#/core/server/features';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { askAlert } from '#/platform/alert';
import { useBusy } from '#/ui/busy';
import { Action, ActionList } from '#/ui/controls/lists';
import { openScreen } from '#/ui/navigation';
import { Sheet, useSheet } from '#/ui/sheet';
import { useToast } from '#/ui/toast';
import { agentsOwned } from './people';

interface OwnerActionsProps {
  /** As they were when the sheet opened. */
  person: Member;
  onClose: () => void;
}

/** What a workspace owner decides about somebody else. */
export function OwnerActions({ person, onClose }: OwnerActionsProps) {
  return (
    <Sheet title={person.displayName} sub={`@${person.handle}`} onClose={onClose}>
      <Actions person={person} />
    </Sheet>
  );
}

/**
 * Rendered inside the `Sheet`, so that `useSheet`, here and in `useDecisions`, is called beneath
 * the sheet it has to close.
 */
function Actions({ person }: Pick<OwnerActionsProps, 'person'>) {
  const { close } = useSheet();
  // Hides the removal row where the server doesn't announce this feature. Changing the role
  // doesn't depend on it.
  const removable = useWorkspaceValue(({ capabilities }) => serverHas({ capabilities }, 'agent-ownership'));
  const { busy, askRole, askRemoval } = useDecisions(person);
  // Read from the same snapshot as the `role` in `useDecisions`, so the row's label and the
  // question it leads to agree.
  const owner = person.role === 'owner';
  return (
    <ActionList>
      <Action
        chevron
        icon="user"
        label="View profile"
        onPress={() => close(() => openScreen(`/person/${person.id}`))}
      />
      <Action
        icon={owner ? 'user-minus' : 'shield-check'}
        label={owner ? 'Remove as owner' : 'Make owner'}
        disabled={busy}
        onPress={askRole}
      />
      {removable && (
        <Action
          icon="user-minus"
          tone="danger"
          label="Remove from workspace"
          sub="Said first: what they lose, and their agents"
          disabled={busy}
          onPress={askRemoval}
        />
      )}
    </ActionList>
  );
}

/** Each is asked first. The toasts come with the answers; the people's own news changes the list. */
function useDecisions({ id, displayName: name, role }: Member) {
  const toast = useToast();
  const { close } = useSheet();
  const workspaceNow = useWorkspaceNow();
  const { removeMember } = useOwnershipApi();
  const { busy, run } = useBusy();

  // `upsertMember` is handed the pending request, not its answer. If that fails, the await throws
  // before the toast and `close`, so the sheet stays open for another try.
  const setRole = async (next: 'owner' | 'member') => {
    const { api, upsertMember } = workspaceNow();
    await upsertMember(api.setMemberRole(id, next));
    toast.show(next === 'owner' ? `${name} is now an owner` : `${name} is a member again`);
    close();
  };
  // The number comes from the server's answer, not from the count in the warning. With 1 the toast
  // adds "1 agent waits for a new owner.", with 3 "3 agents wait for a new owner.", and with 0 it
  // ends after "was removed."
  const remove = async () => {
    const { agentsWaiting } = await removeMember(id);
    const waiting = agentsWaiting === 1 ? 'agent waits' : 'agents wait';
    toast.show(
      `${name} was removed.${agentsWaiting > 0 ? ` ${agentsWaiting} ${waiting} for a new owner.` : ''}`,
    );
    close();
  };

  const askRole = () =>
    role === 'owner'
      ? askAlert({
          title: `Remove ${name} as owner?`,
          message:
            "They stay in the workspace, in their rooms, with the same agents. They lose the owner's settings and powers.",
          buttons: [
            { text: 'Cancel', style: 'cancel' },
            { text: 'Remove as owner', onPress: () => run(() => setRole('member')) },
          ],
        })
      : askAlert({
          title: `Make ${name} an owner?`,
          message:
            "Owners can change the workspace's name and settings, make a new invite code, manage connections and storage, archive or delete any room they made, and decide who else is an owner. Only give this to someone you trust with all of that.",
          buttons: [
            { text: 'Cancel', style: 'cancel' },
            { text: 'Make owner', onPress: () => run(() => setRole('owner')) },
          ],
        });

  // Counts the agents at the moment of the press, not when the sheet was drawn. Somebody who owns
  // none has no entry in the map, hence the 0.
  const askRemoval = () =>
    askAlert({
      title: `Remove ${name}?`,
      message: removalWarning(agentsOwned(workspaceNow().agents).get(id) ?? 0),
      buttons: [
        { text: 'Cancel', style: 'cancel' },
        { text: 'Remove', style: 'destructive', onPress: () => run(remove) },
      ],
    });

  return { busy, askRole, askRemoval };
}

/**
 * For 2 agents the middle sentence begins "Their 2 agents pause", for 1 "Their 1 agent pauses".
 * For 0 the entry is `false` and is filtered out before the join, which would otherwise print the
 * word "false" between the other two.
 */
function removalWarning(agents: number): string {
  const pausing = agents === 1 ? 'agent pauses' : 'agents pause';
  return [
    'They lose access at once: their sessions, API tokens and open windows stop, and they leave every room and project. Their computers disconnect.',
    agents > 0 &&
      `Their ${agents} ${pausing}, without their MCP servers or private memories, until you or a maintainer hands each to someone.`,
    'What they said and did stays theirs.',
  ]
    .filter(Boolean)
    .join(' ');
}
