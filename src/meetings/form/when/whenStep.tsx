/*
 * The first step of the form: name, day, time, length, repeats and time zone, with a foot that
 * sums up the choice and leads on. Every field writes straight into the shared plan and is drawn
 * from it again. Days and times are compared as the clocks of the chosen zone show them, which
 * needn't be those of the device.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { Button } from '#/ui/controls/button';
import { Input } from '#/ui/controls/input';
import { Label } from '#/ui/controls/text';
import { Calendar } from '#/ui/dateSheet/calendar';
import { Pills } from '#/ui/pills';
import { createStyles } from '#/ui/theme';
import { fonts } from '#/ui/tokens';
import { asLocal, asUtc, later, nextSlot, type WallTime } from '../../times/wallTime';
import { clock, durationLabel, formatWall, unbroken } from '../../times/words';
import { Foot, PASSED } from '../foot';
import type { MeetingForm } from '../useMeetingForm';
import { Repeats } from './repeats';
import { Times } from './times';
import { ZoneLine } from './zoneLine';
import { ZoneSheet } from './zoneSheet';

/**
 * A meeting of another length, say 20 minutes, matches no pill and keeps its length until one is
 * pressed.
 */
const LENGTHS = [15, 30, 45, 60, 90].map((minutes) => ({ id: minutes, label: durationLabel(minutes) }));

/** What the huddle is about, and when. */
export function WhenStep({ form }: { form: MeetingForm }) {
  const styles = useStyles();
  const { plan, choose, now } = form;
  const { start, zone } = plan.when;
  // What counts as today depends on the zone: late in the evening in Rome it is already tomorrow
  // in Tokyo.
  const there = asLocal(now, zone);
  const [pickingZone, setPickingZone] = useState(false);

  // Day and time are stored together with the zone. From the first choice on, `when` is no longer
  // null and the start stops following the clock.
  const startAt = (next: WallTime) => choose({ when: { start: next, zone } });
  // The calendar's months count from 0 and those of a wall time from 1. With 10:00 chosen, tapping
  // today at 15:10 would give a time that is over, so the next slot is taken.
  const pickDay = (day: Date) => {
    const picked = { ...start, year: day.getFullYear(), month: day.getMonth() + 1, day: day.getDate() };
    // When the chosen time is already over today, the next one that is left takes its place.
    startAt(isSameDay(picked, there) && asUtc(picked) <= asUtc(there) ? nextSlot(there) : picked);
  };

  // Another zone keeps the reading and so moves the moment: ten o'clock stays ten o'clock there.
  return (
    <>
      <Input
        aria-label="Name"
        placeholder="What's it about?"
        maxLength={120}
        value={plan.title}
        onChangeText={(title) => choose({ title })}
        style={styles.name}
      />
      <View style={styles.calendar}>
        <Calendar value={dateOf(start)} min={dateOf(there)} onChange={pickDay} />
      </View>
      <Label>{`Times on ${formatWall(start, 'day')}`}</Label>
      <Times
        start={start}
        after={isSameDay(start, there) ? there : undefined}
        open={form.timesOpen}
        onOpen={form.openTimes}
        onChange={(time) => startAt({ ...start, ...time })}
      />
      <Label>Length</Label>
      <Pills
        label="Length"
        options={LENGTHS}
        value={plan.minutes}
        onPress={(minutes) => choose({ minutes })}
      />
      <Repeats form={form} />
      <ZoneLine zone={zone} onPress={() => setPickingZone(true)} />
      {pickingZone && (
        <ZoneSheet
          value={zone}
          onPick={(picked) => choose({ when: { start, zone: picked } })}
          onClose={() => setPickingZone(false)}
        />
      )}
    </>
  );
}

/**
 * `passed` is only ever true for a new meeting. It replaces the day with a notice, hides the times
 * and blocks the way to the guests, while an old series can still go on to the second step.
 */
export function WhenFoot({ form, onNext }: { form: MeetingForm; onNext: () => void }) {
  const { plan, passed } = form;
  const { start } = plan.when;
  const end = later(start, plan.minutes);
  const times = `${clock(start)}–${clock(end)} · ${unbroken(durationLabel(plan.minutes))}`;
  return (
    <Foot
      title={passed ? PASSED : formatWall(start, 'fullDay')}
      sub={passed ? undefined : times}
      problem={passed}
    >
      <Button iconRight="arrow-right" disabled={passed} onPress={onNext}>
        Who's coming
      </Button>
    </Foot>
  );
}

/**
 * Both readings must come from the same zone, or equal dates could mean different days.
 */
function isSameDay(a: WallTime, b: WallTime): boolean {
  return a.year === b.year && a.month === b.month && a.day === b.day;
}

/** For the calendar, which looks only at the day. */
function dateOf({ year, month, day }: WallTime): Date {
  // Undoes the month shift of `pickDay`. Both use the device's local date, so the day comes
  // through the calendar unchanged.
  return new Date(year, month - 1, day);
}

const useStyles = createStyles((c) => ({
  name: {
    paddingHorizontal: 2,
    borderWidth: 0,
    borderBottomWidth: 1,
    borderRadius: 0,
    borderColor: c.line,
    backgroundColor: 'transparent',
    fontFamily: fonts.sans,
    fontSize: 24,
    fontWeight: '700',
  },
  calendar: {
    marginTop: 16,
    padding: 12,
    borderWidth: 1,
    borderRadius: 18,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
  },
}));
