/*
 * Checks how `searchPeople` treats case, spaces, blank input and email addresses.
 */
import type { Member } from '#/core/records/workspace';
import { searchPeople } from './people';

const people = [
  { id: '1', displayName: 'Ann Lee', handle: 'al', email: 'ann@harbor.example' },
  { id: '2', displayName: 'Bo', handle: 'joanna', title: 'Sleeper trains', pronouns: 'they/them' },
  { id: '3', displayName: 'Cy', handle: 'cy', title: null },
] as Member[];

// "ANN  lee " also finds Bo: "ann" is inside "joanna" and "lee" inside "Sleeper", so each word may
// match a different field, even in mid-word.
test.each([
  ['ANN  lee ', false, ['1', '2']],
  ['they', false, ['2']],
  ['harbor', false, []],
  ['harbor', true, ['1']],
  ['  ', false, ['1', '2', '3']],
])('"%s", as an owner: %s', (typed, owner, found) =>
  expect(searchPeople(people, typed, owner).map(({ id }) => id)).toEqual(found),
);
