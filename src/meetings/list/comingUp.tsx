/*
 * Chooses what stands under the planned meetings: an error, a spinner, an invitation to schedule,
 * or the rows grouped by day. It holds no state, and the rows' presses and answers go back to the
 * parent together with the meeting they belong to.
 */
import type { Meeting } from '#/core/records/meetings';
import { ErrorLine } from '#/ui/controls/text';
import type { OwnAnswer } from '../answers';
import { Days } from './days';
import { Loading } from './loading';
import { NothingPlanned } from './scheduleButton';
import { UpcomingRow } from './upcomingRow';

interface ComingUpProps {
  /** Undefined until they have come. */
  meetings: Meeting[] | undefined;
  /** Why they couldn't be loaded. */
  problem: string | undefined;
  /**
   * Id of the meeting whose row is marked.
   */
  focus: string | undefined;
  now: Date;
  onSchedule: () => void;
  onAnswer: (meeting: Meeting, answer: OwnAnswer) => Promise<void>;
  onOpen: (meeting: Meeting) => void;
}

export function ComingUp({ meetings, problem, focus, now, onSchedule, onAnswer, onOpen }: ComingUpProps) {
  // The problem shows just while there is no list: meetings that have already come stay on screen.
  if (!meetings) return problem ? <ErrorLine>{problem}</ErrorLine> : <Loading />;
  if (meetings.length === 0) return <NothingPlanned onPress={onSchedule} />;
  return (
    <Days
      items={meetings}
      startOf={({ startsAt }) => startsAt}
      now={now}
      draw={(meeting) => (
        <UpcomingRow
          meeting={meeting}
          focused={meeting.id === focus}
          now={now}
          onAnswer={(answer) => onAnswer(meeting, answer)}
          onPress={() => onOpen(meeting)}
        />
      )}
    />
  );
}
