import { Redirect, router, useFocusEffect } from 'expo-router';
import { useSession } from '#/core/session/context';

/** Where a person belongs who opens the app, or who has just signed in or out. */
export function Start() {
  const { account, pendingServer, onboarding } = useSession();
  if (!account) return <Redirect href={pendingServer ? '/sign-in' : '/server'} />;
  if (onboarding) return <Redirect href="/onboarding" />;
  return <Home />;
}

/** Returns to the workspace if it is still open below, as when a further account was added. Else opens it. */
function Home() {
  useFocusEffect(() => router.dismissTo('/home'));
  return null;
}
