import type { ReactNode } from 'react';
import { KeyboardStickyView } from 'react-native-keyboard-controller';
import { createStyles } from '#/ui/theme';
import { useKeyboardOffset } from './insets';

/** What stands under the messages and rises with the keyboard. */
export function Foot({ children }: { children: ReactNode }) {
  const styles = useStyles();
  const opened = useKeyboardOffset();
  return (
    <KeyboardStickyView offset={{ opened }} style={styles.foot}>
      {children}
    </KeyboardStickyView>
  );
}

const useStyles = createStyles((c) => ({
  // Messages pass behind it while the keyboard is open.
  foot: { backgroundColor: c.surfaceRoom },
}));
