import { useState } from 'react';
import { type StyleProp, TextInput, type TextStyle } from 'react-native';
import { growing } from '#/platform/growing';
import { type Editing, useEditing } from '#/ui/editing';
import { goneOn } from '#/ui/goingOn';
import { createStyles, useTheme } from '#/ui/theme';
import { radius, withAlpha } from '#/ui/tokens';

interface InlineTextProps extends Editing {
  /** What a screen reader calls it. */
  label: string;
  /** The return key ends editing. */
  oneLine?: boolean;
  placeholder?: string;
  maxLength?: number;
  style?: StyleProp<TextStyle>;
}

/** A text that is edited where it stands, and saved when the member leaves it. */
export function InlineText({ label, oneLine, placeholder, maxLength, style, ...editing }: InlineTextProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const { text, type, settle } = useEditing(editing);
  const [focused, setFocused] = useState(false);
  return (
    <TextInput
      aria-label={label}
      // A long text wraps in any case.
      multiline
      scrollEnabled={false}
      blurOnSubmit={oneLine}
      returnKeyType={oneLine ? 'done' : undefined}
      // A browser writes a new line unless somebody listens.
      onSubmitEditing={oneLine ? settle : undefined}
      placeholder={placeholder}
      placeholderTextColor={c.textFaint}
      selectionColor={withAlpha(c.textStrong, 0.2)}
      selectionHandleColor={c.textStrong}
      cursorColor={c.textStrong}
      maxLength={maxLength}
      value={text}
      onChange={goneOn}
      onChangeText={(next) => type(oneLine ? next.replace(/\s*\n\s*/g, ' ') : next)}
      onFocus={() => setFocused(true)}
      onBlur={() => {
        setFocused(false);
        settle();
      }}
      style={[styles.field, growing, focused && styles.focused, style]}
    />
  );
}

const useStyles = createStyles((c) => ({
  field: {
    marginHorizontal: -10,
    paddingHorizontal: 10,
    paddingVertical: 6,
    borderRadius: radius.lg,
    color: c.textStrong,
    textAlignVertical: 'top',
    outlineWidth: 0,
    outlineStyle: 'solid',
  },
  focused: { backgroundColor: c.surfaceSunken },
}));
