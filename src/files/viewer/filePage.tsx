import { View } from 'react-native';
import { Icon } from '#/ui/icon';
import { createStyles } from '#/ui/theme';
import { categoryOf, fileIcon } from '../categories';
import type { ViewedFile } from '../viewerHandoff';
import { Card } from './card';
import { pageKind } from './pageKind';
import { PdfPage } from './pdfPage';
import { PlayedPage } from './playedPage';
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
    case 'audio':
      return <PlayedPage file={file} kind={kind} onShare={onShare} />;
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

const useStyles = createStyles(() => ({
  centre: { flex: 1, alignItems: 'center', justifyContent: 'center' },
}));
