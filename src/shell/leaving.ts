import { askAlert } from '#/platform/alert';
import { isUnsent } from '#/platform/unfinished';

/**
 * Runs `go`, which closes conversations. Asks first if something picked or recorded in one isn't sent. The
 * person's answer counts only if `stillOpen` says so by then.
 */
export function leaveUnsent(go: () => void, stillOpen = () => true): void {
  if (!isUnsent()) {
    go();
    return;
  }
  askAlert({
    title: 'Leave without sending?',
    message: 'What you picked or recorded here would be lost.',
    buttons: [
      { text: 'Stay here', style: 'cancel' },
      { text: 'Leave', style: 'destructive', onPress: () => stillOpen() && go() },
    ],
  });
}
