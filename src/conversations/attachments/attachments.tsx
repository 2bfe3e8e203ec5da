/*
 * Lays out a message's files in one column. The items are split into pictures, clips and the rest,
 * each group in the message's order, and handed to the component for their kind, with placeholders
 * for removed files at the end. All get the same width, worked out from the window, and those that
 * can be opened report through one callback.
 */
import { Text, View } from 'react-native';
import type { FilePreview } from '#/core/records/files';
import type { Attachment } from '#/core/records/messages';
import { isPicture } from '#/files/categories';
import { useWindowSize } from '#/platform/windowSize';
import { Icon } from '#/ui/icon';
import { createStyles, useTheme } from '#/ui/theme';
import { radius, type } from '#/ui/tokens';
import { FileCard } from './fileCard';
import { Pictures } from './pictures';
import { isTextFile } from './previews';
import { TextPreviewCard } from './textPreviewCard';
import { VideoClip } from './videoClip';
import { VoiceClip } from './voiceClip';

export interface AttachmentsProps {
  items: Attachment[];
  /** How many files of the message were removed. */
  removed?: number;
  /**
   * `items` is the full list in the message's order, not just the group in which the file is
   * drawn.
   */
  onOpen: (file: Attachment, items: Attachment[]) => void;
  /** Absent where the server gives no previews. */
  loadPreview?: (fileId: string) => Promise<FilePreview>;
}

/** What a message row takes up beside its content: its margins, the face and the gap after it. */
const BESIDE = 16 + 32 + 10 + 16;
const WIDEST = 360;

/** The files of a message: pictures first, then clips, then all others. */
export function Attachments({ items, removed = 0, onOpen, loadPreview }: AttachmentsProps) {
  const styles = useStyles();
  // `BESIDE` comes to 74, so a window 390 wide gives 316, and from 434 on the width stays at 360.
  const width = Math.min(useWindowSize().width - BESIDE, WIDEST);
  const pictures = items.filter(isPicture);
  // Of these, the kind "audio_clip" gets the voice player and any other kind the video one.
  const clips = items.filter(({ clip }) => clip);
  // Leaves out what the two filters above took. A file here gets a text preview only if
  // `loadPreview` was given and its name counts as text, and otherwise the plain card.
  const others = items.filter((file) => !file.clip && !isPicture(file));
  const open = (file: Attachment) => onOpen(file, items);

  return (
    <View style={styles.column}>
      {pictures.length > 0 && <Pictures files={pictures} width={width} onOpen={open} />}
      {clips.map((file) =>
        file.clip?.kind === 'audio_clip' ? (
          <VoiceClip key={file.id} file={file} width={width} />
        ) : (
          <VideoClip key={file.id} file={file} width={width} onOpen={open} />
        ),
      )}
      {others.map((file) =>
        loadPreview && isTextFile(file.name) ? (
          <TextPreviewCard
            key={file.id}
            file={file}
            width={width}
            load={loadPreview}
            onPress={() => open(file)}
          />
        ) : (
          <FileCard key={file.id} file={file} width={width} onPress={() => open(file)} />
        ),
      )}
      {Array.from({ length: removed }, (_, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: removed files all look the same
        <Removed key={place} width={width} />
      ))}
    </View>
  );
}

/**
 * Only the number of removed files is known, so there is no name to show and nothing to press.
 */
function Removed({ width }: { width: number }) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <View style={[styles.removed, { width }]}>
      <Icon name="file" size={15} color={c.textFaint} />
      <Text style={styles.removedText}>File removed</Text>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  column: { gap: 6 },
  removed: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingVertical: 9,
    paddingHorizontal: 12,
    borderRadius: radius.lg,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: c.lineStrong,
  },
  removedText: { ...type.small, color: c.textFaint },
}));
