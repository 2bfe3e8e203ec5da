/*
 * Asks before signing out: the given function runs only from the destructive button, its result is
 * dropped, and Cancel has no handler.
 */
import { askAlert } from '#/platform/alert';

export function confirmSignOut(signOut: () => unknown): void {
  askAlert({
    title: 'Sign out of Wickloft?',
    message:
      "This signs this device out. You'll need your email and password to get back in. Your other devices stay signed in.",
    buttons: [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Sign out', style: 'destructive', onPress: () => void signOut() },
    ],
  });
}
