/*
 * Draws a video clip as a still picture with a play sign and its length, and puts the transcript
 * and a caption below. Nothing plays here: a tap hands the whole attachment to `onOpen`. The
 * transcript stands outside the pressable picture, so a tap that unfolds or requests it doesn't
 * open the video too.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Attachment } from '#/core/records/messages';
import { formatClock } from '#/core/text/format';
import { Picture } from '#/platform/image';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles } from '#/ui/theme';
import { palette, radius, type } from '#/ui/tokens';
import { ClipTranscript } from './transcript';

interface VideoClipProps {
  file: Attachment;
  width: number;
  onOpen: (file: Attachment) => void;
}

/** A video clip's first picture, which opens it full screen. */
export function VideoClip({ file, width, onOpen }: VideoClipProps) {
  const styles = useStyles();
  // Without a clip record the length counts as 0 and no picture is drawn; the dark ground and the
  // play sign remain.
  const { durationMs = 0, posterUrl } = file.clip ?? {};
  const duration = formatClock(durationMs);
  // The height follows from the width alone, so a late or absent picture moves nothing: a width of
  // 300 gives 168.
  return (
    <View style={{ width }}>
      <Pressable
        role="button"
        aria-label={`Video clip, ${duration}`}
        onPress={() => onOpen(file)}
        style={[styles.screen, { height: Math.round(width * 0.56) }]}
      >
        {posterUrl ? (
          <Picture uri={posterUrl} recyclingKey={file.id} fade={120} style={StyleSheet.absoluteFill} />
        ) : null}
        <View style={styles.play}>
          <Icon name="play" size={22} color="#FFFFFF" />
        </View>
        <Text style={styles.duration}>{duration}</Text>
      </Pressable>
      <ClipTranscript file={file} />
      <Text style={styles.kind}>Video clip</Text>
    </View>
  );
}

/**
 * The picture fills `screen` absolutely, so `overflow` has to cut it to the rounded corners.
 */
const useStyles = createStyles((c) => ({
  screen: {
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.lg,
    overflow: 'hidden',
    backgroundColor: palette.ink900,
  },
  play: {
    width: 52,
    height: 52,
    borderRadius: 26,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(10,10,9,0.55)',
  },
  duration: {
    ...type.meta,
    position: 'absolute',
    left: 8,
    bottom: 8,
    paddingVertical: 2,
    paddingHorizontal: 7,
    borderRadius: radius.sm,
    overflow: 'hidden',
    color: '#FFFFFF',
    backgroundColor: 'rgba(10,10,9,0.55)',
  },
  kind: { ...type.small, marginTop: 4, color: c.textMuted },
}));
