/*
 * Draws the two kinds of rows in the emoji picker: a section's heading and a line of emoji. Both
 * show what they are given and hand taps back through `onAdd` and `onPick`; the picker decides
 * what happens then. `EmojiRow` passes on the item itself, not the toned text, so the tone here
 * affects only the drawing.
 */
import { Text, View } from 'react-native';
import { Picture } from '#/platform/image';
import { Icon } from '../icon';
import { Pressable } from '../pressable';
import { createStyles, useTheme } from '../theme';
import { fonts, type } from '../tokens';
import { type EmojiItem, withTone } from './emojiIndex';

/** Only the section of the workspace's own emoji has `onAdd`. */
export function SectionHead({ label, onAdd }: { label: string; onAdd?: () => void }) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <View style={styles.head}>
      <Text role="heading" style={styles.headLabel}>
        {label}
      </Text>
      {onAdd && (
        <Pressable role="button" hitSlop={8} onPress={onAdd} style={styles.add}>
          <Icon name="plus" size={14} color={c.textMuted} />
          <Text style={styles.addLabel}>Add emoji</Text>
        </Pressable>
      )}
    </View>
  );
}

interface EmojiRowProps {
  items: EmojiItem[];
  columns: number;
  /**
   * 0 for the plain emoji, 1 to 5 for the skin tones from light to dark.
   */
  tone: number;
  onPick: (item: EmojiItem) => void;
}

/**
 * A cell's width depends on `columns`, not on how many items there are: with 8 columns, three
 * items take 12.5% each and the rest of the row stays empty. The items need distinct `emoji`,
 * which serve as keys.
 */
export function EmojiRow({ items, columns, tone, onPick }: EmojiRowProps) {
  const styles = useStyles();
  return (
    <View style={styles.row}>
      {items.map((item) => (
        <Pressable
          key={item.emoji}
          role="button"
          aria-label={item.name}
          onPress={() => onPick(item)}
          style={({ pressed }) => [styles.cell, { width: `${100 / columns}%` }, pressed && styles.pressed]}
        >
          {item.url ? (
            <Picture uri={item.url} fit="contain" recyclingKey={item.emoji} style={styles.picture} />
          ) : (
            <Text style={styles.emoji}>{withTone(item, tone)}</Text>
          )}
        </Pressable>
      ))}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingTop: 12,
    paddingBottom: 6,
  },
  headLabel: { ...type.label, color: c.textFaint },
  add: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  addLabel: { fontFamily: fonts.sans, fontSize: 13, fontWeight: '500', color: c.textMuted },
  row: { flexDirection: 'row' },
  cell: { aspectRatio: 1, borderRadius: 10, alignItems: 'center', justifyContent: 'center' },
  pressed: { backgroundColor: c.surfaceHover },
  picture: { width: 28, height: 28 },
  emoji: { fontFamily: fonts.sans, fontSize: 28 },
}));
