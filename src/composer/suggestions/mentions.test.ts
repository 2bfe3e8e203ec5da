/*
 * Checks how a mention is read at the cursor, how a picked handle is put into the text, and how
 * the list of options is filled up to its limit.
 */
import type { Mentionable } from '../types';
import { insertMention, mentionOptions, mentionQuery } from './mentions';

// The cursor stands at the end of each text. An empty query is a bare "@" and still asks for
// options, while null means that no mention is being typed.
test.each([
  ['@', ''],
  ['hi @Ma', 'ma'],
  ['(@ma', 'ma'],
  ['mail bob@ex', null],
  ['@@x', null],
  ['@ana ', null],
])('%j asks for %j', (text, query) => expect(mentionQuery(text, text.length)).toBe(query));

test.each([
  ['hi @ad', 6, 'hi @ada '],
  ['hi', 2, 'hi @ada '],
  ['@ad!', 3, '@ada !'],
])('%j at %i becomes %j', (text, cursor, after) =>
  expect(insertMention(text, cursor, 'ada').text).toBe(after),
);

function member(kind: Mentionable['kind'], number: number): Mentionable {
  return { id: `${kind}-${number}`, name: `Name ${number}`, handle: `${kind}${number}`, kind };
}

test('agents come first among thirty, and everyone at once besides', () => {
  const people = Array.from({ length: 40 }, (_, number) => member('human', number));
  const members = {
    agents: [member('agent', 1)],
    // Ignores the query and obeys only the limit, so the 29 people expected below prove that one
    // agent was taken off the 30.
    findPeople: (_: string, most: number) => people.slice(0, most),
  };
  const options = mentionOptions('', members, { people: 40, aliases: false });
  expect(options.agents).toHaveLength(1);
  expect(options.people).toHaveLength(29);
  expect(options.room?.label).toBe('room: notify everyone here (40 people)');
});
