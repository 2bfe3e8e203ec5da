/*
 * Lets somebody choose what this phone notifies them about, and give the app permission to do so.
 * The permission from `useNotificationPermission` decides whether the top shows a button that
 * asks, a note with a way to the phone's settings, or neither, and whether the test button is
 * enabled. Each `KindSwitch` reads and writes one key of the push preferences, which are looked up
 * by the workspace's server. The switches work whatever the permission is, so choices can be made
 * before it is granted.
 */
import { Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { savedToken, updatePrefs, usePushPrefs } from '#/core/push/device';
import { askPermission, permissionState } from '#/core/push/permission';
import type { PushPrefs } from '#/core/records/account';
import { serverHas } from '#/core/server/features';
import { useWorkspaceValue } from '#/core/workspace/context';
import { openSettings } from '#/platform/browser';
import { ScrollView } from '#/platform/scrollView';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Note } from '#/ui/controls/card';
import { Action, ActionList } from '#/ui/controls/lists';
import { Switch } from '#/ui/controls/switch';
import { Hint, Label } from '#/ui/controls/text';
import type { IconName } from '#/ui/icon';
import { NavBar } from '#/ui/navBar';
import { goBack } from '#/ui/navigation';
import { createStyles } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { type } from '#/ui/tokens';
import { useNotificationPermission } from './notifications/permission';

/** What this phone is notified about, and whether it may be at all. */
export function NotificationsScreen() {
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  const workspace = useWorkspaceValue(({ state }) => state.workspace.name);
  const tasks = useWorkspaceValue((now) => serverHas(now, 'work-one'));
  const api = useWorkspaceValue((now) => now.api);
  // Read here as well as in the switch itself, because the line under "Show message text" changes
  // with its position.
  const { preview } = usePushPrefs(api.server);
  // Undefined until the phone has answered. Neither the note nor the button matches that, so no
  // wrong one flashes up, and the test button stays disabled. The setter lets `turnOn` store an
  // answer at once.
  const [permission, setPermission] = useNotificationPermission();
  const asking = useBusy();

  // A "no" isn't taken for `denied`: the state is read again, since the phone may still call it
  // `undetermined`. Then the button stays, whereas `denied` replaces it with the note and the way
  // to Settings.
  const turnOn = async () => {
    const allowed = await askPermission();
    setPermission(allowed ? 'granted' : await permissionState());
  };

  return (
    <View style={styles.screen}>
      <NavBar title="Notifications" sub={workspace} onBack={goBack} />
      <ScrollView contentContainerStyle={[styles.content, { paddingBottom: insets.bottom + 32 }]}>
        {permission === 'denied' && (
          <View style={styles.permission}>
            <Note tone="warn" icon="bell-off">
              Notifications are off for Wickloft in your phone's Settings.
            </Note>
            <Button variant="secondary" full icon="settings-2" onPress={openSettings}>
              Open Settings
            </Button>
          </View>
        )}
        {permission === 'undetermined' && (
          <Button full icon="bell" busy={asking.busy} onPress={() => asking.run(turnOn)}>
            Turn on notifications
          </Button>
        )}
        <Label>Tell me about</Label>
        <ActionList>
          <KindSwitch
            kind="messages"
            icon="message-circle"
            label="Messages"
            sub="Mentions, direct messages, replies to you, and rooms set to every message"
          />
          <KindSwitch
            kind="approvals"
            icon="hand"
            label="Approvals"
            sub="Runs and steps waiting for you, for agents you own or manage"
          />
          <KindSwitch
            kind="agents"
            icon="agent"
            label="Your agent requests"
            sub="When they finish, fail, or wait for a computer"
          />
          <KindSwitch
            kind="todos"
            icon="list-todo"
            label={tasks ? 'Tasks' : 'To-dos'}
            sub="Reminders, due dates, reviews, plans and blockers"
          />
        </ActionList>
        <Label>Privacy</Label>
        <ActionList>
          <KindSwitch
            kind="preview"
            icon="eye"
            label="Show message text"
            sub={
              preview
                ? 'Notifications show who wrote and what they said'
                : 'Notifications say who wrote, not what'
            }
          />
        </ActionList>
        <Hint>
          Each conversation can also be set to every message, mentions only, or nothing, in its details.
        </Hint>
        <TestButton allowed={permission === 'granted'} />
      </ScrollView>
    </View>
  );
}

interface KindSwitchProps {
  /**
   * Takes in `preview` too, which is no kind of news but is stored among the same preferences.
   */
  kind: keyof PushPrefs;
  icon: IconName;
  label: string;
  sub: string;
}

/**
 * Keeps no state of its own: the position comes from the stored preferences. A change passes on
 * just the one key, so switching approvals off gives `updatePrefs` `{ approvals: false }` and
 * leaves the other keys unmentioned.
 */
function KindSwitch({ kind, icon, label, sub }: KindSwitchProps) {
  const styles = useStyles();
  const api = useWorkspaceValue((now) => now.api);
  const prefs = usePushPrefs(api.server);
  // The row itself has no `onPress`; the change is made by the switch at its end, which is given
  // the label as well.
  return (
    <Action
      minHeight={66}
      icon={icon}
      label={label}
      sub={<Text style={styles.kind}>{sub}</Text>}
      trail={<Switch label={label} on={prefs[kind]} onChange={(on) => updatePrefs(api, { [kind]: on })} />}
    />
  );
}

/**
 * `allowed` is true for `granted` alone, so an unknown, undecided or refused permission disables
 * the button.
 */
function TestButton({ allowed }: { allowed: boolean }) {
  const styles = useStyles();
  const toast = useToast();
  const api = useWorkspaceValue((now) => now.api);
  const { busy, run } = useBusy();

  // Permission alone isn't enough, as the test is sent to a saved token and there may be none yet.
  // That case shows its own message and returns without throwing, so it isn't treated as a failed
  // send.
  const send = async () => {
    const token = savedToken();
    if (!token) {
      toast.fail("This phone isn't registered for notifications yet.");
      return;
    }
    // Awaited before the toast, so a request that fails never claims "Sent". The message is about
    // the request; nothing here waits for the notification to arrive.
    await api.testPush(token);
    toast.show('Sent. It should arrive in a few seconds.');
  };

  return (
    <Button
      variant="secondary"
      full
      icon="bell"
      busy={busy}
      disabled={!allowed}
      onPress={() => run(send, "Couldn't send it.")}
      style={styles.test}
    >
      Send a test notification
    </Button>
  );
}

const useStyles = createStyles((c) => ({
  screen: { flex: 1, backgroundColor: c.surfaceRoom },
  content: { padding: 16 },
  permission: { gap: 10 },
  // To its end: what a switch is about must not be cut.
  kind: { ...type.small, color: c.textMuted },
  test: { marginTop: 18 },
}));
