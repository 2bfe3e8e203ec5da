import { createContext, use, useEffectEvent, useLayoutEffect } from 'react';
import { Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { plural } from '#/core/text/format';
import { Button } from '#/ui/controls/button';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';

export interface SaveFooter {
  /** How many changes aren't saved. Without any there is no bar. */
  count: number;
  saving: boolean;
  /** "Save" unless given. */
  label?: string;
  save: () => void;
  cancel: () => void;
}

/** Takes the bar of the shown section, or null when it has none. */
export const FooterContext = createContext<(footer: SaveFooter | null) => void>(() => {});

/**
 * Puts a section's own unsaved changes into the bar at the foot of the profile, for as long as the section is shown:
 *
 *     useSaveFooter({ count: changes.length, saving: busy, save: () => run(save), cancel: reset });
 */
export function useSaveFooter({ count, saving, label, save, cancel }: SaveFooter): void {
  const register = use(FooterContext);
  const saveNow = useEffectEvent(save);
  const cancelNow = useEffectEvent(cancel);
  // Before anything is painted: the bar of one tab must not show under the next.
  useLayoutEffect(() => {
    if (count === 0) return;
    register({ count, saving, label, save: () => saveNow(), cancel: () => cancelNow() });
    return () => register(null);
  }, [register, count, saving, label]);
}

export function SaveBar({ count, saving, label = 'Save', save, cancel }: SaveFooter) {
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  return (
    <View
      role="region"
      aria-label="Unsaved changes"
      style={[styles.bar, { paddingBottom: Math.max(insets.bottom, 12) }]}
    >
      <Text style={styles.count}>{plural(count, 'change')} not saved</Text>
      <Button size="sm" variant="ghost" disabled={saving} onPress={cancel}>
        Discard
      </Button>
      <Button size="sm" busy={saving} onPress={save}>
        {label}
      </Button>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingTop: 12,
    paddingHorizontal: 16,
    borderTopWidth: 1,
    borderTopColor: c.line,
    backgroundColor: c.surfaceRoom,
  },
  count: { ...type.small, flex: 1, color: c.textMuted },
}));
