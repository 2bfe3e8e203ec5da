import { Unbuilt } from '#/ui/unbuilt';

export function ScheduleHuddleScreen() {
  return <Unbuilt name="ScheduleHuddleScreen" />;
}
