/*
 * Checks that long answers are remembered and that those with too many levels are cut. The store
 * of parsed answers is shared by the whole module, so the first test fills it until its own answer
 * falls out. The depth tests make `JSON.parse` refuse as a phone does, and compare the outcome
 * with the same cut made by `upTo` on the objects themselves.
 */
import { readFrame } from '#/core/workspace/frames';
import { parseAgain } from './parsing';

const members = (count: number, name = 'Ben') =>
  JSON.stringify(Array.from({ length: count }, (_, id) => ({ id, name })));

test('a long answer that comes again word for word is the same value, until others have taken its place', () => {
  const first = parseAgain(members(5000));
  expect(parseAgain(members(5000, 'Bea'))).toEqual(JSON.parse(members(5000, 'Bea')));
  expect(parseAgain(members(5000))).toBe(first);

  // Eight texts of 2,000,002 characters exceed the 16,000,000 that are kept: the newest seven
  // stay, and both lists of members go.
  for (let other = 0; other < 8; other++) parseAgain(JSON.stringify(`${other}`.repeat(2_000_000)));
  expect(parseAgain(members(5000))).not.toBe(first);
  expect(parseAgain(members(5000))).toEqual(first);
});

describe('a phone refuses a text with more than 511 levels:', () => {
  const levels = (value: unknown): number =>
    value instanceof Object ? 1 + Math.max(0, ...Object.values(value).map(levels)) : 0;

  beforeEach(() => {
    const { parse } = JSON;
    jest.spyOn(JSON, 'parse').mockImplementation((text) => {
      const value = parse(text);
      if (levels(value) > 511) throw new SyntaxError();
      return value;
    });
  });
  afterEach(() => jest.restoreAllMocks());

  // Brackets, quotes and backslashes inside strings and keys, which must not count as levels.
  const ODD = ['}"', '\\', '\\"]', { '{"': [[]] }];
  // Each step adds two levels, a record and its `columns`, and `ODD` has four: `nested(260)` has
  // 524.
  const nested = (depth: number): object =>
    depth === 0 ? ODD : { '"{': ODD, columns: [ODD, nested(depth - 1), ODD], '\\': ODD };
  const message = { id: 'm', roomId: 'general', parentId: null, body: 'Tides', createdAt: '2026-05-04' };

  /** `value` with empty lists and records where `left` more levels have been gone through. */
  function upTo(left: number, value: unknown): unknown {
    if (!(value instanceof Object)) return value;
    // From 100, a hundred levels keep their entries and the next one comes out empty.
    const inner = left > 0 ? Object.entries(value) : [];
    const kept = inner.map(([key, one]) => [key, upTo(left - 1, one)] as const);
    return Array.isArray(value) ? kept.map(([, one]) => one) : Object.fromEntries(kept);
  }

  // Beside one message the text has about 42,000 characters and is parsed at once; beside 5000 it
  // goes the way of long texts.
  test.each([1, 5000])('of an answer only the depths are missing, beside %i other messages', (others) => {
    const answer = [{ ...message, blocks: [nested(260)] }, ...Array(others).fill(message)];
    expect(parseAgain(JSON.stringify(answer))).toEqual(upTo(100, answer));
  });

  test('a message that comes by itself is told of', () => {
    const event = { type: 'message.created', message: { ...message, blocks: [nested(260)] } };
    expect(readFrame(JSON.stringify(event))).toEqual(upTo(100, event));
  });
});
