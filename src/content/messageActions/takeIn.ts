import type { ActionResult } from '#/core/records/blocks';
import { useToast } from '#/ui/toast';
import { sayResult } from '../blocks/acting';
import { openWaitingForm, showActionAnswer, shownActions } from './store';
import type { ActionTarget } from './types';

/** Shows what a relay answered, at once or when its person has long gone on. */
export function useTakeIn() {
  const toast = useToast();
  return (target: ActionTarget, result: ActionResult, when?: 'now' | 'later') => {
    sayResult(result, toast);
    const waiting = showActionAnswer(target, result, when);
    if (!waiting) return;
    const hide = toast.show(`${target.relay.name} has a form for you.`, {
      duration: 5000,
      action: { label: 'Open', onPress: () => openWaitingForm(waiting.key) },
    });
    // The message offers it too. Opened there, the form would lie under the toast.
    const stop = shownActions.subscribe(() => {
      if (shownActions.current().waiting.includes(waiting)) return;
      stop();
      hide();
    });
  };
}
