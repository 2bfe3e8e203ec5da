/*
 * Plays the phone's part around the app: events sent to `window` stand for notifications that
 * arrive or are tapped, and `window.wickloftTest` sets what the phone answers. That object has to
 * exist before the app starts, so tests add it with an init script and then reload.
 * `writeElsewhere` posts directly to the server as a member of the second workspace, which gives
 * the page something to be notified about. The tests then check which screen opens, what stays
 * open, and what is sent.
 */
import type { Page } from '@playwright/test';
import { attach, press } from './steps';
import { accountsOf, expect, test } from './test';

const OTHER = 'ws_rowing';

/** Writes a message as a member of the other workspace. */
async function writeElsewhere(server: string, handle: string, room: string, body: string, parentId?: string) {
  // The token comes from the first account of that handle. Which workspace the message lands in is
  // decided by the header, not by the token alone.
  const { accounts } = await accountsOf(server, handle);
  const response = await fetch(`${server}/api/rooms/${room}/messages`, {
    method: 'POST',
    headers: {
      Authorization: `Bearer ${accounts[0]?.token}`,
      'X-Workspace-Id': OTHER,
      'Content-Type': 'application/json',
    },
    body: JSON.stringify({ body, parentId }),
  });
  return response.json();
}

/** A reply in the person's other workspace, as the server would tell of it. */
async function replyElsewhere(server: string) {
  const room = 'room_repairs';
  // The root has to exist first, as the reply names it as its parent. The notification then
  // carries both: the root as its thread, the reply as its message.
  const root = await writeElsewhere(server, 'ana', room, 'Who has the varnish?');
  const reply = await writeElsewhere(server, 'ana', room, 'Jonas does.', root.id);
  return { kind: 'message', roomId: room, threadId: root.id, messageId: reply.id, workspaceId: OTHER };
}

/**
 * Everything except the id becomes the notification's data. Taps that leave out the id share `n1`
 * and so count as the same notification, and a `button` of null means that the notification itself
 * was tapped. The values go in as an argument, because the function runs inside the page and can't
 * see variables out here.
 */
const tap = (page: Page, { id = 'n1', ...data }: Record<string, unknown>, button: string | null = null) =>
  page.evaluate((detail) => window.dispatchEvent(new CustomEvent('phone:tap', { detail })), {
    id,
    button,
    data,
  });

test('a notification of another workspace switches to it and opens its thread once', async ({
  person,
  server,
}) => {
  const page = await person('ana', '/home');
  const data = await replyElsewhere(server.url);
  const thread = `${server.url}/thread/${data.threadId}?room=${data.roomId}&message=${data.messageId}`;
  // An event that nobody listens for is lost, so the app has to be up before the tap.
  await expect(page.getByRole('tab', { name: 'Home' })).toBeVisible();

  await tap(page, data);
  await expect(page).toHaveURL(thread);
  await expect(page.getByText('Jonas does.', { exact: true })).toBeVisible();
  // The same id again must open nothing. A second copy of the thread would show at once, as going
  // back would then end on the thread instead of on home.
  await tap(page, data);
  await page.goBack();
  await expect(page).toHaveURL(`${server.url}/home`);
});

test('a notification that opened the app leads to its screen', async ({ person, server }) => {
  const page = await person('ana', '/home');
  const data = await replyElsewhere(server.url);
  // Takes effect at the next load, hence the reload. The data also names a server address other
  // than the one in use, and the thread has to open all the same.
  await page.addInitScript(
    (data) => {
      window.wickloftTest = { push: { openedBy: { id: 'n2', button: null, data } } };
    },
    { ...data, serverUrl: 'https://10.0.0.7' },
  );
  await page.reload();
  await expect(page).toHaveURL(new RegExp(`/thread/${data.threadId}`));
});

test('picked files stay while news of their room is opened, and are given up only on purpose', async ({
  person,
  door,
}) => {
  const page = await person('ana', '/room/room_general');
  const asked = await door.write('ben', 'room_general', 'Who has the key?');
  for (let n = 0; n < 40; n += 1) await door.write('cleo', 'room_general', `Not on shelf ${n}.`);
  await attach(page, { name: 'key.txt', mimeType: 'text/plain', buffer: Buffer.from('Found it') });
  const picked = page.getByText('key.txt');
  await expect(picked).toBeVisible();
  const question = page.getByText('Who has the key?', { exact: true });
  // Makes sure that the forty messages have pushed the question out of view, so that seeing it
  // later proves the jump.
  await expect(question).not.toBeInViewport();
  // This leads to a message of the room already open, so the picked files may stay and no question
  // is asked.
  await tap(page, { kind: 'message', roomId: 'room_general', messageId: asked.id });
  await expect(question).toBeInViewport();
  await expect(picked).toBeVisible();

  const alert = page.getByRole('alertdialog', { name: 'Leave without sending?' });
  // Without a room this leads out of the conversation, which would drop the files. It needs an id
  // of its own, since `n1` has been used above.
  await tap(page, { id: 'activity', kind: 'message' });
  await alert.getByRole('button', { name: 'Stay here' }).click();
  await expect(picked).toBeVisible();
  await tap(page, { id: 'elsewhere', kind: 'message', roomId: 'room_repairs', workspaceId: OTHER });
  await alert.getByRole('button', { name: 'Leave' }).click();
  await expect(page.getByLabel('Message #repairs')).toBeVisible();
});

test('nothing follows from the workspace before into the one that a notification leads to', async ({
  person,
  door,
  server,
}) => {
  const page = await person('ana', '/home');
  await expect(page.getByRole('tab', { name: 'Home' })).toBeVisible();
  await tap(page, { kind: 'message', roomId: 'room_repairs', workspaceId: OTHER });
  await expect(page.getByLabel('Message #repairs')).toBeVisible();
  // The notice covers the buttons at the top, so close it.
  await page.getByText('The server needs an update').click();
  await page.goBack();
  await press(page, 'New message');
  const sheet = page.getByRole('dialog', { name: 'New message' });
  await sheet.getByRole('checkbox', { name: /Farid/ }).click();
  await sheet.getByRole('checkbox', { name: /Jonas/ }).click();
  // Holds back the answer to the new group until `release`, so that it comes in after the switch
  // to the other workspace.
  await door.next({ method: 'POST', path: '/api/dms', hold: 'group' });
  await press(page, /^Start group/);
  await writeElsewhere(server.url, 'jonas', 'room_club', '@ana the boat is in.');
  const notice = page.getByRole('alert').filter({ hasText: 'the boat is in' });
  await expect(notice).toBeVisible();

  await tap(page, { id: 'back', kind: 'message', roomId: 'room_general', workspaceId: 'ws_harbor' });
  const box = page.getByLabel('Message #general');
  await expect(box).toBeVisible();
  // Counted once on purpose. A check that retries would also pass if the notice stayed for a while
  // and went later.
  expect(await notice.count()).toBe(0);
  // Begins to listen before the release, or the answer could slip by unnoticed.
  const started = page.waitForResponse('**/api/dms');
  await door.call('release', { hold: 'group' });
  await started;
  // A sheet takes its time to close, and opens what follows only then.
  await page.waitForTimeout(700);
  // The late answer belongs to the workspace left behind, so its group must not open over the room
  // shown now.
  await expect(box).toBeVisible();
});

test('an invitation is answered from its notification', async ({ person, door, server }) => {
  const page = await person('ana', '/home');
  await expect(page.getByRole('tab', { name: 'Home' })).toBeVisible();
  // The button's name goes in as the third argument. It has to send the answer by itself, without
  // another press on the screen that opens.
  await tap(page, { kind: 'huddle_scheduled', meetingId: 'meeting_1' }, 'rsvp_maybe');
  await expect(page).toHaveURL(`${server.url}/meetings?focus=meeting_1`);
  const calls: { path: string; body: unknown }[] = await door.call('calls');
  expect(calls.find(({ path }) => path.endsWith('/rsvp'))).toMatchObject({
    path: '/api/meetings/meeting_1/rsvp',
    body: { response: 'maybe' },
  });
});

test('a phone that allows notifications registers with the server', async ({ person, door }) => {
  const page = await person('ana', '/home');
  await page.addInitScript(() => {
    window.wickloftTest = {
      push: { permission: 'granted', token: 'phone-1' },
      device: { pushProjectId: 'project', deviceName: 'P'.repeat(90) },
    };
  });
  const registered = page.waitForResponse('**/api/push/devices');
  await page.reload();
  expect((await registered).ok()).toBe(true);
  const calls: { path: string; body: unknown }[] = await door.call('calls');
  // The device name of 90 letters has to arrive cut to 80.
  expect(calls.find(({ path }) => path === '/api/push/devices')?.body).toEqual({
    token: 'phone-1',
    platform: 'android',
    name: 'P'.repeat(80),
    prefs: { messages: true, approvals: true, agents: true, todos: true, preview: true },
  });
});

test('what is on screen needs no notification', async ({ person }) => {
  const page = await person('ana', '/room/room_general');
  await page.addInitScript(() => {
    window.wickloftTest = { asked: [] };
  });
  await page.reload();
  await expect(page.getByRole('textbox')).toBeVisible();
  // Reads the result directly after sending the events, so the app has to decide at once whether
  // to show each. The room on screen gives false, the other one true.
  const shown = await page.evaluate(() => {
    for (const roomId of ['room_general', 'room_design']) {
      window.dispatchEvent(new CustomEvent('phone:notification', { detail: { roomId } }));
    }
    const notifications = window.wickloftTest?.asked?.filter(({ service }) => service === 'notification');
    return notifications?.map(({ detail }) => (detail as { shown: boolean }).shown);
  });
  expect(shown).toEqual([false, true]);
});

test('someone who writes is asked once whether to be told of answers', async ({ person }) => {
  const page = await person('ana', '/room/room_general');
  await page.addInitScript(() => {
    window.wickloftTest = { push: { permission: 'undetermined' }, device: { pushProjectId: 'project' } };
  });
  await page.reload();
  const send = async (text: string) => {
    await page.getByRole('textbox').fill(text);
    await page.getByRole('button', { name: /^Send/ }).click();
    await expect(page.getByText(text)).toBeVisible();
  };
  const question = page.getByText('Know when they answer.');
  await send('Is the pump back?');
  // The click waits for the question, so it also proves that the first message brought it up.
  await page.getByRole('button', { name: 'Not now' }).click();
  await expect(question).toBeHidden();
  await send('Found it.');
  // A hidden question passes at once, so it first gets half a second in which it could wrongly
  // come back.
  await page.waitForTimeout(500);
  await expect(question).toBeHidden();
});
