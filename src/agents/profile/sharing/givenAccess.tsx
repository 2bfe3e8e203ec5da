/*
 * Lists the access people were granted for an agent, each with who asked, what for, how long it
 * lasts and when it was given. The grants and the action come from the caller; a row only looks up
 * its requester and puts the words together. If there are no grants, the group's sub explains when
 * some would appear.
 */
import { describe } from '#/activity/accessRules';
import type { AccessGrant } from '#/core/records/inbox';
import { formatTime } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Action, ActionList } from '#/ui/controls/lists';
import { PersonFace } from '#/ui/faces';
import { Steady } from '#/ui/steady';
import { Detail, Group, RowButton, WholeLabel } from '../sectionKit';

interface GivenAccessProps {
  grants: AccessGrant[];
  /**
   * Disables the button of every row at once, not just the one being taken back.
   */
  busy: boolean;
  /** Absent when the viewer may only read the list. */
  takeBack: ((grant: AccessGrant) => void) | undefined;
}

/** What people were allowed beyond the agent's folder. */
export function GivenAccess({ grants, busy, takeBack }: GivenAccessProps) {
  return (
    <Group
      title="Access you've given"
      sub={
        grants.length === 0
          ? "Nothing yet. When someone it's shared with needs more, it asks you."
          : undefined
      }
    >
      <Steady order={grants.map(({ id }) => id).join()}>
        <ActionList>
          {grants.map((grant) => (
            <Given key={grant.id} grant={grant} busy={busy} takeBack={takeBack} />
          ))}
        </ActionList>
      </Steady>
    </Group>
  );
}

function Given({ grant, busy, takeBack }: Omit<GivenAccessProps, 'grants'> & { grant: AccessGrant }) {
  const today = useToday();
  // A requester who can't be found is called "Someone", and the grant stays listed so that it can
  // still be taken back.
  const requester = useWorkspaceValue(({ member }) => member(grant.requesterId));
  // Also read out as the button's label, since "Take back" alone would sound the same on each row.
  const what = `${requester?.displayName ?? 'Someone'}: ${describe(grant)}`;
  return (
    <Action
      minHeight={60}
      lead={<PersonFace member={requester} size={32} />}
      label={<WholeLabel>{what}</WholeLabel>}
      sub={
        <Detail>
          {scopeWords(grant, today)} · given {formatTime(grant.createdAt, today)}
        </Detail>
      }
      trail={
        takeBack && (
          <RowButton
            disabled={busy}
            accessibilityLabel={`Take back from ${what}`}
            onPress={() => takeBack(grant)}
          >
            Take back
          </RowButton>
        )
      }
    />
  );
}

/**
 * Turns a scope into words. An end time is mentioned only for a conversation; the other scopes
 * ignore expiresAt.
 */
function scopeWords({ scope, expiresAt }: AccessGrant, today: Date): string {
  if (scope === 'always') return 'Until you take it back';
  // Any scope other than these two is worded as a single request.
  if (scope !== 'conversation') return 'For one request';
  return expiresAt ? `In one conversation, until ${formatTime(expiresAt, today)}` : 'In one conversation';
}
