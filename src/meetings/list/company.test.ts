/*
 * Checks the wording of `companyLine` from a table of huddles, always seen by the person `me`.
 * Names are looked up by a function that returns the id itself, so ids read as names.
 */
import type { PastHuddle } from '#/core/records/meetings';
import { companyLine } from './company';

/**
 * Fills in the fields a case leaves out.
 */
const huddle = (fields: Partial<PastHuddle>): PastHuddle => ({
  id: 'h',
  roomId: 'r',
  startedAt: '2027-03-10T09:00:00Z',
  people: [],
  missed: [],
  ...fields,
});

// In the third case four others and one guest make five: three are named, two counted.
test.each<[Partial<PastHuddle>, string]>([
  [{ people: ['me'] }, 'Just you'],
  [{ people: ['me', 'Ana', 'Bo'], guestNames: ['Kim'] }, 'With Ana, Bo, Kim (guest)'],
  [{ people: ['Ana', 'Bo', 'Cy', 'Di', 'me'], guestNames: ['Kim'] }, 'With Ana, Bo, Cy and 2 more'],
  [{ people: ['Ana'], missed: ['me'], startedBy: 'Ana' }, 'You missed it: Ana rang you'],
  [{ people: ['Ana'], missed: ['me'], startedBy: 'me' }, 'You missed it'],
  // The person missed the ringing and joined later.
  [{ people: ['Ana', 'me'], missed: ['me'], startedBy: 'Ana' }, 'With Ana'],
])('%j reads "%s"', (fields, words) => {
  expect(companyLine(huddle(fields), 'me', (id) => id)).toBe(words);
});
