/*
 * Checks which notifications count as already seen, given the room or thread on screen. The place
 * is module state that `setLookedAt` replaces, so every row sets its own before asking.
 */
import { isLookedAt, setLookedAt } from './lookedAt';

// A thread's root message has equal `threadId` and `messageId` and counts as the room's, so it
// matches with only the room open. A run with the same ids belongs to the thread alone.
test.each([
  [['general'], { roomId: 'general' }, true],
  [['general'], { roomId: 'general', threadId: 'root', messageId: 'answer' }, false],
  [['general'], { kind: 'message', roomId: 'general', threadId: 'root', messageId: 'root' }, true],
  [['general'], { kind: 'run', roomId: 'general', threadId: 'root', messageId: 'root' }, false],
  [['general'], { kind: 'todo', roomId: 'general', todoId: 'paint' }, false],
  [['general'], { kind: 'huddle_reminder', roomId: 'general', meetingId: 'friday' }, false],
  [['general'], { roomId: 'design' }, false],
  [['general', 'root'], { roomId: 'general', threadId: 'root' }, true],
  [['general', 'root'], { roomId: 'general', threadId: 'other' }, false],
  [['general', 'root'], { kind: 'run', roomId: 'general', threadId: 'root', messageId: 'root' }, true],
  [['general', 'root'], { roomId: 'general' }, false],
  [[null], {}, false],
] as const)(
  'with %j on screen, a notification of %j is about that: %s',
  ([roomId, threadId], data, expected) => {
    setLookedAt(roomId, threadId);
    expect(isLookedAt(data)).toBe(expected);
  },
);

test('a room that is left once its thread has opened over it takes that off the screen no more', () => {
  const leaveRoom = setLookedAt('general');
  const leaveThread = setLookedAt('general', 'root');
  // Does nothing by now: the thread's place has replaced the object that this callback compares
  // with.
  leaveRoom();
  expect(isLookedAt({ roomId: 'general', threadId: 'root' })).toBe(true);
  leaveThread();
  expect(isLookedAt({ roomId: 'general', threadId: 'root' })).toBe(false);
});
