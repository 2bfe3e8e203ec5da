import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/ui/controls/button';
import { Action } from '#/ui/controls/lists';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { useTheme } from '#/ui/theme';

interface MemberRowProps {
  face: ReactNode;
  name: ReactNode;
  sub: string;
  chevron?: boolean;
  onPress?: () => void;
  /** Whom "Remove" takes out, for a screen reader. */
  removes: string;
  /** Absent for those that this person can't remove. */
  onRemove?: () => void;
  busy?: boolean;
  /** False just after the rows have moved: a tap on "Remove" was meant for who stood there before. */
  still?: boolean;
}

/** Somebody who takes part. "Remove" stands beside the row: inside it, a screen reader would pass over it. */
export function MemberRow({
  face,
  name,
  sub,
  chevron,
  onPress,
  removes,
  onRemove,
  busy,
  still = true,
}: MemberRowProps) {
  const { c } = useTheme();
  return (
    <View style={styles.row}>
      <View style={styles.member}>
        <Action
          minHeight={60}
          lead={face}
          label={name}
          sub={sub}
          chevron={chevron && !onRemove}
          onPress={onPress}
        />
      </View>
      {onRemove && (
        <Button
          size="sm"
          variant="ghost"
          disabled={busy}
          accessibilityLabel={`Remove ${removes}`}
          onPress={onRemove}
          style={[styles.remove, { pointerEvents: still ? 'auto' : 'none' }]}
        >
          Remove
        </Button>
      )}
      {onRemove && chevron && (
        <Pressable aria-hidden tabIndex={-1} onPress={onPress} style={styles.chevron}>
          <Icon name="chevron-right" size={17} color={c.textMuted} />
        </Pressable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  member: { flex: 1 },
  // The button's edge is invisible, so it may overlap the row's: that leaves more room for the name.
  remove: { alignSelf: 'center', marginLeft: -14, marginRight: 4 },
  chevron: { alignSelf: 'stretch', justifyContent: 'center', paddingRight: 16 },
});
