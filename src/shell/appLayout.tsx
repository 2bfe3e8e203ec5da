import { Redirect, router, Stack } from 'expo-router';
import { AnswerSheet } from '#/activity/asks/answerSheet';
import { InboxProvider } from '#/activity/inbox';
import { OwnerAsksProvider } from '#/activity/ownerAsks';
import { useOnChange } from '#/core/onChange';
import { useSession } from '#/core/session/context';
import { WorkspaceProvider } from '#/core/workspace/provider';
import { useTheme } from '#/ui/theme';
import { palette } from '#/ui/tokens';
import { TodosProvider } from '#/work/todos';
import { YourWorkProvider } from '#/work/yourWork';
import { MessageHandlers } from './messageHandlers';
import { PushRegistration } from './push/pushRegistration';
import { VersionPrompt } from './updates/versionPrompt';
import { WaitingScreen } from './waitingScreen';
import { WorkspaceData } from './workspaceData';

/** Every screen that needs a signed-in person inside one workspace. */
export function AppLayout() {
  const { account, pendingServer, onboarding, me, api } = useSession();
  if (!account) return <Redirect href={pendingServer ? '/sign-in' : '/server'} />;
  if (onboarding) return <Redirect href="/onboarding" />;
  if (!me?.workspace || !me.member) return <WaitingScreen />;
  const place = `${account.server}|${account.userId}|${me.workspace.id}`;
  return (
    <>
      {/* The key builds everything below anew for another workspace or person: no store of the last one stays. */}
      <WorkspaceProvider key={place} api={api} account={account} me={me}>
        <TodosProvider>
          <YourWorkProvider>
            <InboxProvider>
              <OwnerAsksProvider>
                <WorkspaceData />
                <PushRegistration />
                <VersionPrompt />
                <MessageHandlers>
                  <Screens />
                </MessageHandlers>
                <AnswerSheet />
              </OwnerAsksProvider>
            </InboxProvider>
          </YourWorkProvider>
        </TodosProvider>
      </WorkspaceProvider>
      <HomeOnChange place={place} />
    </>
  );
}

/** The router keeps the open screens: a room of the workspace before would stand in the next one, as if deleted. */
function HomeOnChange({ place }: { place: string }) {
  useOnChange(place, () => router.dismissTo('/home'));
  return null;
}

function Screens() {
  const { c } = useTheme();
  return (
    <Stack
      screenOptions={{
        headerShown: false,
        contentStyle: { backgroundColor: c.surfaceRoom },
        animation: 'slide_from_right',
      }}
    >
      {/* Screens named here come before all others, and a workspace that opens begins with the first. */}
      <Stack.Screen name="(tabs)" />
      <Stack.Screen
        name="viewer"
        options={{
          presentation: 'fullScreenModal',
          animation: 'fade',
          contentStyle: { backgroundColor: palette.ink950 },
        }}
      />
    </Stack>
  );
}
