import { type Ref, use, useEffect, useEffectEvent, useImperativeHandle, useRef, useState } from 'react';
import { TextInput, type TextInputProps, View } from 'react-native';
import { focusAtEnd } from '#/platform/focus';
import { severalLines } from '#/platform/growing';
import { askForKeyboard, holdsWords } from '#/platform/keyboard';
import { useAfterTyping, useNoteTyped } from '../afterTyping';
import { goneOn } from '../goingOn';
import { Icon } from '../icon';
import { LockedContext } from '../locked';
import { RevealContext } from '../revealer';
import { createStyles, useTheme } from '../theme';
import { fonts, withAlpha } from '../tokens';

export interface InputProps extends TextInputProps {
  invalid?: boolean;
  /** For a code or a word that has to be typed exactly. */
  mono?: boolean;
  /** What the field makes of a text that is typed, such as capitals. A phone shows it once the field is left. */
  shape?: (typed: string) => string;
  ref?: Ref<TextInput>;
}

/**
 * Counts how often any field got the focus. A field that waits for it gives up if the person has entered
 * another.
 */
const entries = { count: 0 };

export function Input({
  invalid,
  mono,
  shape,
  style,
  ref,
  autoFocus,
  onFocus,
  onBlur,
  onChangeText,
  onSubmitEditing,
  ...rest
}: InputProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const revealer = use(RevealContext);
  const locked = use(LockedContext);
  const [focused, setFocused] = useState(false);
  const [typed, setTyped] = useState('');
  const untouched = holdsWords && focused && shape !== undefined && shape(typed) === rest.value;
  const field = useRef<TextInput>(null);
  const noteTyped = useNoteTyped();
  const submit = useAfterTyping(onSubmitEditing);
  useImperativeHandle(ref, () => field.current as TextInput, []);
  // A field that goes with its row or screen never tells that it has lost the focus.
  const leave = useEffectEvent(() => focused && revealer?.focus(null));
  useEffect(() => () => void leave(), []);

  // Only once the sheet or screen around the field has arrived: a phone shows no keyboard before that, nor
  // afterwards, because the field already has the focus.
  useEffect(() => {
    if (!autoFocus) return;
    const before = entries.count;
    const timers = [
      setTimeout(() => entries.count === before && focusAtEnd(field.current), 350),
      // On a slow phone, the sheet may still have been opening at the first try.
      setTimeout(() => askForKeyboard(field.current), 1000),
    ];
    return () => timers.forEach(clearTimeout);
  }, [autoFocus]);

  return (
    <TextInput
      ref={field}
      placeholderTextColor={c.textFaint}
      // On a phone this colour lies behind the selected letters, which have the colour of the cursor.
      selectionColor={withAlpha(c.textStrong, 0.2)}
      selectionHandleColor={c.textStrong}
      cursorColor={c.textStrong}
      aria-invalid={invalid}
      // Browsers know `submitBehavior` only by this older name.
      blurOnSubmit={rest.submitBehavior === 'submit' ? false : undefined}
      {...rest}
      editable={!locked && rest.editable}
      value={untouched ? typed : rest.value}
      onChange={(event) => {
        goneOn();
        noteTyped();
        rest.onChange?.(event);
      }}
      onChangeText={(next) => {
        if (shape) setTyped(next);
        onChangeText?.(shape ? shape(next) : next);
      }}
      onSubmitEditing={submit}
      onFocus={(event) => {
        entries.count += 1;
        setFocused(true);
        revealer?.focus(field.current);
        onFocus?.(event);
      }}
      onBlur={(event) => {
        setFocused(false);
        setTyped('');
        revealer?.focus(null);
        onBlur?.(event);
      }}
      style={[
        styles.input,
        rest.multiline && styles.multiline,
        focused && styles.focused,
        invalid && styles.invalid,
        mono && styles.mono,
        style,
      ]}
    />
  );
}

export function SearchInput({ style, ...rest }: InputProps) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <View>
      <Input
        returnKeyType="search"
        clearButtonMode="while-editing"
        {...rest}
        style={[styles.search, style]}
      />
      <View style={styles.searchIcon}>
        <Icon name="search" size={17} color={c.textFaint} />
      </View>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  input: {
    minHeight: 48,
    // A browser would keep it too wide for a narrow row.
    minWidth: 0,
    paddingHorizontal: 14,
    paddingVertical: 12,
    borderWidth: 1,
    borderRadius: 14,
    borderColor: c.lineStrong,
    backgroundColor: c.surfaceRaised,
    fontFamily: fonts.sans,
    fontSize: 16,
    color: c.textStrong,
    textAlignVertical: 'center',
    // The border shows the focus. A browser draws its own ring too, at any width unless it is a plain line.
    outlineWidth: 0,
    outlineStyle: 'solid',
  },
  multiline: { ...severalLines, textAlignVertical: 'top' },
  focused: { borderWidth: 1.5, borderColor: c.textStrong },
  invalid: { borderWidth: 1.5, borderColor: c.danger },
  mono: { fontFamily: fonts.mono, fontSize: 20, letterSpacing: 2.8, textAlign: 'center' },
  search: { paddingLeft: 40 },
  searchIcon: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    left: 14,
    justifyContent: 'center',
    pointerEvents: 'none',
  },
}));
