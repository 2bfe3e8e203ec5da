import { useSession } from '#/core/session/context';
import { askAlert } from '#/platform/alert';
import { useBusy } from '#/ui/busy';

/** Signs out once the person has confirmed it. Telling a server that may be out of reach takes some seconds. */
export function useSignOut() {
  const { signOut } = useSession();
  const { busy, run } = useBusy();
  const askToSignOut = () =>
    askAlert({
      title: 'Sign out of Wickloft?',
      message:
        "This signs this device out. You'll need your email and password to get back in. Your other devices stay signed in.",
      buttons: [
        { text: 'Cancel', style: 'cancel' },
        { text: 'Sign out', style: 'destructive', onPress: () => void run(signOut) },
      ],
    });
  return { signingOut: busy, askToSignOut };
}
