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
  /** A service; without one it is an agent's answer. */
  icon?: string;
  insertable: boolean;
  /** Only its head is shown: something else needs the room. */
  folded?: boolean;
  onInsert: () => void;
  onClose: () => void;
}

/** A text that only the person sees. */
export function ResultPanel({ title, text, icon, insertable, folded, onInsert, onClose }: ResultPanelProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const toast = useToast();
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
      <Text style={styles.private}>Only you see this</Text>
    </>
  );
  if (folded) return <Frame row>{head}</Frame>;
  return (
    <Frame>
      <View style={styles.head}>{head}</View>
      <Scrolling most={240}>
        <Markdown text={text} size="small" />
      </Scrolling>
      <Buttons>
        <Button size="sm" variant="ghost" onPress={onClose}>
          Close
        </Button>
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
