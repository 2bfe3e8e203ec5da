/*
 * Pins down how typed text turns into a room name and which problem a name is reported with.
 */
import { roomNameProblem, roomSlug } from './names';

test.each([
  ['  #Launch Plan ', 'launch-plan'],
  ['Q3__goals', 'q3-goals'],
  ['a - b', 'a-b'],
  ['# v1.2', 'v1-2'],
  ['café', 'caf'],
  ['###', ''],
  ['notes ', 'notes'],
  ['notes-', 'notes-'],
  ['x'.repeat(50), 'x'.repeat(40)],
])('"%s" names the room "%s"', (typed, slug) => {
  expect(roomSlug(typed)).toBe(slug);
});

// Just "general" is taken. "general-2" passes because whole names are compared.
test.each([
  ['', 'Give it a name.'],
  ['launch-', 'End it with a letter or number.'],
  ['Launch', 'Lowercase letters, numbers and dashes only.'],
  ['general', '#general is taken. Try another.'],
  ['general-2', undefined],
])('the name "%s": %s', (slug, problem) => {
  expect(roomNameProblem(slug, ['general'])).toBe(problem);
});
