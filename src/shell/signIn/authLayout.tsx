import { Redirect, Stack, useGlobalSearchParams } from 'expo-router';
import { useSession } from '#/core/session/context';
import { useTheme } from '#/ui/theme';

/** The screens before signing in. Someone who is signed in sees them only to add a further account. */
export function AuthLayout() {
  const { c } = useTheme();
  const { account, me, onboarding } = useSession();
  const { add } = useGlobalSearchParams<{ add?: string }>();
  if (account && me && !add) return <Redirect href={onboarding ? '/onboarding' : '/home'} />;
  return (
    <Stack
      screenOptions={{
        headerShown: false,
        contentStyle: { backgroundColor: c.hallwayBg },
        animation: 'slide_from_right',
      }}
    />
  );
}
