import { isLookedAt } from '#/core/push/lookedAt';
import { readPref, writePref } from '#/core/session/preferences';
import {
  muteNotifications,
  type NotificationChannel,
  setBadgeCount,
  setNotificationButtons,
  setNotificationChannel,
} from '#/platform/push';
import { palette } from '#/ui/tokens';

/** How notifications appear on this phone. */

const MEETING_RSVP_CATEGORY = 'meeting_rsvp';

/** The buttons of an invitation, with the answer that each one sends. */
export const RSVP_ACTIONS = [
  { id: 'rsvp_yes', title: 'Going', answer: 'yes' },
  { id: 'rsvp_maybe', title: 'Maybe', answer: 'maybe' },
  { id: 'rsvp_no', title: "Can't go", answer: 'no' },
] as const;

/** The kinds that a person can tune in the phone's settings. The server picks one for each notification. */
const CHANNELS: Pick<NotificationChannel, 'id' | 'name' | 'sound'>[] = [
  { id: 'default', name: 'Messages and agents' },
  { id: 'messages', name: 'Messages', sound: 'message.wav' },
  { id: 'mentions', name: 'Mentions and direct messages', sound: 'mention.wav' },
  { id: 'agents', name: 'Agents answering you', sound: 'agent.wav' },
  { id: 'needs-you', name: 'Waiting on you', sound: 'needs_you.wav' },
  { id: 'errors', name: 'Something went wrong', sound: 'error.wav' },
  { id: 'huddles', name: 'Huddles', sound: 'huddle_ring.wav' },
];

let configured = false;

export function configureNotifications(): void {
  if (configured) return;
  configured = true;
  muteNotifications(isLookedAt);
  const buttons = RSVP_ACTIONS.map(({ id, title }) => ({ id, title }));
  setNotificationButtons(MEETING_RSVP_CATEGORY, buttons).catch(() => {});
  for (const channel of CHANNELS) {
    setNotificationChannel({ ...channel, vibration: [0, 180], light: palette.signal400 }).catch(() => {});
  }
}

/** Whether the last number on the icon was above 0. Kept, since the phone's notifications outlive the app as well. */
const NUMBERED = 'push.numbered';

/**
 * The number on the app's icon. At 0 the phone takes all the app's notifications away, invitations that wait for an
 * answer too. So it hears of 0 only when there was something to be read before.
 */
export async function setBadge(count: number): Promise<void> {
  const numbered = readPref(NUMBERED) === '1';
  if (count <= 0 && !numbered) return;
  if (count > 0 !== numbered) writePref(NUMBERED, count > 0 ? '1' : null);
  await setBadgeCount(Math.max(0, count)).catch(() => {});
}

/** Takes the number and all notifications off the phone. */
export async function clearNotifications(): Promise<void> {
  writePref(NUMBERED, null);
  await setBadgeCount(0).catch(() => {});
}
