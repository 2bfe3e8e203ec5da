/*
 * Shows the writing tools and swaps them for a bar of formats on request. The only state is
 * whether that bar is open; the draft belongs to `writing`, which both rows read and edit.
 * Inserting a sign goes through `insert`, while changes that must set text and selection together
 * go through `apply`.
 */
import { useState } from 'react';
import { KeepsFocus } from '#/platform/focus';
import { ScrollView } from '#/platform/scrollView';
import type { IconName } from '#/ui/icon';
import { createStyles } from '#/ui/theme';
import { applyFormat, type Format } from './formatting';
import { ToolButton } from './toolButton';
import type { Writing } from './useWriting';

interface ToolsProps {
  writing: Writing;
  shown: boolean;
  commands: boolean;
  /** Absent while no emoji can be picked. */
  onEmoji?: () => void;
  /** Absent where no clip can be recorded. */
  onClip?: () => void;
}

/** What helps writing, under the box while that has the focus. */
export function Tools({ writing, shown, commands, onEmoji, onClip }: ToolsProps) {
  const styles = useStyles();
  // Has to stay above the early returns, since React needs the same hooks in every render. The
  // state outlasts a spell with `shown` false while the component stays mounted, so an open format
  // bar comes back open.
  const [formatting, setFormatting] = useState(false);
  if (!shown) return null;
  if (formatting) return <FormatBar writing={writing} onClose={() => setFormatting(false)} />;

  const { text, selection, insert, apply } = writing;
  // An "@" right behind a letter isn't read as a mention, so a space goes first where needed: "hi"
  // with the cursor at its end becomes "hi @", and "hi " becomes "hi @" too. The empty draft is
  // tested separately because the pattern needs a whitespace character to match.
  const mention = () => {
    const apart = text === '' || /\s$/.test(text.slice(0, selection.start));
    insert(apart ? '@' : ' @');
  };
  // A command is recognised only at the start of the draft, so the slash goes there and not to the
  // cursor. Both ends of the selection move by one to stay on the same letters: "milk" with the
  // cursor at 4 becomes "/milk" with it at 5. A draft that already starts with a slash is left
  // alone, since "//" would be read as escaped text.
  const startCommand = () => {
    if (text.startsWith('/')) return;
    apply({ text: `/${text}`, selection: { start: selection.start + 1, end: selection.end + 1 } });
  };
  return (
    <KeepsFocus style={styles.row}>
      <ToolButton small icon="at-sign" label="Mention someone" onPress={mention} />
      <ToolButton small icon="a-large-small" label="Formatting" onPress={() => setFormatting(true)} />
      <ToolButton small icon="smile" label="Emoji" onPress={onEmoji} />
      {commands && <ToolButton small icon="square-slash" label="Commands" onPress={startCommand} />}
      <ToolButton small icon="mic" label="Record a voice clip" onPress={onClip} />
    </KeepsFocus>
  );
}

/**
 * Adding an entry is enough to get a button, provided that `applyFormat` handles its format.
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
 * Works on the text and selection of the latest render, so a second format builds on the result of
 * the first. The bar stays open until its close button is pressed.
 */
function FormatBar({ writing, onClose }: { writing: Writing; onClose: () => void }) {
  const styles = useStyles();
  const { text, selection, apply, focus } = writing;
  // The edit comes first, then the focus returns to the box so that the person can type on.
  const write = (format: Format) => {
    apply(applyFormat(text, selection, format));
    focus();
  };
  return (
    <KeepsFocus style={styles.row}>
      <ScrollView horizontal showsHorizontalScrollIndicator={false} keyboardShouldPersistTaps="always">
        {FORMATS.map(({ format, icon, label }) => (
          <ToolButton key={format} small icon={icon} label={label} onPress={() => write(format)} />
        ))}
      </ScrollView>
      <ToolButton small icon="x" label="Close formatting" onPress={onClose} />
    </KeepsFocus>
  );
}

/**
 * Shared by the tools and the format bar, so both keep the same spacing when one replaces the
 * other.
 */
const useStyles = createStyles(() => ({
  row: { flexDirection: 'row', alignItems: 'center', gap: 4, paddingHorizontal: 10, paddingTop: 4 },
}));
