/*
 * Checks with made-up keyboard states how far the foot of a screen moves up.
 */
import { render, screen } from '@testing-library/react-native';
import { useReanimatedKeyboardAnimation } from 'react-native-keyboard-controller';
import { AboveKeyboard } from './aboveKeyboard';

// Each row gives height, progress and the expected shift. Docked, -300 + 40 × 1 gives -260;
// floating, 0 + 40 × 1 would sink the foot by 40, so it is held at 0.
test.each([
  ['closed', 0, 0, 0],
  ['docked', -300, 1, -260],
  // A floating keyboard is open, but takes no room.
  ['floating', 0, 1, 0],
])(
  'what stands at the foot keeps clear of the phone’s buttons while the keyboard is %s',
  (_, height, progress, moved) => {
    const value = (now: number) => ({ value: now, get: () => now });
    jest
      .mocked(useReanimatedKeyboardAnimation as () => unknown)
      .mockReturnValue({ height: value(height), progress: value(progress) });
    render(<AboveKeyboard testID="foot" overlap={40} />);
    expect(screen.getByTestId('foot')).toHaveStyle({ transform: [{ translateY: moved }] });
  },
);
