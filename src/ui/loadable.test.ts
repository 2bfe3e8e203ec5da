/*
 * Fails one picture and then announces a connection, to check that useLoadable withholds the
 * address in between and hands the same one out again.
 */
import { act, renderHook } from '@testing-library/react-native';
import { emitConnected } from '#/core/workspace/buses';
import { useLoadable } from './loadable';

test('a picture that failed is tried again with the next connection', async () => {
  const { result } = await renderHook(() => useLoadable('a.png'));
  await act(async () => result.current.onError());
  expect(result.current.uri).toBeUndefined();
  await act(async () => emitConnected());
  expect(result.current.uri).toBe('a.png');
});
