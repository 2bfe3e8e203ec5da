import type { ReactNode } from 'react';
import { View } from 'react-native';
import { KeyboardStickyView } from 'react-native-keyboard-controller';
import { REACH, reaching } from '#/composer/reach';
import { createStyles } from '#/ui/theme';
import { useKeyboardOffset } from './insets';

/** What stands under the messages and rises with the keyboard. */
export function Foot({ children }: { children: ReactNode }) {
  const styles = useStyles();
  const opened = useKeyboardOffset();
  return (
    <KeyboardStickyView offset={{ opened }} style={reaching} pointerEvents="box-none">
      <View style={styles.ground} />
      {children}
    </KeyboardStickyView>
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
