/*
 * Draws a centred panel in place of a file: its icon, its name in at most three lines, a sentence
 * and up to two buttons. Card hands all it gets on to DarkCard, which sits inside DarkColours so
 * that its theme and style hooks find the dark colours. Nothing is kept here: the caller decides
 * with the note and the two callbacks what the person reads and can do.
 */
import { Text, View } from 'react-native';
import { formatBytes } from '#/core/text/format';
import { Button } from '#/ui/controls/button';
import { Icon } from '#/ui/icon';
import { createStyles, DarkColours, useTheme } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { categoryOf, fileIcon } from '../categories';
import type { ViewedFile } from '../viewerHandoff';

interface CardProps {
  file: ViewedFile;
  /** Why the file itself isn't shown. */
  note?: string;
  /**
   * Without it the button that opens the file in another app is left out.
   */
  onShare?: () => void;
  /** Absent when another try would change nothing, or comes by itself. */
  onRetry?: () => void;
}

/** Stands for a file that can't be shown here. */
export function Card(props: CardProps) {
  return (
    <DarkColours>
      <DarkCard {...props} />
    </DarkColours>
  );
}

/**
 * With no note the text is made from the size and a fixed sentence. The choice is made with ??, so
 * an empty note still counts as one and leaves the line blank.
 */
function DarkCard({ file, note, onShare, onRetry }: CardProps) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <View style={styles.card}>
      <View style={styles.tile}>
        <Icon name={fileIcon(categoryOf(file))} size={38} color={c.textMuted} />
      </View>
      <Text numberOfLines={3} style={styles.name}>
        {file.name}
      </Text>
      <Text style={styles.note}>
        {note ?? `${formatBytes(file.size)} · No preview for this kind of file.`}
      </Text>
      {onShare && (
        <Button variant="agent" icon="share" onPress={onShare} style={styles.button}>
          Open in another app
        </Button>
      )}
      {onRetry && (
        <Button variant="secondary" onPress={onRetry} style={styles.button}>
          Try again
        </Button>
      )}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  card: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 12, paddingHorizontal: 32 },
  tile: {
    width: 88,
    height: 88,
    marginBottom: 6,
    borderRadius: 24,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(255,255,255,0.06)',
  },
  name: {
    fontFamily: fonts.sans,
    fontSize: 17,
    lineHeight: 23,
    fontWeight: '600',
    textAlign: 'center',
    color: c.textStrong,
  },
  note: { ...type.body, textAlign: 'center', color: c.textMuted },
  button: { alignSelf: 'center', marginTop: 10 },
}));
