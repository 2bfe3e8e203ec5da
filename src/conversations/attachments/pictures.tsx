/*
 * Shows pictures as pressable frames: a single large one, or up to four squares, the last of which
 * counts those left out. All measures follow from the given width, and a press passes on that
 * frame's file.
 */
import { Text, View } from 'react-native';
import type { Attachment } from '#/core/records/messages';
import { Picture } from '#/platform/image';
import { Pressable } from '#/ui/pressable';
import { createStyles } from '#/ui/theme';
import { fonts, radius } from '#/ui/tokens';

const GAP = 4;
/**
 * Makes two full rows. Pictures beyond it are counted but not rendered.
 */
const MOST = 4;

interface PicturesProps {
  files: Attachment[];
  width: number;
  onOpen: (file: Attachment) => void;
}

/**
 * One picture large, several as squares in rows of two. Their measures don't wait for the pictures, so that
 * the messages around them stay where they are while they load.
 */
export function Pictures({ files, width, onOpen }: PicturesProps) {
  const styles = useStyles();
  // Two squares and the gap fill a row: 316 gives 156. It is rounded down because anything wider
  // would wrap the second square onto the next row.
  const side = Math.floor((width - GAP) / 2);
  const size =
    files.length === 1 ? { width, height: Math.round(width * 0.66) } : { width: side, height: side };
  // Zero or less for up to four pictures, and then there is no veil. With 6 the fourth square says
  // "+2", and a press still opens the fourth picture.
  const more = files.length - MOST;
  return (
    <View style={[styles.grid, { width }]}>
      {files.slice(0, MOST).map((file, place) => (
        <Pressable
          key={file.id}
          role="button"
          aria-label={`Open ${file.name}`}
          onPress={() => onOpen(file)}
          style={[styles.frame, size]}
        >
          <Picture uri={file.url} recyclingKey={file.id} fade={120} style={size} />
          {more > 0 && place === MOST - 1 && (
            <View style={styles.veil}>
              <Text style={styles.more}>+{more}</Text>
            </View>
          )}
        </Pressable>
      ))}
    </View>
  );
}

/**
 * `overflow: 'hidden'` in `frame` cuts both the picture and the veil to the rounded corners.
 */
const useStyles = createStyles((c) => ({
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: GAP },
  frame: { borderRadius: radius.lg, overflow: 'hidden', backgroundColor: c.surfaceSunken },
  veil: {
    position: 'absolute',
    inset: 0,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0,0,0,0.45)',
  },
  more: { fontFamily: fonts.sans, fontSize: 22, fontWeight: '600', color: '#FFFFFF' },
}));
