/*
 * Supplies the row and the heading from which the composer's menus are built. A row sets a picture
 * beside a title and an optional second line, and the whole of it is one button. It knows nothing
 * of what it stands for: the caller's `onPress` carries the choice.
 */
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { Words } from '#/ui/controls/text';
import { Pressable } from '#/ui/pressable';
import { createStyles } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';

/**
 * `label` is required because `title` may be any node, from which no spoken text could be taken.
 */
interface MenuItemProps {
  /** A small picture. */
  lead: ReactNode;
  title: ReactNode;
  /** Shows the title in full, however many lines it takes. */
  whole?: boolean;
  sub?: string;
  /** What a screen reader says. */
  label: string;
  onPress: () => void;
  disabled?: boolean;
}

/**
 * Without `whole` the title stops after two lines; 0 lifts that limit. An empty `sub` draws no
 * second line. The pressed style comes last, so its background wins over the earlier ones.
 */
export function MenuItem({ lead, title, whole, sub, label, onPress, disabled }: MenuItemProps) {
  const styles = useStyles();
  return (
    <Pressable
      role="button"
      aria-label={label}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [styles.item, disabled && styles.dimmed, pressed && styles.pressed]}
    >
      {lead}
      <View style={styles.words}>
        <Words lines={whole ? 0 : 2} style={styles.title}>
          {title}
        </Words>
        {sub ? (
          <Text numberOfLines={2} style={styles.sub}>
            {sub}
          </Text>
        ) : null}
      </View>
    </Pressable>
  );
}

/** Names the group of rows below it. */
export function MenuHead({ children }: { children: string }) {
  const styles = useStyles();
  return <Text style={styles.head}>{children}</Text>;
}

/**
 * A minimum height, not a fixed one, lets a row grow with a title and `sub` of two lines each.
 * `flex: 1` gives the words the width that the picture leaves, so long text wraps inside the row.
 */
const useStyles = createStyles((c) => ({
  item: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingVertical: 6,
    paddingHorizontal: 12,
  },
  dimmed: { opacity: 0.45 },
  pressed: { backgroundColor: c.surfaceHover },
  words: { flex: 1, gap: 1 },
  title: { fontFamily: fonts.sans, fontSize: 15, lineHeight: 20, fontWeight: '600', color: c.textStrong },
  sub: { ...type.small, color: c.textFaint },
  head: { ...type.label, color: c.textFaint, paddingTop: 10, paddingBottom: 4, paddingHorizontal: 12 },
}));
