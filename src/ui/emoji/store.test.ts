/*
 * Drives the store of workspace emoji through answers that come late, out of order or not at all,
 * and through events and reconnects. A slow server holds its answer until the test lets it go, so
 * that a switch or an event can happen in between. The store's state outlives a single test, which
 * is why each test loads under workspace ids of its own.
 */
import { act, renderHook } from '@testing-library/react-native';
import type { CustomEmoji } from '#/core/records/workspace';
import { emitConnected, emitWorkspaceEvent } from '#/core/workspace/buses';
import { customEmojiUrl, loadCustomEmoji, useCustomEmoji } from './store';

const emoji = (name: string, url = name): CustomEmoji => ({ id: url, name, url });

/** A server whose answer waits for the test. */
function slowServer() {
  // The promise runs its function at once, so both placeholders are replaced before the server is
  // returned.
  let answer: (list: CustomEmoji[]) => void = () => {};
  let refuse: (error: Error) => void = () => {};
  const pending = new Promise<CustomEmoji[]>((resolve, reject) => {
    answer = resolve;
    refuse = reject;
  });
  return {
    api: { customEmoji: () => pending },
    answer: (...list: CustomEmoji[]) => act(async () => answer(list)),
    refuse: () => act(async () => refuse(new Error('offline'))),
  };
}

const push = (...list: CustomEmoji[]) =>
  act(() => emitWorkspaceEvent({ type: 'emoji.updated', emoji: list }));

test('texts lose the old pictures at once after a switch, lists when the new ones are there', async () => {
  const [old, next] = [slowServer(), slowServer()];
  const { result } = renderHook(useCustomEmoji);
  loadCustomEmoji(old.api, 'old');
  await old.answer(emoji('ship', 'first'), emoji('ship', 'second'));
  expect(customEmojiUrl('ship')).toBe('first');

  loadCustomEmoji(next.api, 'next');
  expect(customEmojiUrl('ship')).toBeUndefined();
  // The switch tells no subscriber, so the hook still holds the two old emoji while the lookup by
  // name already finds none.
  expect(result.current).toHaveLength(2);
  await next.answer(emoji('parrot'));
  expect(result.current).toEqual([emoji('parrot')]);
});

test('an answer for the workspace left behind is dropped', async () => {
  const [old, next] = [slowServer(), slowServer()];
  loadCustomEmoji(old.api, 'a');
  loadCustomEmoji(next.api, 'b');
  await next.answer(emoji('parrot'));
  // A newer load has begun since, so this answer no longer belongs to the pending one.
  await old.answer(emoji('ship'));
  expect(customEmojiUrl('parrot')).toBe('parrot');
  expect(customEmojiUrl('ship')).toBeUndefined();
});

test('an answer that was on its way undoes no change told meanwhile', async () => {
  const server = slowServer();
  loadCustomEmoji(server.api, 'c');
  push(emoji('ship'), emoji('parrot'));
  // The event ended the pending load. Were this older list still taken, the parrot would vanish.
  await server.answer(emoji('ship'));
  expect(customEmojiUrl('parrot')).toBe('parrot');
  push();
  expect(customEmojiUrl('parrot')).toBeUndefined();
});

test('a failed load keeps what is known', async () => {
  const [first, second] = [slowServer(), slowServer()];
  loadCustomEmoji(first.api, 'd');
  await first.answer(emoji('ship'));
  loadCustomEmoji(second.api, 'd');
  await second.refuse();
  expect(customEmojiUrl('ship')).toBe('ship');
});

test('what a start without a connection could not load comes with the connection, and is drawn once', async () => {
  const { result } = renderHook(useCustomEmoji);
  const customEmoji = jest
    .fn()
    .mockRejectedValueOnce(new Error('offline'))
    .mockImplementation(async () => [emoji('ship')]);
  loadCustomEmoji({ customEmoji }, 'e');
  await act(async () => {});
  expect(customEmojiUrl('ship')).toBeUndefined();
  await act(async () => emitConnected());
  expect(customEmojiUrl('ship')).toBe('ship');
  const drawn = result.current;
  await act(async () => emitConnected());
  // One call failed at the start and one followed each connection. The last brought equal emoji,
  // so the hook keeps the very same array.
  expect(customEmoji).toHaveBeenCalledTimes(3);
  expect(result.current).toBe(drawn);
});
