/*
 * A text field that grows with its content, with a round send button beside it. The text is held
 * by the caller, and every change goes out through onChange. While busy, the field is locked and
 * the button shows a spinner.
 */
import type { Ref } from 'react';
import { type TextInput, View } from 'react-native';
import { KeepsFocus } from '#/platform/focus';
import { growing } from '#/platform/growing';
import { Input } from '#/ui/controls/input';
import { Spinner } from '#/ui/controls/marks';
import { Pressable } from '#/ui/pressable';
import { SendGlyph } from '#/ui/sendGlyph';
import { createStyles, useTheme } from '#/ui/theme';

interface QuestionFieldProps {
  value: string;
  onChange: (text: string) => void;
  /**
   * Also the field's accessible name, by which screen readers and tests find it.
   */
  placeholder: string;
  busy: boolean;
  /** Absent while there is nothing to send, or nobody to send it to. */
  onSend?: () => void;
  /**
   * Lets the caller focus the field after putting a text into it.
   */
  ref: Ref<TextInput>;
}

/**
 * The button is off both while busy and without onSend, but is dimmed only in the second case, so
 * the spinner stays at full strength. Text of nothing but spaces doesn't count as filled.
 */
export function QuestionField({ value, onChange, placeholder, busy, onSend, ref }: QuestionFieldProps) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <View style={styles.row}>
      <Input
        ref={ref}
        multiline
        autoFocus
        value={value}
        onChangeText={onChange}
        // What is typed after sending would be lost when the sheet closes.
        editable={!busy}
        placeholder={placeholder}
        aria-label={placeholder}
        style={[styles.field, growing, value.trim() !== '' && styles.filled]}
      />
      <KeepsFocus>
        <Pressable
          role="button"
          aria-label="Send privately"
          aria-busy={busy}
          disabled={busy || !onSend}
          onPress={onSend}
          style={({ pressed }) => [styles.send, !busy && !onSend && styles.dimmed, pressed && styles.pressed]}
        >
          {busy ? <Spinner size={16} color={c.agentOn} /> : <SendGlyph size={20} color={c.agentOn} />}
        </Pressable>
      </KeepsFocus>
    </View>
  );
}

/**
 * The row aligns at the bottom, so the button stays by the last line as the field grows from 48 to
 * 120. Both start out 48 high.
 */
const useStyles = createStyles((c) => ({
  row: { flexDirection: 'row', alignItems: 'flex-end', gap: 10 },
  field: { flex: 1, minHeight: 48, maxHeight: 120, borderRadius: 22, lineHeight: 21 },
  filled: { borderColor: c.agent },
  send: {
    width: 48,
    height: 48,
    borderRadius: 24,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: c.agent,
  },
  dimmed: { opacity: 0.35 },
  pressed: { transform: [{ scale: 0.94 }] },
}));
