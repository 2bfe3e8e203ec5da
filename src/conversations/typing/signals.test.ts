/*
 * Checks the rules behind the typing line: how names become a label, when a sender tells others,
 * and how long a typist counts. Time is a fake clock or a plain argument, so each limit is met to
 * the millisecond.
 */
import { applyTyping, stillTyping, type Typists, typingLabel, typingSender } from './signals';

test.each([
  [[], ''],
  [['Ana'], 'Ana is typing'],
  [['Ana', 'Ben'], 'Ana and Ben are typing'],
  [['Ana', 'Ben', 'Cy'], 'Ana, Ben and Cy are typing'],
  [['Ana', 'Ben', 'Cy', 'Di', 'Eve'], 'Ana, Ben and 3 others are typing'],
])('%j', (names, expected) => expect(typingLabel(names)).toBe(expected));

test('others hear of typing at its first key, every two seconds, and when it ends', () => {
  jest.useFakeTimers({ now: 0 });
  const heard: [number, boolean][] = [];
  const sender = typingSender((typing) => heard.push([Date.now(), typing]));
  sender.update(false);
  for (let at = 0; at <= 5000; at += 500) {
    sender.update(true);
    // The last key falls at 5000 and three quiet seconds follow, so the idle timer sends the end
    // at 8000.
    jest.advanceTimersByTime(at < 5000 ? 500 : 3000);
  }
  sender.update(true);
  sender.update(false);
  sender.stop();
  expect(heard).toEqual([
    [0, true],
    [2000, true],
    [4000, true],
    [8000, false],
    [8000, true],
    [8000, false],
  ]);
  jest.useRealTimers();
});

test('a typist counts for seven seconds, and keeps the place in the row', () => {
  const none: Typists = new Map();
  const two = applyTyping(applyTyping(none, 'ana', true, 0), 'ben', true, 1000);
  const renewed = applyTyping(two, 'ana', true, 2000);
  expect([...renewed.keys()]).toEqual(['ana', 'ben']);
  // Ana's sign at 2000 counts until 9000 and Ben's until 8000, a moment that itself no longer
  // counts.
  expect([...stillTyping(renewed, 8000).keys()]).toEqual(['ana']);
  // Nothing is drawn again while nobody comes or goes.
  expect(stillTyping(renewed, 7999)).toBe(renewed);
  expect(applyTyping(renewed, 'cy', false, 0)).toBe(renewed);
});
