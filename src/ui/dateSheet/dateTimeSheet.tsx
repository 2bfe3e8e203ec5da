/*
 * Lets a person pick a moment in a sheet, by one tap on a preset or by a day and time and then the
 * button. Day and time are kept apart, joined by momentOf on each render and held against the
 * present, so a choice can run out while the sheet is open. Both ways end in `pick`, which keeps
 * the controls busy until onPick settles and closes the sheet only if it succeeded.
 */
import { type ReactNode, useState } from 'react';
import { Text } from 'react-native';
import { useNow } from '#/core/today';
import { useBusy } from '../busy';
import { Button } from '../controls/button';
import { ActionList } from '../controls/lists';
import { Label } from '../controls/text';
import { Pressable } from '../pressable';
import { Sheet, useSheet } from '../sheet';
import { createStyles } from '../theme';
import { type } from '../tokens';
import { Calendar } from './calendar';
import { describe, momentOf, sameDay, type TimeOfDay } from './moments';
import { TimeList } from './timeList';

export interface MomentPreset {
  label: string;
  at: Date;
}

/** Called with the present time, as a sheet may stay open over a night. */
export type MomentPresets = (now: Date) => readonly MomentPreset[];

const NO_PRESETS: MomentPresets = () => [];

interface MomentPickerProps {
  /**
   * Labels have to differ, as they are the keys. The order has to stay the same from call to call:
   * a tap asks for the presets again and takes the one at the same index.
   */
  presets?: MomentPresets;
  initial?: Date | null;
  /** The confirm button's words, such as "Remind me". */
  action: string;
  /** The sheet waits for it. When it fails the sheet stays, and the caller tells why. */
  onPick: (at: Date) => Promise<unknown>;
  withTime?: boolean;
  /** Whether moments that are over can be picked. */
  past?: boolean;
  /** Stands at the top of the sheet. */
  children?: ReactNode;
}

interface DateTimeSheetProps extends MomentPickerProps {
  title: string;
  sub?: string;
  onClose: () => void;
}

export function DateTimeSheet({ title, sub, onClose, ...picker }: DateTimeSheetProps) {
  return (
    <Sheet full title={title} sub={sub} onClose={onClose}>
      <MomentPicker {...picker} />
    </Sheet>
  );
}

/**
 * A component of its own because it takes `close` from useSheet and so has to be rendered inside
 * the Sheet.
 */
function MomentPicker({
  presets = NO_PRESETS,
  initial = null,
  action,
  onPick,
  withTime = true,
  past = false,
  children,
}: MomentPickerProps) {
  const styles = useStyles();
  const { close } = useSheet();
  const now = useNow();
  // `initial` only fills the first state of day and time; a later change of the prop has no
  // effect.
  const [day, setDay] = useState(initial);
  const [time, setTime] = useState<TimeOfDay | null>(
    initial && { hours: initial.getHours(), minutes: initial.getMinutes() },
  );
  const { busy, run } = useBusy();
  const chosen = momentOf(day, time, withTime);
  // Null disables the button and takes the moment out of its words. At 14:07, today without a time
  // means nine o'clock and gives null; today at 14:15 counts until the clock reaches 14:15. With
  // `past` each chosen moment counts.
  const moment = chosen && (past || chosen > now) ? chosen : null;

  const shown = presets(now);

  // Does nothing without a moment, as when the fresh presets have none at the tapped index. The
  // empty handler turns a failed onPick into a normal end, so `run` finishes and the sheet stays
  // for another try. It doesn't cover an error from close() itself.
  const pick = (at: Date | undefined) =>
    at &&
    run(() =>
      onPick(at).then(
        () => close(),
        () => {},
      ),
    );

  // TimeList gets `now` as its limit only when the chosen day is today: Calendar already refuses
  // earlier days, and on later ones no time is over. With `past` both limits are null.
  return (
    <>
      {children}
      {shown.length > 0 && (
        <ActionList>
          {shown.map(({ label, at }, index) => (
            <Pressable
              key={label}
              role="button"
              disabled={busy}
              // "In 20 minutes" counts from the tap.
              onPress={() => pick(presets(new Date())[index]?.at)}
              style={({ pressed }) => [styles.preset, pressed && styles.pressed]}
            >
              <Text style={styles.presetLabel}>{label}</Text>
              <Text style={styles.presetMoment}>{describe(at, now, withTime)}</Text>
            </Pressable>
          ))}
        </ActionList>
      )}
      <Label>Pick a day</Label>
      <Calendar value={day} onChange={setDay} min={past ? null : now} />
      {withTime && (
        <>
          <Label>Time</Label>
          <TimeList value={time} onChange={setTime} after={!past && day && sameDay(day, now) ? now : null} />
        </>
      )}
      <Button
        full
        size="lg"
        disabled={!moment}
        busy={busy}
        onPress={() => moment && pick(moment)}
        style={styles.confirm}
      >
        {moment ? `${action} · ${describe(moment, now, withTime)}` : action}
      </Button>
    </>
  );
}

const useStyles = createStyles((c) => ({
  preset: {
    minHeight: 48,
    flexDirection: 'row',
    // With large letters the time doesn't fit beside the words.
    flexWrap: 'wrap',
    alignContent: 'center',
    alignItems: 'center',
    justifyContent: 'space-between',
    columnGap: 12,
    paddingVertical: 4,
    paddingHorizontal: 16,
  },
  pressed: { backgroundColor: c.surfaceHover },
  presetLabel: { ...type.body, flexShrink: 1, fontWeight: '600', color: c.textStrong },
  presetMoment: { ...type.small, flexShrink: 1, color: c.textMuted },
  confirm: { marginTop: 20 },
}));
