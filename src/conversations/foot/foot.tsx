import type { ReactNode } from 'react';
import { View } from 'react-native';
import { REACH, reaching } from '#/composer/reach';
import { AboveKeyboard } from '#/ui/aboveKeyboard';
import { createStyles } from '#/ui/theme';
import { useKeyboardOffset } from './insets';

/** What stands under the messages and rises with the keyboard. */
export function Foot({ children }: { children: ReactNode }) {
  const styles = useStyles();
  return (
    <AboveKeyboard overlap={useKeyboardOffset()} style={reaching} pointerEvents="box-none">
      <View style={styles.ground} />
      {children}
    </AboveKeyboard>
  );
}

const useStyles = createStyles((c) => ({
  // Messages pass behind it while the keyboard is open.
  ground: {
    position: 'absolute',
    top: REACH,
    bottom: 0,
    left: 0,
    right: 0,
    backgroundColor: c.surfaceRoom,
  },
}));
