import { useState } from 'react';
import { type StyleProp, Text, type TextStyle, View } from 'react-native';
import { growing } from '#/platform/growing';
import { Button } from '#/ui/controls/button';
import { Input } from '#/ui/controls/input';
import { ErrorLine } from '#/ui/controls/text';
import { type Editing, useEditing } from '#/ui/editing';
import { createStyles } from '#/ui/theme';
import { type as fonts, radius } from '#/ui/tokens';
import { ButtonRow } from './sections/buttonRow';

interface InlineTextProps extends Omit<Editing, 'long'> {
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
  const styles = useStyles();
  const { text, type, settle, theirs, keepTheirs, replaceTheirs } = useEditing({
    ...editing,
    long: !oneLine,
  });
  const [focused, setFocused] = useState(false);
  return (
    <>
      <Input
        aria-label={label}
        // A long text wraps in any case.
        multiline
        scrollEnabled={false}
        blurOnSubmit={oneLine}
        returnKeyType={oneLine ? 'done' : undefined}
        // Without this function, the return key writes a new line in a browser.
        onSubmitEditing={oneLine ? settle : undefined}
        placeholder={placeholder}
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
      {theirs !== null && <Theirs text={theirs} onKeep={keepTheirs} onReplace={replaceTheirs} />}
    </>
  );
}

interface TheirsProps {
  text: string;
  onKeep: () => void;
  onReplace: () => void;
}

/** Says under a field that somebody else was faster, and what they wrote. */
function Theirs({ text, onKeep, onReplace }: TheirsProps) {
  const styles = useStyles();
  return (
    <View style={styles.theirs}>
      <ErrorLine style={{ marginTop: 0 }}>
        {`Somebody else has ${text ? 'changed' : 'emptied'} this meanwhile, and yours isn't saved yet.${text && ' Theirs:'}`}
      </ErrorLine>
      {text !== '' && (
        <Text selectable style={styles.theirText}>
          {text}
        </Text>
      )}
      <ButtonRow>
        <Button size="sm" variant="secondary" onPress={onReplace}>
          Save mine
        </Button>
        <Button size="sm" variant="ghost" onPress={onKeep}>
          Keep theirs
        </Button>
      </ButtonRow>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  // The field looks like plain text until somebody writes in it.
  field: {
    minHeight: 0,
    marginHorizontal: -10,
    paddingHorizontal: 10,
    paddingVertical: 6,
    borderWidth: 0,
    borderRadius: radius.lg,
    backgroundColor: 'transparent',
  },
  focused: { backgroundColor: c.surfaceSunken },
  theirs: { gap: 8, marginTop: 6, marginBottom: 10 },
  theirText: { ...fonts.body, color: c.textMuted },
}));
