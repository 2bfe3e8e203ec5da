/*
 * Draws the meeting of a message as a card: its state and times, its host and the count of
 * answers, and pills for the person's own answer while it lies ahead. `useMeeting` picks between
 * the copy that came with the message and the one that the last answer brought back, and what is
 * drawn follows from that pick. A pressed pill goes through `answer` to the API, and the returned
 * meeting is held, so the card redraws with it.
 */
import { Text, View } from 'react-native';
import { heldOf, useHeld, useOnePress } from '#/content/blocks/held';
import type { Meeting } from '#/core/records/meetings';
import type { MessageRecord } from '#/core/records/messages';
import { useNow } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Icon } from '#/ui/icon';
import { Pills } from '#/ui/pills';
import { createStyles, useTheme } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { radius, type } from '#/ui/tokens';
import { answerOf, isAhead, OWN_ANSWERS, type OwnAnswer } from './answers';
import { useMeetingsApi } from './api';
import { newer } from './newer';
import { meetingAnswers, meetingOpen, meetingRepeat, meetingTheirTime, meetingWhen } from './times/words';

/** The meeting that a message is about, as it stands now. */
export function MeetingCard({ message, meeting: sent }: { message: MessageRecord; meeting: Meeting }) {
  const { c } = useTheme();
  const styles = useStyles();
  const now = useNow();
  // `sent` is not read below this line: after an answer it may still carry the old response, and
  // the pills would jump back to it.
  const { meeting, busy, answer } = useMeeting(message, sent);
  const { me, hostName } = useWorkspaceValue((workspace) => ({
    me: workspace.me.id,
    hostName: workspace.displayName(meeting.hostId),
  }));

  const { title, description, hostId, status } = meeting;
  const cancelled = status === 'cancelled';
  // Being cancelled outweighs a huddle that still has an id, so the card gets no live border and
  // its line starts with "Cancelled".
  const live = !cancelled && Boolean(meeting.huddleId);
  const ahead = isAhead(meeting);
  const own = answerOf(meeting, me);
  // The last two are null when the zones agree or nothing repeats. The filter drops those, leaving
  // for example "Cancelled · Today, 3:05 PM–3:35 PM" without stray dots.
  const when = [meetingWhen(meeting, now), meetingTheirTime(meeting), meetingRepeat(meeting)];
  return (
    <View style={[styles.card, live && styles.live]}>
      <View style={styles.head}>
        <Icon name="calendar" size={16} color={ahead ? c.textBody : c.textFaint} style={styles.icon} />
        <Text numberOfLines={2} style={[styles.title, cancelled && styles.cancelled]}>
          {title}
        </Text>
      </View>
      <Text style={styles.line}>
        {[cancelled ? 'Cancelled' : live && 'Live', ...when].filter(Boolean).join(' · ')}
      </Text>
      <Text style={styles.line}>
        {hostId === me ? "You're hosting" : `${hostName} is hosting`} · {meetingAnswers(meeting)}
      </Text>
      {description ? <Text style={styles.description}>{description}</Text> : null}
      {ahead && meetingOpen(meeting, now) && (
        <Text style={styles.open}>Open now: join from the Wickloft desktop app.</Text>
      )}
      {ahead && own && (
        <View style={styles.answers}>
          <Pills
            small
            label="Are you going?"
            options={OWN_ANSWERS}
            value={own}
            disabled={busy}
            onPress={answer}
          />
        </View>
      )}
    </View>
  );
}

/** The newer of what the message says and what the person's own last answer brought. */
function useMeeting(message: MessageRecord, sent: Meeting) {
  const api = useMeetingsApi();
  const toast = useToast();
  // The row may go and come back while an answer is on its way.
  const held = heldOf(message);
  // Stored beside `sent`, not in place of it: when the message later brings a copy with a higher
  // `updatedAt`, `newer` goes back to that one. On a tie the answer wins.
  const [answered, setAnswered] = useHeld<Meeting | null>(held, 'meeting answered', null);
  const { busy, run } = useOnePress<true>(held, 'meeting busy');
  return {
    meeting: answered ? newer(sent, answered) : sent,
    busy: Boolean(busy),
    answer: (response: OwnAnswer) =>
      run(true, async () => {
        // A rejection ends in `toast.fail`; the check for a value then keeps the last stored
        // answer from being overwritten with nothing.
        const meeting = await api.answer(sent.id, response).catch(toast.fail);
        if (meeting) setAnswered(() => meeting);
      }),
  };
}

const useStyles = createStyles((c) => ({
  card: {
    gap: 6,
    padding: 14,
    borderWidth: 1,
    borderRadius: radius.xl,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
  },
  live: { borderColor: c.success },
  head: { flexDirection: 'row', gap: 8 },
  icon: { marginTop: 2 },
  title: { ...type.body, flex: 1, fontSize: 15, fontWeight: '600', color: c.textStrong },
  cancelled: { textDecorationLine: 'line-through', color: c.textMuted },
  line: { ...type.small, color: c.textMuted },
  description: { ...type.body, color: c.textBody },
  open: { ...type.small, fontWeight: '600', color: c.successText },
  answers: { marginTop: 4 },
}));
