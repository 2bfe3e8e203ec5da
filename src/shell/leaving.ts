import { askAlert } from '#/platform/alert';

/**
 * Runs `go`. Asks first if it `loses` something that was picked or recorded. The person's answer counts only if
 * `stillOpen` says so by then.
 */
export function leaveUnsent(loses: boolean, go: () => void, stillOpen = () => true): void {
  if (!loses) {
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
