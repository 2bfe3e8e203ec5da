/*
 * Draws a file as a card with an icon for its kind, its name and its size. FileCard is the
 * pressable frame and supplies the size line, while FileHead lays out the row inside. FileHead is
 * exported too, so another card can reuse the row with its own content under the name.
 */
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import type { Attachment } from '#/core/records/messages';
import { formatBytes } from '#/core/text/format';
import { categoryOf, fileIcon } from '#/files/categories';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, radius, type } from '#/ui/tokens';

interface FileCardProps {
  /**
   * Asks for these fields only, so a file without an id or url can be shown as well.
   */
  file: Pick<Attachment, 'name' | 'size' | 'contentType'> & { clip?: { kind: string } | null };
  /** By default the card is as wide as its place. */
  width?: number;
  /**
   * Without it the card is disabled and only displays the file.
   */
  onPress?: () => void;
  /** Stands at the card's end. */
  trail?: ReactNode;
}

/** A file by its kind, name and size. */
export function FileCard({ file, width, onPress, trail }: FileCardProps) {
  const styles = useStyles();
  // Used for both the spoken label and the visible line, so they agree: 2048 bytes give "x.tif, 2
  // KB" as the label.
  const bytes = formatBytes(file.size);
  return (
    <Pressable
      role="button"
      aria-label={`${file.name}, ${bytes}`}
      disabled={!onPress}
      onPress={onPress}
      style={({ pressed }) => [styles.card, pressed && styles.pressed, { width }]}
    >
      <FileHead file={file} iconSize={36} trail={trail}>
        <Text style={styles.size}>{bytes}</Text>
      </FileHead>
    </Pressable>
  );
}

interface FileHeadProps extends Pick<FileCardProps, 'file' | 'trail'> {
  /**
   * The side of the square behind the icon. The icon is drawn at half of it, so 36 gives 18.
   */
  iconSize: number;
  /** Stands under the name. */
  children: ReactNode;
}

/** The kind of a file, its name and a line about it. */
export function FileHead({ file, iconSize, trail, children }: FileHeadProps) {
  // A long name is shortened in the middle, which keeps its ending, and with it the file
  // extension, in view.
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <View style={styles.head}>
      <View style={[styles.icon, { width: iconSize, height: iconSize }]}>
        <Icon name={fileIcon(categoryOf(file))} size={iconSize / 2} color={c.textMuted} />
      </View>
      <View style={styles.words}>
        <Text numberOfLines={1} ellipsizeMode="middle" style={styles.name}>
          {file.name}
        </Text>
        {children}
      </View>
      {trail}
    </View>
  );
}

/**
 * `minWidth: 0` in `words` lets that column become narrower than the name, so a long one is
 * shortened and doesn't push out the trail.
 */
const useStyles = createStyles((c) => ({
  card: {
    borderRadius: radius.lg,
    borderWidth: 1,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
  },
  pressed: { backgroundColor: c.surfaceHover },
  head: { flexDirection: 'row', alignItems: 'center', gap: 10, padding: 10 },
  icon: {
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.md,
    backgroundColor: c.surfaceSunken,
  },
  words: { flex: 1, minWidth: 0, gap: 1 },
  name: { fontFamily: fonts.sans, fontSize: 14, fontWeight: '600', color: c.textStrong },
  size: { ...type.meta, color: c.textFaint },
}));
