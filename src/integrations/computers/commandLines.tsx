/*
 * Shows commands in a box that is one large button, and puts them on the clipboard when it is
 * tapped. The lines are drawn one by one but copied as a single text, in the same order. Each line
 * can also be selected by itself, for someone who wants just a part.
 */
import { Text, View } from 'react-native';
import { copyText } from '#/platform/clipboard';
import { useBusy } from '#/ui/busy';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { type } from '#/ui/tokens';

/** Commands to run on a computer. A tap copies them all. */
export function CommandLines({ lines }: { lines: readonly string[] }) {
  const { c } = useTheme();
  const styles = useStyles();
  const toast = useToast();
  const { run } = useBusy();
  const copy = async () => {
    // The toast comes after the await, so a copy that fails doesn't claim "Copied". The line
    // breaks keep two commands from running together when pasted.
    await copyText(lines.join('\n'));
    toast.show('Copied');
  };
  return (
    <Pressable
      role="button"
      accessibilityHint="Copies the commands"
      onPress={() => run(copy)}
      style={({ pressed }) => [styles.box, pressed && styles.pressed]}
    >
      {lines.map((line, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: lines never change, and a token must be no key
        <Text key={index} selectable style={styles.line}>
          {line}
        </Text>
      ))}
      <View style={styles.hint}>
        <Icon name="copy" size={13} color={c.hallwayTextFaint} />
        <Text style={styles.hintText}>Tap to copy</Text>
      </View>
    </Pressable>
  );
}

const useStyles = createStyles((c) => ({
  box: {
    gap: 8,
    padding: 14,
    borderWidth: 1,
    borderRadius: 14,
    borderColor: c.codeBlockLine,
    backgroundColor: c.codeBlockBg,
  },
  pressed: { opacity: 0.8 },
  line: { ...type.code, color: c.codeBlockText },
  hint: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  hintText: { ...type.small, color: c.hallwayTextFaint },
}));
