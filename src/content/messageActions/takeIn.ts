import type { ActionResult } from '#/core/records/blocks';
import { useWorkspaceNow } from '#/core/workspace/context';
import { openMessage } from '#/ui/navigation';
import { useToast } from '#/ui/toast';
import { sayResult } from '../blocks/acting';
import { openWaitingForm, showActionAnswer, shownActions } from './store';
import type { ActionTarget } from './types';

/** Shows what a relay answered to a person's action, even if the person has long moved on. */
export function useTakeIn() {
  const toast = useToast();
  const workspaceNow = useWorkspaceNow();
  return (target: ActionTarget, result: ActionResult, when?: 'now' | 'later') => {
    sayResult(result, toast);
    const waiting = showActionAnswer(target, result, when);
    if (!waiting) return;
    const hide = toast.show(`${target.relay.name} has a form for you.`, {
      duration: 5000,
      action: {
        label: 'Open',
        onPress: () => {
          openWaitingForm(waiting.key);
          // The form only shows in its own conversation: go there.
          const { findMessage, state } = workspaceNow();
          const { roomId, messageId } = target;
          if (state.activeConversationId !== roomId) {
            openMessage(roomId, messageId, findMessage(messageId)?.parentId);
          }
        },
      },
    });
    // The form can also be opened at its message. The toast would then cover the form, so it goes.
    const stop = shownActions.subscribe(() => {
      if (shownActions.current().waiting.includes(waiting)) return;
      stop();
      hide();
    });
  };
}
