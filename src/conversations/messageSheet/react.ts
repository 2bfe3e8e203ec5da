import { useWorkspaceValue } from '#/core/workspace/context';
import { tapFeedback } from '#/platform/haptics';
import { useToast } from '#/ui/toast';

/** Adds the person's reaction to a message, or takes it back. It shows once the server tells of it. */
export function useReact(messageId: string): (emoji: string) => void {
  const api = useWorkspaceValue((workspace) => workspace.api);
  const toast = useToast();
  return (emoji) => {
    tapFeedback('selection');
    api.react(messageId, emoji).catch((error) => toast.fail(error));
  };
}
