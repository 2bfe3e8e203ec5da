/*
 * Draws a planned meeting: its start and length, place, guests or host, and how far off it is.
 * `isAhead` steers most of it: the colour for a near start, "Open now" and the question whether
 * the person is going show just for a meeting that is still ahead. Answers and presses go to the
 * caller, and the row keeps no state.
 */
import { Text, View } from 'react-native';
import type { Meeting } from '#/core/records/meetings';
import { firstName } from '#/core/text/format';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Pills } from '#/ui/pills';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { answerOf, isAhead, OWN_ANSWERS, type OwnAnswer } from '../answers';
import { GuestGroups } from '../guests/guestGroups';
import {
  clockOf,
  durationLabel,
  meetingOpen,
  meetingRepeat,
  meetingTheirTime,
  meetingUntil,
} from '../times/words';
import { usePlace } from './place';
import { Row, TimeColumn } from './row';

const HOUR_MS = 3_600_000;

interface UpcomingRowProps {
  meeting: Meeting;
  /** The person came here by a notification about this meeting. */
  focused: boolean;
  now: Date;
  /** Which guests are shown; see `GuestGroups`. */
  unfolded: readonly string[];
  /**
   * Handed on to `GuestGroups` untouched, with `unfolded`.
   */
  onUnfold: (guests: string) => void;
  onAnswer: (answer: OwnAnswer) => void;
  onPress: () => void;
}

/**
 * `guests` gathers the props not named here, so a new prop has to be named or it ends up in
 * `GuestGroups`.
 */
export function UpcomingRow({ meeting, focused, now, onAnswer, onPress, ...guests }: UpcomingRowProps) {
  const styles = useStyles();
  const { title, roomId, hostId, startsAt, durationMinutes, status, state, invitees } = meeting;
  const place = usePlace(roomId);
  const meId = useWorkspaceValue(({ me }) => me.id);
  const host = useWorkspaceValue(({ displayName }) => firstName(displayName(hostId)));
  const cancelled = status === 'cancelled';
  const ahead = isAhead(meeting);
  // At 09:30 a meeting at 10:15 is 2,700,000 ms away, under the hour, and turns green. One at
  // 10:30 is exactly an hour away and doesn't. A start that has passed gives a negative number,
  // which counts as soon while the meeting is ahead.
  const soon = ahead && Date.parse(startsAt) - now.getTime() < HOUR_MS;
  const open = ahead && meetingOpen(meeting, now);
  // Undefined hides the pills, both for a meeting that isn't ahead and when `answerOf` has no
  // answer to give.
  const answer = ahead ? answerOf(meeting, meId) : undefined;
  // A meeting without invitees names its host in a second line; otherwise the guest groups stand
  // below instead.
  return (
    <View style={focused && styles.focused}>
      <Row
        time={
          <TimeColumn
            big={clockOf(startsAt)}
            small={durationLabel(durationMinutes)}
            tone={soon ? 'successText' : undefined}
          />
        }
        title={title}
        mark={cancelled ? '(cancelled)' : undefined}
        lines={[
          [place.name, meetingRepeat(meeting), meetingTheirTime(meeting)].filter(Boolean).join(' · '),
          invitees.length === 0 &&
            `${hostId === meId ? "You're hosting" : `${host} is hosting`} · open to everyone there`,
        ]}
        trail={
          <Text style={[styles.until, open && styles.open]}>
            {open ? 'Open now' : state === 'over' ? 'Over' : meetingUntil(meeting, now)}
          </Text>
        }
        onPress={onPress}
      >
        {invitees.length > 0 && <GuestGroups meeting={meeting} {...guests} />}
        {answer && (
          <Pills small label="Are you going?" options={OWN_ANSWERS} value={answer} onPress={onAnswer} />
        )}
      </Row>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  focused: { borderLeftWidth: 3, borderLeftColor: c.success },
  until: { ...type.small, color: c.textFaint },
  open: { fontWeight: '600', color: c.successText },
}));
