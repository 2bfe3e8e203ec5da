import { router, useIsFocused, usePathname } from 'expo-router';
import { useEffect, useEffectEvent } from 'react';
import { Keyboard } from 'react-native';
import { callsTo } from '#/core/server/calls';
import { type Account, samePerson } from '#/core/session/accounts';
import { useSession } from '#/core/session/context';
import { readPref, writePref } from '#/core/session/preferences';
import { useWorkspaceValue } from '#/core/workspace/context';
import { createMeetingsApi } from '#/meetings/api';
import { askAlert } from '#/platform/alert';
import { type NotificationTap, onNotificationTap, takeLastTap } from '#/platform/push';
import { isUnsent } from '#/platform/unfinished';
import { useStillOpen } from '#/ui/stillOpen';
import { useToast } from '#/ui/toast';
import { showInPlace } from '../inPlace';
import { RSVP_ACTIONS } from './notifications';
import { ACTIVITY, accountFor, isLookedUp, pathFor, readPushData, routeFor } from './routes';

/** The new workspace's screens have to stand before one is pushed on them. */
const OPEN_AFTER_MS = 50;

/** A tap leads to another workspace: what to open there, once the switch has mounted it. */
let pending: { owner: Account; workspaceId: string; path: string } | null = null;

const HANDLED = 'push.handled';
const MOST_HANDLED = 100;

/**
 * The phone may report a tap twice: as what opened the app, and while it runs. It also does so whenever the app, ended
 * in the background, is opened again, and goes on with that for days.
 */
const handled = () => readPref(HANDLED)?.split('\n') ?? [];

/** The latest stand last: a tap that the phone keeps coming back to isn't forgotten over the others. */
function markHandled({ id }: NotificationTap): void {
  const others = handled().filter((other) => other !== id);
  writePref(HANDLED, [...others, id].slice(-MOST_HANDLED).join('\n'));
}

/** A tap for a workspace that no server has told of yet, with who made it and the screen that they were on. */
let unplaced: { tap: NotificationTap; account: Account; shown: string } | null = null;

/** Opens what a tapped notification is about, in its own workspace. Mounted anew for each. */
export function useNotificationTaps(): void {
  const { accounts, directory, me, switchWorkspace } = useSession();
  const account = useWorkspaceValue((workspace) => workspace.account);
  const workspaceId = useWorkspaceValue(({ state }) => state.workspace.id);
  const toast = useToast();
  const shown = usePathname();
  const inFront = useIsFocused();
  const stillOpen = useStillOpen();

  /** For what closes the open conversations. What was picked or recorded in one is given up only on purpose. */
  const leave = (go: () => void) => {
    if (!isUnsent()) return go();
    askAlert({
      title: 'Leave without sending?',
      message: 'What you picked or recorded here would be lost.',
      buttons: [
        { text: 'Stay here', style: 'cancel' },
        // Whoever was signed out over the question, or led to another workspace, has left already.
        { text: 'Leave', style: 'destructive', onPress: () => stillOpen() && go() },
      ],
    });
  };

  /** Whoever left the app in a room comes back to it for its news. Nothing is opened over itself. */
  const open = (path: string) => {
    if (path === shown) return;
    // A further account is added above the whole workspace, and other screens above the tabs: either would open twice.
    if (!inFront || path === ACTIVITY) {
      leave(() => {
        Keyboard.dismiss();
        router.dismissTo('/home');
        router.push(path);
      });
      return;
    }
    Keyboard.dismiss();
    if (path.startsWith(`${shown}?`)) showInPlace(path);
    else router.push(path);
  };

  const follow = useEffectEvent((tap: NotificationTap) => {
    if (handled().includes(tap.id)) return markHandled(tap);
    unplaced = null;
    const data = readPushData(tap.data);
    const path = pathFor(routeFor(data));
    if (!path) return markHandled(tap);

    if (!data.workspaceId || data.workspaceId === workspaceId) {
      markHandled(tap);
      const rsvp = RSVP_ACTIONS.find(({ id }) => id === tap.button);
      if (rsvp && data.meetingId) {
        const meetings = createMeetingsApi(callsTo(account.server, account.token, workspaceId));
        meetings.answer(data.meetingId, rsvp.answer).catch(toast.fail);
      }
      open(path);
      return;
    }

    const workspaces = new Map(
      directory.map((entry) => [entry.account.server, entry.workspaces.map(({ id }) => id)]),
    );
    // The own record is there before any server has answered.
    const own = me?.workspaces.map(({ id }) => id) ?? [];
    workspaces.set(account.server, [...own, ...(workspaces.get(account.server) ?? [])]);
    const owner = accountFor(data, accounts, workspaces);
    if (!owner && !isLookedUp(directory)) {
      unplaced = { tap, account, shown };
      return;
    }
    markHandled(tap);
    if (!owner) return;
    const waiting = { owner, workspaceId: data.workspaceId, path };
    leave(() => {
      pending = waiting;
      switchWorkspace(owner.server, waiting.workspaceId);
    });
  });

  /** The servers have told of their workspaces. Whoever has gone on meanwhile isn't taken away from there. */
  const place = useEffectEvent(() => {
    if (!unplaced) return;
    const { tap, ...then } = unplaced;
    if (then.shown === shown && samePerson(then.account, account)) follow(tap);
    else {
      unplaced = null;
      markHandled(tap);
    }
  });
  const lookedUp = isLookedUp(directory);
  useEffect(() => {
    if (lookedUp) place();
  }, [lookedUp]);

  /** Opens, once, what the switch to this workspace was for. A tap that comes meanwhile has its own turn. */
  const openPending = useEffectEvent((waiting: typeof pending) => {
    if (!waiting || pending !== waiting) return;
    pending = null;
    // Whoever gave up waiting may have signed out, and somebody else in.
    if (waiting.workspaceId === workspaceId && samePerson(waiting.owner, account)) open(waiting.path);
  });

  useEffect(() => {
    const waiting = pending;
    const timer = setTimeout(() => openPending(waiting), OPEN_AFTER_MS);
    const last = takeLastTap();
    if (last) follow(last);
    const stop = onNotificationTap((tap) => follow(tap));
    return () => {
      clearTimeout(timer);
      stop();
    };
  }, []);
}
