import { useState } from 'react';
import { Text, View } from 'react-native';
import { MAX_ANSWER } from '#/core/records/polls';
import { Button } from '#/ui/controls/button';
import { Input } from '#/ui/controls/input';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';

export interface AddAnswerProps {
  /** What is typed, or null while nothing is. */
  typed?: string | null;
  onType?: (change: (typed: string | null) => string | null) => void;
  /** Resolves to whether the server added the answer. */
  onAdd?: (text: string) => Promise<boolean>;
  busy: boolean;
}

/** Lets people answer a poll with words of their own. */
export function AddAnswer({ typed = null, onType, onAdd, busy }: AddAnswerProps) {
  const { c } = useTheme();
  const styles = useStyles();
  // The keyboard opens only after a press, not when the list brings back a row with a half-typed answer.
  const [pressed, setPressed] = useState(false);
  if (typed === null) {
    return (
      <Pressable
        role="button"
        disabled={!onType}
        onPress={() => {
          setPressed(true);
          onType?.(() => '');
        }}
        style={styles.closed}
      >
        <Icon name="plus" size={16} color={c.textMuted} />
        <Text style={styles.label}>Add an answer</Text>
      </Pressable>
    );
  }

  const text = typed.trim();
  const add = async () => {
    if (!text || !(await onAdd?.(text))) return;
    // What was typed meanwhile is the next answer.
    onType?.((now) => (now?.trim() === text ? null : now));
  };
  return (
    <View style={styles.open}>
      <Input
        autoFocus={pressed}
        aria-label="Add an answer"
        placeholder="Add an answer"
        maxLength={MAX_ANSWER}
        returnKeyType="done"
        submitBehavior="submit"
        value={typed}
        onChangeText={(next) => onType?.(() => next)}
        onSubmitEditing={add}
        onBlur={() => onType?.((now) => (now?.trim() ? now : null))}
        style={styles.field}
      />
      <Button variant="secondary" size="sm" busy={busy} disabled={!text} onPress={add}>
        Add
      </Button>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  closed: { minHeight: 38, flexDirection: 'row', alignItems: 'center', gap: 9, paddingHorizontal: 12 },
  label: { ...type.body, color: c.textMuted },
  open: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  field: {
    flex: 1,
    minHeight: 40,
    paddingVertical: 8,
    paddingHorizontal: 12,
    borderRadius: 10,
  },
}));
