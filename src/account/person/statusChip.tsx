/*
 * Shows a person's status as a chip with its emoji, its text and the time it ends, or nothing when
 * there is none.
 */
import { Text, View } from 'react-native';
import type { Member } from '#/core/records/workspace';
import { useToday } from '#/core/today';
import { describe } from '#/ui/dateSheet/moments';
import { Emoji } from '#/ui/emoji/emoji';
import { createStyles } from '#/ui/theme';
import { fonts } from '#/ui/tokens';
import { endOf, statusOf } from '../status/ownStatus';

/** A person's status, read to its end. */
export function StatusChip({ person }: { person: Member }) {
  const today = useToday();
  const styles = useStyles();
  const status = statusOf(person);
  if (!status) return null;
  const end = endOf(status);
  // Each part may be missing. The words are drawn if there is a text or an end, so an emoji with
  // an end but no text still says until when; an emoji alone gets no empty `Text` beside it.
  return (
    <View style={styles.chip}>
      {status.emoji ? <Emoji code={status.emoji} size={17} style={styles.emoji} /> : null}
      {(status.text || end) && (
        <Text style={styles.text}>
          {status.text}
          {end && <Text style={styles.end}>{` · until ${describe(end, today)}`}</Text>}
        </Text>
      )}
    </View>
  );
}

/**
 * `flexShrink` lets a long text wrap beside the emoji instead of pushing out of the chip, whose
 * width is capped.
 */
const useStyles = createStyles((c) => ({
  chip: {
    maxWidth: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 7,
    marginTop: 6,
    paddingVertical: 7,
    paddingHorizontal: 14,
    borderRadius: 18,
    backgroundColor: c.surfaceSunken,
  },
  emoji: { fontFamily: fonts.sans, fontSize: 15, color: c.textBody },
  text: { fontFamily: fonts.sans, fontSize: 14, lineHeight: 19, flexShrink: 1, color: c.textBody },
  end: { color: c.textFaint },
}));
