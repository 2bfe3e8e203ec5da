import { Unbuilt } from '#/ui/unbuilt';

export function NotificationsScreen() {
  return <Unbuilt name="NotificationsScreen" />;
}
