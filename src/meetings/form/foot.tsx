import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { AboveKeyboard } from '#/ui/aboveKeyboard';
import { useGrowth } from '#/ui/growth';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';

export const PASSED = 'That time has passed.';

/** No line may break there: on a narrow phone the day's number would stand on a line by itself. */
const LAST_SPACE = / (?=\S*$)/;

interface FootProps {
  title: string;
  sub?: string;
  /** The words say why the person can't go on. */
  problem?: boolean;
  /** The button to go on. */
  children: ReactNode;
}

/** Stays in view under both steps, above the keyboard too. */
export function Foot({ title, sub, problem, children }: FootProps) {
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  // With large letters the button goes below the words, which would break within a word beside it.
  const minWidth = 100 * useGrowth();
  return (
    <AboveKeyboard overlap={insets.bottom}>
      <View style={[styles.foot, { paddingBottom: insets.bottom + 10 }]}>
        <View aria-live="polite" style={[styles.words, { minWidth }]}>
          <Text style={[styles.title, problem && styles.problem]}>{title.replace(LAST_SPACE, '\u00a0')}</Text>
          {sub && <Text style={styles.sub}>{sub}</Text>}
        </View>
        {children}
      </View>
    </AboveKeyboard>
  );
}

const useStyles = createStyles((c) => ({
  foot: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: 12,
    paddingTop: 10,
    paddingHorizontal: 16,
    borderTopWidth: 1,
    borderTopColor: c.line,
    backgroundColor: c.surfaceRoom,
  },
  words: { flex: 1 },
  title: { ...type.ui, fontWeight: '600', color: c.textStrong },
  problem: { color: c.dangerText },
  sub: { ...type.small, color: c.textMuted },
}));
