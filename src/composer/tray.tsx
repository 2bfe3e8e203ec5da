/*
 * Draws the picked files as a row of cards that scrolls sideways, each with a picture or an icon,
 * a name, a line below it and a button to take it out. It keeps no list of its own: a press hands
 * the same file object back through `onRemove`, and the card goes once the caller passes a
 * `picked` without it. The two kinds of file are brought to one shape by `describe`, and
 * `sourceOf` words the second line.
 */
import { Text, View } from 'react-native';
import { formatBytes } from '#/core/text/format';
import type { PickedFile } from '#/core/written/types';
import { categoryOf, fileIcon } from '#/files/categories';
import { KeepsFocus } from '#/platform/focus';
import { Picture } from '#/platform/image';
import { ScrollView } from '#/platform/scrollView';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';

interface TrayProps {
  /**
   * Each file's `key` has to be unique here, since React tells the cards apart by it.
   */
  picked: readonly PickedFile[];
  onRemove: (file: PickedFile) => void;
}

/** The files that go with the message. */
export function Tray({ picked, onRemove }: TrayProps) {
  const styles = useStyles();
  return (
    <KeepsFocus>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        keyboardShouldPersistTaps="always"
        contentContainerStyle={styles.tray}
      >
        {picked.map((file) => (
          <Card key={file.key} file={file} onRemove={() => onRemove(file)} />
        ))}
      </ScrollView>
    </KeepsFocus>
  );
}

function Card({ file, onRemove }: { file: PickedFile; onRemove: () => void }) {
  const { c } = useTheme();
  const styles = useStyles();
  // The name is also read out in the label of the remove button; the content type only helps to
  // choose an icon where there is no preview.
  const { name, contentType } = describe(file);
  return (
    <View style={styles.card}>
      {file.preview ? (
        <Picture uri={file.preview} style={styles.square} />
      ) : (
        <View style={[styles.square, styles.icon]}>
          <Icon name={fileIcon(categoryOf({ name, contentType }))} size={18} color={c.textMuted} />
        </View>
      )}
      <View style={styles.words}>
        <Text numberOfLines={1} ellipsizeMode="middle" style={styles.name}>
          {name}
        </Text>
        <Text numberOfLines={1} style={styles.source}>
          {sourceOf(file)}
        </Text>
      </View>
      <Pressable
        role="button"
        aria-label={`Remove ${name}`}
        hitSlop={10}
        onPress={onRemove}
        style={styles.remove}
      >
        <Icon name="x" size={12} color={c.surfaceRoom} strokeWidth={2.5} />
      </Pressable>
    </View>
  );
}

/**
 * A shared file has `name` and `contentType` itself; one from the phone has them on its inner
 * `file`, the latter as `type`.
 */
function describe(file: PickedFile) {
  if (file.kind === 'shared') return file;
  return { name: file.file.name, contentType: file.file.type };
}

function sourceOf(file: PickedFile): string {
  if (file.kind === 'shared') return 'From Wickloft';
  // A size of 0 counts as unknown, like a missing one.
  return file.file.size ? formatBytes(file.file.size) : 'From this phone';
}

const useStyles = createStyles((c) => ({
  tray: { gap: 8, paddingHorizontal: 12, paddingTop: 8, paddingBottom: 6 },
  card: {
    width: 176,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    padding: 7,
    paddingRight: 12,
    borderWidth: 1,
    borderRadius: 12,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
  },
  square: { width: 36, height: 36, borderRadius: 8 },
  icon: { alignItems: 'center', justifyContent: 'center', backgroundColor: c.surfaceSunken },
  words: { flex: 1, gap: 1 },
  name: { ...type.small, fontWeight: '600', color: c.textStrong },
  source: { ...type.meta, color: c.textFaint },
  remove: {
    position: 'absolute',
    top: -6,
    right: -6,
    width: 20,
    height: 20,
    borderRadius: 10,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: c.textMuted,
  },
}));
