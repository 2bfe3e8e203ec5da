import { useIsFocused } from 'expo-router';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { type StyleProp, TextInput, type TextStyle } from 'react-native';
import { useOnChange } from '#/core/onChange';
import { growing } from '#/platform/growing';
import { createStyles, useTheme } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { radius, withAlpha } from '#/ui/tokens';

interface InlineTextProps {
  /** What a screen reader calls it. */
  label: string;
  value: string;
  onSave: (text: string) => Promise<unknown>;
  /** Left empty, the old text comes back. */
  required?: boolean;
  /** The return key ends editing. */
  oneLine?: boolean;
  /** Spaces and lines around it belong to the text. */
  untrimmed?: boolean;
  placeholder?: string;
  maxLength?: number;
  style?: StyleProp<TextStyle>;
}

/**
 * A text that is edited where it stands, and saved when the member leaves it or its screen. It follows the record
 * while nobody types. A refused text stays, to be sent again the next time.
 */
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

type Editing = Pick<InlineTextProps, 'value' | 'onSave' | 'required' | 'untrimmed'>;

function useEditing({ value, onSave, required, untrimmed }: Editing) {
  /** What was typed and isn't saved yet. */
  const [typed, setTyped] = useState<string | null>(null);
  const latest = useRef<string | null>(null);
  const sending = useRef<string | null>(null);
  const type = (text: string | null) => {
    latest.current = text;
    setTyped(text);
  };
  const toast = useToast();
  const tidy = (text: string) => (untrimmed ? text : text.trim());

  const settle = async () => {
    if (latest.current === null) return;
    const text = tidy(latest.current);
    if (text === sending.current) return;
    const unchanged = text === value && sending.current === null;
    if (unchanged || (required && !text.trim())) {
      type(null);
      return;
    }
    sending.current = text;
    const saved = () => {
      if (latest.current !== null && tidy(latest.current) === text) type(null);
    };
    await onSave(text).then(saved, toast.fail);
    if (sending.current === text) sending.current = null;
  };

  // Neither another screen over this one nor going back ends editing on a phone.
  useOnChange(useIsFocused(), (focused) => !focused && settle());
  const leave = useEffectEvent(settle);
  useEffect(
    () => () => {
      leave();
    },
    [],
  );

  return { text: typed ?? value, type, settle };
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
