/*
 * Shows a text meant for one person as a card in one of two forms. Open, it has the Markdown in a
 * scrolling area with buttons below; folded, it is a single row with the title. The panel keeps no
 * state of its own: whoever draws it picks the form by giving `onUnfold` or leaving it out, and
 * carries out closing and inserting.
 */
import { Text, View } from 'react-native';
import { Markdown } from '#/content/markdown/markdown';
import { copyText } from '#/platform/clipboard';
import { Button } from '#/ui/controls/button';
import { relayIcon } from '#/ui/faces';
import { AgentMark } from '#/ui/glyphs';
import { Icon } from '#/ui/icon';
import { createStyles, useTheme } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { type } from '#/ui/tokens';
import { Buttons, Frame, Scrolling } from './frame';

interface ResultPanelProps {
  title: string;
  /** Markdown. */
  text: string;
  /** The icon of a service; without one the text is an agent's answer. */
  icon?: string;
  insertable: boolean;
  /** If given, only the title shows, as something else needs the room. */
  onUnfold?: () => void;
  /**
   * Gets no text, so the caller has to know which text belongs in the box.
   */
  onInsert: () => void;
  onClose: () => void;
}

/** A text that only the person sees. */
export function ResultPanel({
  title,
  text,
  icon,
  insertable,
  onUnfold,
  onInsert,
  onClose,
}: ResultPanelProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const toast = useToast();
  // A fragment, so that icon and title become direct items of whichever row they are put in, and
  // the title can stretch to push the rest to the end.
  const head = (
    <>
      {icon ? (
        <Icon name={relayIcon(icon)} size={17} color={c.textMuted} />
      ) : (
        <AgentMark size={16} color={c.agentInk} />
      )}
      <Text numberOfLines={2} style={styles.title}>
        {title}
      </Text>
    </>
  );
  const close = (
    <Button size="sm" variant="ghost" onPress={onClose}>
      Close
    </Button>
  );
  // Folded, the card can still be closed, but copying and inserting have to wait until it is open.
  if (onUnfold) {
    return (
      <Frame row>
        {head}
        <Button size="sm" variant="ghost" onPress={onUnfold}>
          Show
        </Button>
        {close}
      </Frame>
    );
  }
  // The text scrolls within at most 240, which leaves the buttons outside the scrolling part. Copy
  // takes the Markdown source as it came, not the text as drawn.
  return (
    <Frame>
      <View style={styles.head}>
        {head}
        <Text style={styles.private}>Only you see this</Text>
      </View>
      <Scrolling most={240}>
        <Markdown text={text} size="small" />
      </Scrolling>
      <Buttons>
        {close}
        <Button
          size="sm"
          variant="secondary"
          icon="copy"
          onPress={() => void copyText(text).catch((error) => toast.fail(error))}
        >
          Copy
        </Button>
        {insertable && (
          <Button size="sm" onPress={onInsert}>
            Put in the box
          </Button>
        )}
      </Buttons>
    </Frame>
  );
}

const useStyles = createStyles((c) => ({
  head: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  title: { ...type.body, flex: 1, fontWeight: '600', color: c.textStrong },
  private: { ...type.small, color: c.textFaint },
}));
