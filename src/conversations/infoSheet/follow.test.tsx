/*
 * Tests that the lists of files and of scheduled messages follow workspace events, and that two
 * quick taps send one scheduled message only. The components are mounted in a made-up workspace
 * with a small fake api. Fake timers let the waits pass at once, and each test restores the real
 * ones at its end.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import type { Api } from '#/core/server/api';
import { emitWorkspaceEvent } from '#/core/workspace/buses';
import { message, room } from '#/core/workspace/fixtures';
import { createPlace } from '#/core/workspace/testing';
import { Files } from './files';
import { Scheduled } from './scheduled';

jest.mock('expo-router', () => ({ router: {} }));

const file = {
  id: 'f1',
  name: 'tides.csv',
  size: 20,
  contentType: 'text/csv',
  url: 'https://atlas.example/f1',
  uploadedBy: 'ben',
};
const later = { id: 's1', roomId: 'general', body: 'See you there', sendAt: '2027-03-12T12:00:00.000Z' };

// Each row holds the name for the test's title, the words to look for, the list to mount and the
// event that should refresh it.
test.each([
  [
    'files',
    file.name,
    <Files key="files" conversation={room('general')} />,
    { type: 'message.created', message: message('m1', 0, { attachments: [file] }) },
  ],
  [
    'messages to come',
    later.body,
    <Scheduled key="scheduled" roomId="general" />,
    { type: 'scheduled.changed' },
  ],
] as const)("a room's %s are current while they are looked at", async (_, words, list, event) => {
  jest.useFakeTimers();
  // The api reads this at each call, so turning it true changes the next answer but not what is
  // already drawn.
  let there = false;
  const api = {
    files: async () => ({ files: there ? [file] : [] }),
    scheduled: async () => (there ? [later] : []),
  };
  createPlace([], { api: api as unknown as Api, displayName: () => 'Ben' }).show(list);
  await act(async () => {});
  // Shows that the words aren't there from the start. Otherwise the last check could pass without
  // the event.
  expect(screen.queryByText(words)).toBeNull();

  there = true;
  // The 500 ms outlast the 400 that the files list passes on for its reload.
  await act(async () => {
    emitWorkspaceEvent(event as Parameters<typeof emitWorkspaceEvent>[0]);
    await jest.advanceTimersByTimeAsync(500);
  });
  expect(screen.getByText(words)).toBeTruthy();
  jest.useRealTimers();
});

test('an impatient second tap sends no other scheduled message', async () => {
  jest.useFakeTimers();
  const sendScheduledNow = jest.fn(async () => {});
  const api = { scheduled: async () => [later, { ...later, id: 's2' }], sendScheduledNow };
  createPlace([], { api: api as unknown as Api }).show(<Scheduled roomId="general" />);
  await act(async () => jest.advanceTimersByTimeAsync(500));
  const press = () => act(async () => fireEvent.press(screen.getAllByText('Send now')[0] as never));
  await press();
  expect(screen.getAllByText('Send now')).toHaveLength(1);
  await press();
  // After the first tap the other message's button is the first one found, so the second tap lands
  // on it and must not send s2.
  expect(sendScheduledNow.mock.calls).toEqual([['s1']]);
  jest.useRealTimers();
});
