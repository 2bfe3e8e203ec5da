/*
 * Checks that the listener registered when `soundTurns` loads reaches the pause of a mounted hook.
 */
import { renderHook } from '@testing-library/react-native';
import { useSoundTurn } from './soundTurns';

let mockTakeOff: () => void;
jest.mock('expo', () => ({
  requireOptionalNativeModule: () => ({
    addListener(_: string, then: () => void) {
      mockTakeOff = then;
    },
  }),
}));

test('what plays pauses when the headphones come off', () => {
  const pause = jest.fn();
  renderHook(() => useSoundTurn(pause));
  expect(pause).not.toHaveBeenCalled();
  // No beginning sound is passed along, so none is spared.
  mockTakeOff();
  expect(pause).toHaveBeenCalled();
});
