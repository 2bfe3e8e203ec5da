import { View } from 'react-native';
import type { LiveHuddle } from '#/core/records/meetings';
import { ActionList } from '#/ui/controls/lists';
import { ErrorLine } from '#/ui/controls/text';
import { Heading } from '../guests/headings';
import { LiveRow } from './liveRow';
import { Loading } from './loading';
import { DesktopNote, NothingPlanned, ScheduleButton } from './scheduleButton';

interface OverviewProps {
  live: LiveHuddle[];
  /** How many meetings are coming up; undefined until they have come. */
  planned: number | undefined;
  /** Why they couldn't be loaded. */
  problem: string | undefined;
  now: Date;
  onSchedule: () => void;
}

/** Everything above the meetings that are coming up, and what stands in place of them while there are none. */
export function Overview({ live, planned, problem, now, onSchedule }: OverviewProps) {
  return (
    <View style={{ gap: 10, paddingTop: 12 }}>
      <ScheduleButton onPress={onSchedule} />
      <DesktopNote />
      {live.length > 0 && (
        <>
          <Heading title="Live now" live />
          <ActionList>
            {live.map((huddle) => (
              <LiveRow key={huddle.id} huddle={huddle} now={now} />
            ))}
          </ActionList>
        </>
      )}
      <Heading title="Coming up" />
      {planned === undefined && (problem ? <ErrorLine>{problem}</ErrorLine> : <Loading />)}
      {planned === 0 && <NothingPlanned onPress={onSchedule} />}
    </View>
  );
}
