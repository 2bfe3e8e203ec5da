/*
 * Walks one listener through a change of time zone, with the zone, the foreground signal and the
 * reload mocked, but the real marks for a lit screen and unfinished work. The steps build on each
 * other: each return is held back by one more reason until none is left.
 */
import { renderHook } from '@testing-library/react-native';
import { reloadAppAsync } from 'expo';
import { onForeground } from './appState';
import { timeZone } from './locale';
import { keepScreenOn } from './screen';
import { useUnfinished } from './unfinished';
import { restartInOtherZone } from './zoneChange';

jest.mock('expo', () => ({
  reloadAppAsync: jest.fn(async () => {}),
  requireOptionalNativeModule: () => null,
}));
jest.mock('./appState', () => ({ onForeground: jest.fn() }));
jest.mock('./locale', () => ({ timeZone: jest.fn(() => 'Europe/Lisbon') }));

test('the app begins anew for whoever comes back to it in another time zone, also to a new window', () => {
  restartInOtherZone();
  const turn = jest.mocked(onForeground).mock.calls[0]?.[0];
  turn?.(false);
  turn?.(true);
  jest.mocked(timeZone).mockReturnValue('Asia/Tokyo');
  turn?.(false);
  expect(reloadAppAsync).not.toHaveBeenCalled();

  // What is sent or recorded keeps the screen on.
  const sent = keepScreenOn();
  const { rerender: wait } = renderHook(useUnfinished, { initialProps: true });
  turn?.(true);
  sent();
  turn?.(true);
  expect(reloadAppAsync).not.toHaveBeenCalled();
  wait(false);
  turn?.(true);
  expect(reloadAppAsync).toHaveBeenCalledTimes(1);
  // Starting again looks at once, without any return: the zone known at import is still
  // Europe/Lisbon.
  restartInOtherZone();
  expect(reloadAppAsync).toHaveBeenCalledTimes(2);
});
