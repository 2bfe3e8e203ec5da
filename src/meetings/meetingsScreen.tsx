import { Unbuilt } from '#/ui/unbuilt';

export function MeetingsScreen() {
  return <Unbuilt name="MeetingsScreen" />;
}
