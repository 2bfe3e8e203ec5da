/*
 * Shows the own status as a row, and the sheet that changes it once the row is pressed. A smiley
 * stands in for a missing emoji and a faint prompt for missing words. The sheet is mounted only
 * while `open` is true, so each opening takes the status as it is at that moment.
 */
import { useState } from 'react';
import { Text } from 'react-native';
import { useToday } from '#/core/today';
import { Action, ActionList } from '#/ui/controls/lists';
import { describe } from '#/ui/dateSheet/moments';
import { Emoji } from '#/ui/emoji/emoji';
import { createStyles } from '#/ui/theme';
import { fonts } from '#/ui/tokens';
import { endOf, useOwnStatus } from '../status/ownStatus';
import { StatusSheet } from '../status/statusSheet';

/** The person's status, which a tap changes. */
export function StatusBox({ startsOpen }: { startsOpen: boolean }) {
  const today = useToday();
  const styles = useStyles();
  const status = useOwnStatus();
  const end = endOf(status);
  // `startsOpen` counts for the first render only: a later change neither opens nor closes the
  // sheet.
  const [open, setOpen] = useState(startsOpen);
  return (
    <>
      <ActionList>
        <Action
          chevron
          lead={<Emoji code={status?.emoji || '🙂'} size={22} style={styles.emoji} />}
          label={status?.text || <Text style={styles.none}>Set a status</Text>}
          sub={end && `Until ${describe(end, today)}`}
          onPress={() => setOpen(true)}
        />
      </ActionList>
      {open && <StatusSheet initial={status} onClose={() => setOpen(false)} />}
    </>
  );
}

const useStyles = createStyles((c) => ({
  emoji: { fontFamily: fonts.sans, fontSize: 20, color: c.textBody },
  none: { fontFamily: fonts.sans, fontSize: 16, lineHeight: 19.5, color: c.textFaint },
}));
