/*
 * Shows the task's labels, takes one off at a tap and adds what is typed. Both changes save the
 * whole list of labels, made from the one in the task context, and the new list comes back through
 * that context. Only the typed text, the error and the busy state are kept here.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Input } from '#/ui/controls/input';
import { ErrorLine } from '#/ui/controls/text';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { Sheet } from '#/ui/sheet';
import { createStyles, useTheme } from '#/ui/theme';
import { radius, type } from '#/ui/tokens';
import { useTask } from '../taskContext';

export function LabelsSheet({ onClose }: { onClose: () => void }) {
  const { labels } = useTask().todo;
  return (
    <Sheet title="Labels" sub={labels.length > 0 ? 'Tap one to take it off' : undefined} onClose={onClose}>
      <Labels />
    </Sheet>
  );
}

function Labels() {
  const styles = useStyles();
  const { todo, ops } = useTask();
  const { labels } = todo;
  const [text, setText] = useState('');
  const [problem, setProblem] = useState<string>();
  const { busy, run } = useBusy(setProblem);
  const label = text.trim();
  // Letters' case doesn't count: with 'Harbour' on the task, ' harbour ' is known. Labels
  // therefore stay distinct, which their use as React keys needs.
  const known = labels.some((other) => other.toLowerCase() === label.toLowerCase());

  const add = () => {
    // The keyboard's done key also comes here, and unlike the button it isn't disabled while the
    // field is blank.
    if (!label) return;
    // The task already has what was asked for, so the field is emptied as if it had been added,
    // and nothing is sent.
    if (known) {
      setText('');
      return;
    }
    run(async () => {
      // The patch replaces the list, so the labels that are there have to go along. If saving
      // throws, the next step isn't reached and the text stays in the field for another try.
      await ops.save({ labels: [...labels, label] });
      // If something else was typed meanwhile, that is the next label and stays.
      setText((now) => (now.trim() === label ? '' : now));
    });
  };

  return (
    <View style={{ gap: 12 }}>
      {labels.length > 0 && (
        <View style={styles.labels}>
          {labels.map((one) => (
            <Label
              key={one}
              // It shows at once, so the next can be taken off before the server has answered.
              onPress={() => ops.act(() => ops.save({ labels: labels.filter((other) => other !== one) }))}
            >
              {one}
            </Label>
          ))}
        </View>
      )}
      <View>
        <Input
          aria-label="Add a label"
          placeholder="Add a label"
          maxLength={32}
          returnKeyType="done"
          submitBehavior="submit"
          value={text}
          onChangeText={setText}
          onSubmitEditing={add}
        />
        {problem && <ErrorLine>{problem}</ErrorLine>}
      </View>
      <Button full disabled={!label} busy={busy} onPress={add}>
        Add
      </Button>
    </View>
  );
}

/**
 * The whole pill is the button, not just its cross, so the spoken name says what a press does
 * rather than only the label. A long label is cut to one line and shrinks to leave room for the
 * cross.
 */
function Label({ children, onPress }: { children: string; onPress: () => void }) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <Pressable
      role="button"
      aria-label={`Take off ${children}`}
      hitSlop={4}
      onPress={onPress}
      style={({ pressed }) => [styles.label, pressed && styles.pressed]}
    >
      <Text numberOfLines={1} style={styles.labelText}>
        {children}
      </Text>
      <Icon name="x" size={13} color={c.textMuted} />
    </Pressable>
  );
}

const useStyles = createStyles((c) => ({
  labels: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  label: {
    height: 34,
    maxWidth: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 12,
    borderWidth: 1,
    borderRadius: radius.pill,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
  },
  pressed: { backgroundColor: c.surfaceHover },
  labelText: { ...type.small, flexShrink: 1, color: c.textBody },
}));
