/*
 * Pins down what counts as a change to an agent's tools: only a difference from the catalog's
 * defaults is sent or counted.
 */
import type { AgentTool } from '#/core/records/agentSetup';
import { changeCount, normalize } from './choices';

const tool = (id: string, fields: Partial<AgentTool> = {}): AgentTool => ({
  id,
  group: 'web',
  label: id,
  description: '',
  defaultOn: true,
  defaultNote: '',
  ownerOnly: false,
  requires: [],
  ...fields,
});
/**
 * One tool is on by default and has a note, the other is off without one, so both directions can
 * be tried.
 */
const tools = [tool('search', { defaultNote: 'Look here first.' }), tool('view_page', { defaultOn: false })];

test.each([
  ['a default chosen by hand', { search: { enabled: true }, view_page: { enabled: false } }, {}],
  ['the default note, retyped', { search: { note: ' Look here first.\n' } }, {}],
  ['a note of its own, with its spaces', { search: { note: ' Last. ' } }, { search: { note: ' Last. ' } }],
  ['the default note taken away', { search: { note: '' } }, { search: { note: '' } }],
  ['the network of a tool that has none', { search: { localNetwork: true } }, {}],
  ['the network taken back', { view_page: { localNetwork: false } }, {}],
  ['a tool that left the catalog', { gone: { enabled: false } }, {}],
])('%s', (_, choices, sent) => {
  expect(normalize(tools, choices)).toEqual(sent);
});

test('Changes count by tool, and all skills as one', () => {
  // `search` is on by default, so this saved choice equals no choice at all.
  const saved = { tools: { search: { enabled: true } }, skills: ['tides', 'notes'] };
  const count = (now: Partial<typeof saved>) => changeCount(tools, { ...saved, ...now }, saved);
  expect(count({ tools: { search: { enabled: true } }, skills: ['notes', 'tides'] })).toBe(0);
  // Switching `search` off is one change. Both skills are replaced, with the list's length
  // unchanged, and that adds just one more.
  expect(count({ tools: { search: { enabled: false } }, skills: ['fares', 'signs'] })).toBe(2);
});
