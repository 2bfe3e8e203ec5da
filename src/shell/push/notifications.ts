import { isOnScreen } from '#/core/push/onScreen';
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
  muteNotifications(({ roomId }) => isOnScreen(roomId));
  const buttons = RSVP_ACTIONS.map(({ id, title }) => ({ id, title }));
  setNotificationButtons(MEETING_RSVP_CATEGORY, buttons).catch(() => {});
  for (const channel of CHANNELS) {
    setNotificationChannel({ ...channel, vibration: [0, 180], light: palette.signal400 }).catch(() => {});
  }
}

/** The number on the app's icon. */
export async function setBadge(count: number): Promise<void> {
  await setBadgeCount(Math.max(0, count)).catch(() => {});
}
