import * as Notifications from 'expo-notifications';
import { takeLastTap } from './push';

jest.mock('expo-notifications', () => ({
  DEFAULT_ACTION_IDENTIFIER: 'tap',
  getLastNotificationResponse: jest.fn(),
  clearLastNotificationResponse: jest.fn(),
  dismissNotificationAsync: jest.fn(async () => {}),
}));

function tap(actionIdentifier: string, date: number) {
  const notification = { date, request: { identifier: 'room r', content: { data: {} } } };
  const response = { actionIdentifier, notification } as unknown as Notifications.NotificationResponse;
  jest.mocked(Notifications.getLastNotificationResponse).mockReturnValue(response);
  return takeLastTap();
}

test('what takes the place of an older notification is another, and a press on its button ends it', () => {
  const [first, second] = [tap('tap', 1), tap('tap', 2)];
  expect(first?.id).not.toBe(second?.id);
  expect(Notifications.dismissNotificationAsync).not.toHaveBeenCalled();
  expect(tap('rsvp_yes', 2)?.button).toBe('rsvp_yes');
  expect(Notifications.dismissNotificationAsync).toHaveBeenCalledWith('room r');
});
