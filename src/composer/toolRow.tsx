/*
 * Draws a row of writing tools and a bar of formats that can stand in its place. Neither keeps
 * state or touches the draft: presses go to handlers from the props, and the parent does the edits
 * and decides which of the two is shown.
 */
import { ScrollView } from 'react-native';
import { KeepsFocus } from '#/platform/focus';
import type { IconName } from '#/ui/icon';
import { createStyles } from '#/ui/theme';
import type { Format } from './formatting';
import { ToolButton } from './toolButton';

/**
 * The handlers take no arguments, so the parent has to know the draft and the cursor itself.
 */
interface ToolRowProps {
  onMention: () => void;
  onFormatting: () => void;
  onEmoji: () => void;
  /** Absent where there are no commands. */
  onCommands?: () => void;
  /** Absent where no clip can be recorded. */
  onClip?: () => void;
}

/** What helps writing, under the box while that has the focus. */
export function ToolRow({ onMention, onFormatting, onEmoji, onCommands, onClip }: ToolRowProps) {
  const styles = useStyles();
  // Without `onCommands` its button is left out altogether, not dimmed, and the next one moves up.
  return (
    <KeepsFocus style={styles.row}>
      <ToolButton small icon="at-sign" label="Mention someone" onPress={onMention} />
      <ToolButton small icon="a-large-small" label="Formatting" onPress={onFormatting} />
      <ToolButton small icon="smile" label="Emoji" onPress={onEmoji} />
      {onCommands && <ToolButton small icon="square-slash" label="Commands" onPress={onCommands} />}
      <ToolButton
        small
        icon="mic"
        label="Record a voice clip"
        disabled={!onClip}
        onPress={() => onClip?.()}
      />
    </KeepsFocus>
  );
}

/**
 * The order here is the order in the bar. `format` serves both as React's key and as the value
 * handed to `onFormat`, so it may appear only once. The label is needed because the button shows
 * no words.
 */
const FORMATS: { format: Format; icon: IconName; label: string }[] = [
  { format: 'bold', icon: 'bold', label: 'Bold' },
  { format: 'italic', icon: 'italic', label: 'Italic' },
  { format: 'strike', icon: 'strikethrough', label: 'Strikethrough' },
  { format: 'code', icon: 'code', label: 'Code' },
  { format: 'link', icon: 'link', label: 'Link' },
  { format: 'bullets', icon: 'list', label: 'Bulleted list' },
  { format: 'numbers', icon: 'list-ordered', label: 'Numbered list' },
  { format: 'quote', icon: 'text-quote', label: 'Quote' },
  { format: 'codeblock', icon: 'square-code', label: 'Code block' },
];

/**
 * `onFormat` says only which format was pressed; applying it to the selection is up to the parent.
 * The bar doesn't close itself after a format, so several can follow one another.
 */
interface FormatBarProps {
  onFormat: (format: Format) => void;
  onClose: () => void;
}

/** Takes the place of the tool row while the person formats. */
export function FormatBar({ onFormat, onClose }: FormatBarProps) {
  const styles = useStyles();
  // The close button stands outside the scrolling part, so it stays in view however far the
  // formats are moved. With "always", a press reaches its button while the keyboard is up instead
  // of being spent on closing it.
  return (
    <KeepsFocus style={styles.row}>
      <ScrollView horizontal showsHorizontalScrollIndicator={false} keyboardShouldPersistTaps="always">
        {FORMATS.map(({ format, icon, label }) => (
          <ToolButton key={format} small icon={icon} label={label} onPress={() => onFormat(format)} />
        ))}
      </ScrollView>
      <ToolButton small icon="x" label="Close formatting" onPress={onClose} />
    </KeepsFocus>
  );
}

/**
 * Both rows use this one style, so swapping them doesn't shift the buttons' margins.
 */
const useStyles = createStyles(() => ({
  row: { flexDirection: 'row', alignItems: 'center', gap: 4, paddingHorizontal: 8, paddingTop: 4 },
}));
