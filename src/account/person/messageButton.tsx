import { useNavigation } from 'expo-router';
import type { Member } from '#/core/records/workspace';
import { firstName } from '#/core/text/format';
import { useWorkspaceNow } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { openConversation } from '#/ui/navigation';

/** Opens the direct message with a person, which the server makes when there is none. */
export function MessageButton({ person }: { person: Member }) {
  const workspaceNow = useWorkspaceNow();
  const navigation = useNavigation();
  const { busy, run } = useBusy();

  const open = async () => {
    const { api, upsertConversation } = workspaceNow();
    const conversation = await api.openDm([person.id]);
    upsertConversation(conversation);
    // The person may have left meanwhile.
    if (navigation.isFocused()) openConversation(conversation.id);
  };

  return (
    <Button full icon="message-circle" busy={busy} onPress={() => run(open, "Couldn't open it.")}>
      {`Message ${firstName(person.displayName)}`}
    </Button>
  );
}
