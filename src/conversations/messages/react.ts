import { useWorkspaceValue } from '#/core/workspace/context';
import { useToast } from '#/ui/toast';

/** Reactions being sent, by message and emoji. */
const onTheirWay = new Set<string>();

/**
 * Adds the person's reaction to a message, or takes it back. It shows once the server tells of it: until then the same
 * one isn't sent again, or an impatient second tap would undo the first.
 */
export function useReact(messageId: string): (emoji: string) => void {
  const api = useWorkspaceValue((workspace) => workspace.api);
  const toast = useToast();
  return (emoji) => {
    const reaction = `${messageId} ${emoji}`;
    if (onTheirWay.has(reaction)) return;
    onTheirWay.add(reaction);
    api
      .react(messageId, emoji)
      .catch((error) => toast.fail(error))
      .finally(() => onTheirWay.delete(reaction));
  };
}
