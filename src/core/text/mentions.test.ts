/*
 * Checks whom a text calls on, and which kind and label a handle gets. The lookup belongs to the
 * module, so each answer comes from the one that was set last.
 */
import { mentionKind, mentionLabel, mentionsHandle, setMentionLookup } from './mentions';

test.each([
  ['hi @ana', true],
  ['@ANA!', true],
  ['(@Ana)', true],
  ['@anat and @ana', true],
  ['x@ana', false],
  ['@@ana', false],
  ['@anat', false],
  ['@ana-b', false],
  ['@ana_x', false],
])('%s', (text, expected) => {
  expect(mentionsHandle(text, 'ana')).toBe(expected);
});

test('nobody is mentioned by an empty handle', () => {
  expect(mentionsHandle('hi @ there', '')).toBe(false);
});

test('people go by their name, agents by their handle', () => {
  const members = new Map([
    ['ana', { kind: 'human', name: 'Ana Lopez' }],
    ['bo', { kind: 'human', name: '' }],
    ['scout', { kind: 'agent', name: 'Scout' }],
  ] as const);
  const lookup = (me: string) => ({
    // The cast only satisfies the map's key type; an unknown handle gives undefined.
    kind: (handle: string) => members.get(handle as 'ana')?.kind,
    name: (handle: string) => members.get(handle as 'ana')?.name,
    me,
    room: () => undefined,
  });

  setMentionLookup(lookup('ana'));
  expect(['ana', 'bo', 'scout', 'gone'].map(mentionKind)).toEqual(['me', 'human', 'agent', undefined]);
  expect(['ana', 'bo', 'scout', 'gone'].map(mentionLabel)).toEqual(['Ana Lopez', 'bo', 'scout', 'gone']);

  setMentionLookup(lookup('scout'));
  // Only a human can be "me", even when the user's handle is an agent's.
  expect(mentionKind('scout')).toBe('agent');
});
