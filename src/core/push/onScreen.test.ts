/*
 * Checks that an open room covers its threads too, while an open thread covers only itself.
 */
import { isOnScreen, setOnScreenConversation } from './onScreen';

test.each([
  [['general'], { roomId: 'general' }, true],
  [['general'], { roomId: 'general', threadId: 'root' }, true],
  [['general'], { roomId: 'design' }, false],
  [['general', 'root'], { roomId: 'general', threadId: 'root' }, true],
  [['general', 'root'], { roomId: 'general', threadId: 'other' }, false],
  [['general', 'root'], { roomId: 'general' }, false],
  [[null], {}, false],
] as const)(
  'with %j on screen, a notification of %j is about that: %s',
  ([roomId, threadId], data, expected) => {
    // Replaces the place left by the previous row; null clears it, so even data without a room
    // doesn't match.
    setOnScreenConversation(roomId, threadId);
    expect(isOnScreen(data)).toBe(expected);
  },
);
