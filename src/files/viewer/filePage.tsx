import { Text, View } from 'react-native';
import { VideoPlayer } from '#/platform/video';
import { Icon } from '#/ui/icon';
import { createStyles, DarkColours } from '#/ui/theme';
import { palette, type } from '#/ui/tokens';
import { categoryOf, fileIcon } from '../categories';
import type { ViewedFile } from '../viewerHandoff';
import { Card } from './card';
import { pageKind } from './pageKind';
import { PdfPage } from './pdfPage';
import { TextPage } from './textPage';
import { ZoomableImage } from './zoomableImage';

interface FilePageProps {
  file: ViewedFile;
  /** Its page is the one in front. Only there something plays or loads. */
  active: boolean;
  /** A picture has got a new address, and its last try. */
  renewed: boolean;
  broken: boolean;
  onBroken: () => void;
  onHold: (holds: boolean) => void;
  /** Shares the file to another app. */
  onShare: () => void;
}

export function FilePage({ file, active, renewed, broken, onBroken, onHold, onShare }: FilePageProps) {
  const kind = pageKind(file);
  if (kind === 'image') {
    if (broken) return <Card file={file} note="Couldn't load it." onShare={onShare} />;
    return <ZoomableImage file={file} renewed={renewed} onBroken={onBroken} onHold={onHold} />;
  }
  if (kind === 'card') return <Card file={file} onShare={onShare} />;
  if (!active) return <Placeholder file={file} />;
  switch (kind) {
    case 'video':
      return <VideoPlayer autoPlay uri={file.url} style={{ flex: 1 }} />;
    case 'audio':
      return <AudioPage file={file} />;
    case 'pdf':
      return <PdfPage file={file} onShare={onShare} />;
    case 'text':
      return <TextPage file={file} />;
  }
}

/** Stands for a page that is only passed by. */
function Placeholder({ file }: { file: ViewedFile }) {
  const styles = useStyles();
  return (
    <View style={styles.centre}>
      <Icon name={fileIcon(categoryOf(file))} size={72} color="rgba(255,255,255,0.16)" />
    </View>
  );
}

function AudioPage({ file }: { file: ViewedFile }) {
  return (
    <DarkColours>
      <Audio file={file} />
    </DarkColours>
  );
}

function Audio({ file }: { file: ViewedFile }) {
  const styles = useStyles();
  const transcript = file.clip?.transcript;
  return (
    <View style={styles.centre}>
      <View style={styles.sound}>
        <Icon name="audio-lines" size={44} color={palette.signal400} />
      </View>
      {transcript ? <Text style={styles.transcript}>{transcript}</Text> : null}
      <View style={styles.player}>
        <VideoPlayer autoPlay uri={file.url} style={{ flex: 1 }} />
      </View>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  centre: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 20, paddingHorizontal: 24 },
  sound: {
    width: 96,
    height: 96,
    borderRadius: 28,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(255,255,255,0.06)',
  },
  transcript: { ...type.bodyLg, color: c.textBody, textAlign: 'center' },
  player: { alignSelf: 'stretch', height: 120 },
}));
