import { parseAgain } from './parsing';

const members = (count: number, name = 'Ben') =>
  JSON.stringify(Array.from({ length: count }, (_, id) => ({ id, name })));

test('a long answer that comes again word for word is the same value, until others have taken its place', () => {
  const first = parseAgain(members(5000));
  expect(parseAgain(members(5000, 'Bea'))).toEqual(JSON.parse(members(5000, 'Bea')));
  expect(parseAgain(members(5000))).toBe(first);

  for (let other = 0; other < 8; other++) parseAgain(JSON.stringify(`${other}`.repeat(2_000_000)));
  expect(parseAgain(members(5000))).not.toBe(first);
  expect(parseAgain(members(5000))).toEqual(first);
});
