import { Unbuilt } from '#/ui/unbuilt';

export function ConversationScreen() {
  return <Unbuilt name="ConversationScreen" />;
}
