import { router, useIsFocused, usePathname } from 'expo-router';
import { useEffect, useEffectEvent } from 'react';
import { Keyboard } from 'react-native';
import { callsTo } from '#/core/server/calls';
import { type Account, samePerson } from '#/core/session/accounts';
import { useSession } from '#/core/session/context';
import { readPref, writePref } from '#/core/session/preferences';
import { useWorkspaceValue } from '#/core/workspace/context';
import { createMeetingsApi } from '#/meetings/api';
import { type NotificationTap, onNotificationTap, takeLastTap } from '#/platform/push';
import { isUnsent } from '#/platform/unfinished';
import { useStillOpen } from '#/ui/stillOpen';
import { useToast } from '#/ui/toast';
import { showInPlace } from '../inPlace';
import { leaveUnsent } from '../leaving';
import { RSVP_ACTIONS } from './notifications';
import { ACTIVITY, accountFor, isLookedUp, pathFor, readPushData, routeFor } from './routes';

/** After a switch of workspaces, its screens need this long before another can open on top. */
const OPEN_AFTER_MS = 50;

/** A tap leads to another workspace: what to open there, once the switch has mounted it. */
let pending: { owner: Account; workspaceId: string; path: string } | null = null;

const HANDLED = 'push.handled';
const MOST_HANDLED = 100;

/**
 * The taps that were dealt with. The phone may report a tap twice: as what opened the app, and while it runs.
 * It also repeats one for days, whenever the app, ended in the background, is opened again.
 */
const handled = () => readPref(HANDLED)?.split('\n') ?? [];

/** The latest stand last: a tap that the phone keeps coming back to isn't forgotten over the others. */
function markHandled({ id }: NotificationTap): void {
  const others = handled().filter((other) => other !== id);
  writePref(HANDLED, [...others, id].slice(-MOST_HANDLED).join('\n'));
}

/** A tap for a workspace that no server has told of yet, with the account and the screen at that time. */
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

  // The person may have been signed out, or led to another workspace, while the question was open.
  const leave = (go: () => void) => leaveUnsent(isUnsent(), go, stillOpen);

  /** Opens a path. If its room is on screen already, the message shows there: nothing opens over itself. */
  const open = (path: string) => {
    if (path === shown) return;
    // Go home first: from the sign-in for a further account, `push` would open the whole workspace a second
    // time, and for the activity tab all the tabs.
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
    // The person's own record is stored on the phone, and names workspaces before any server has answered.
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

  /**
   * Follows the kept tap once servers have told of their workspaces, unless the person has moved on since.
   */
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

  /** Opens, once, what was tapped in another workspace. A tap that comes meanwhile has its own turn. */
  const openPending = useEffectEvent((waiting: typeof pending) => {
    if (!waiting || pending !== waiting) return;
    pending = null;
    // While the switch took its time, the person may have signed out, and somebody else in.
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
