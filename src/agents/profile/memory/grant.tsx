/*
 * Draws one permission as a row: its words, then a line with its end and its writer. Both lines
 * are built once and placed either in a plain view, for somebody who may only read, or in a
 * pressable that opens the editor, with a Remove button beside it. `changing` alone decides
 * between the two.
 */
import { Text, View } from 'react-native';
import type { OwnerGrant } from '#/core/records/agents';
import { firstName, formatDay } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Pressable } from '#/ui/pressable';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';

interface GrantProps {
  grant: OwnerGrant;
  /** False when the viewer may only read the permission. */
  changing: false | { edit: () => void; remove: () => Promise<void> };
}

export function Grant({ grant: { text, expiresAt, expired, createdBy }, changing }: GrantProps) {
  const styles = useStyles();
  const today = useToday();
  const { busy, run } = useBusy();
  // A falsy writer, as for a grant without createdBy, leaves the line below with the end alone.
  const writer = useWorkspaceValue(({ member }) => createdBy && firstName(member(createdBy)?.displayName));
  // The word follows the record's own `expired` flag; today only goes into the wording of the day.
  const end = expiresAt ? `${expired ? 'Ended' : 'Until'} ${formatDay(expiresAt, today)}` : 'No end date';
  const words = (
    <>
      <Text style={[styles.text, expired && styles.expired]}>{text}</Text>
      <Text style={styles.about}>{writer ? `${end} · ${writer}` : end}</Text>
    </>
  );
  if (!changing) {
    return (
      <View style={styles.grant}>
        <View style={styles.words}>{words}</View>
      </View>
    );
  }
  // Remove stands beside the pressable and not inside it, so the two taps stay apart. The removal
  // goes through `run`, and `busy` disables the button.
  return (
    <View style={styles.grant}>
      <Pressable
        role="button"
        onPress={changing.edit}
        style={({ pressed }) => [styles.words, pressed && styles.pressed]}
      >
        {words}
      </Pressable>
      <Button
        size="sm"
        variant="ghost"
        disabled={busy}
        accessibilityLabel={`Remove: ${text}`}
        onPress={() => run(changing.remove)}
        style={styles.remove}
      >
        Remove
      </Button>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  grant: { flexDirection: 'row' },
  words: { flex: 1, gap: 3, paddingVertical: 12, paddingHorizontal: 14 },
  remove: { alignSelf: 'center' },
  pressed: { backgroundColor: c.surfaceHover },
  text: { ...type.body, color: c.textStrong },
  expired: { color: c.textFaint },
  about: { ...type.small, color: c.textMuted },
}));
