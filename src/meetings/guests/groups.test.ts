/*
 * Checks how `groupsOf` sorts the host and the invitees into groups, with a table of meetings and
 * the lines expected for each.
 */
import type { Meeting } from '#/core/records/meetings';
import { person } from '#/core/workspace/fixtures';
import { groupsOf } from './groups';

const names = {
  me: person('me'),
  // Knows two names. Any other id, or none, gives "Removed member", which the groups shorten to
  // "Removed".
  displayName: (id: string | null | undefined) =>
    ({ ana: 'Ana Lima', bo: 'Bo' })[id ?? ''] ?? 'Removed member',
};

test.each<[string, Pick<Meeting, 'hostId' | 'invitees'>, string[]]>([
  ['nobody is invited', { hostId: 'ana', invitees: [] }, ['Going: Ana (host)']],
  [
    'the host is invited too, and said no',
    { hostId: 'me', invitees: [{ memberId: 'me', response: 'no' }] },
    ['Going: You (host)'],
  ],
  [
    'members, guests and someone unknown are invited',
    {
      hostId: 'ana',
      invitees: [
        { memberId: 'bo', response: 'none' },
        { email: 'guest@far.example', response: 'yes' },
        { response: 'yes' },
        { memberId: 'gone', response: 'maybe' },
        { memberId: 'me', response: 'none' },
      ],
    },
    ['Going: Ana (host), guest@far.example', 'Maybe: Removed', 'No answer yet: Bo, You'],
  ],
])('who is coming when %s', (_, meeting, groups) => {
  // Each group becomes one string, so the comparison covers the order of groups and guests, the
  // host mark and the absence of empty groups.
  const words = groupsOf(meeting, names).map(
    ({ label, guests }) =>
      `${label}: ${guests.map(({ name, host }) => (host ? `${name} (host)` : name)).join(', ')}`,
  );
  expect(words).toEqual(groups);
});
