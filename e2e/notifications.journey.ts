import type { Page } from '@playwright/test';
import { accountsOf, expect, test } from './test';

const OTHER = 'ws_rowing';

/** A reply in the person's other workspace, as the server would tell of it. */
async function replyElsewhere(server: string) {
  const { accounts } = await accountsOf(server, 'ana');
  const ask = async (path: string, body?: object) => {
    const response = await fetch(`${server}${path}`, {
      method: body ? 'POST' : 'GET',
      headers: {
        Authorization: `Bearer ${accounts[0]?.token}`,
        'X-Workspace-Id': OTHER,
        'Content-Type': 'application/json',
      },
      body: body && JSON.stringify(body),
    });
    return response.json();
  };
  const room = 'room_repairs';
  const root = await ask(`/api/rooms/${room}/messages`, { body: 'Who has the varnish?' });
  const reply = await ask(`/api/rooms/${room}/messages`, { body: 'Jonas does.', parentId: root.id });
  return { kind: 'message', roomId: room, threadId: root.id, messageId: reply.id, workspaceId: OTHER };
}

const tap = (page: Page, data: Record<string, unknown>, button: string | null = null) =>
  page.evaluate((detail) => window.dispatchEvent(new CustomEvent('phone:tap', { detail })), {
    id: 'n1',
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
  await expect(page.getByRole('tab', { name: 'Home' })).toBeVisible();

  await tap(page, data);
  await expect(page).toHaveURL(thread);
  await expect(page.getByText('Jonas does.', { exact: true })).toBeVisible();
  await tap(page, data);
  await page.goBack();
  await expect(page).toHaveURL(`${server.url}/home`);
});

test('a notification that opened the app leads to its screen', async ({ person, server }) => {
  const page = await person('ana', '/home');
  const data = await replyElsewhere(server.url);
  await page.addInitScript(
    (data) => {
      window.wickloftTest = { push: { openedBy: { id: 'n2', button: null, data } } };
    },
    { ...data, serverUrl: 'https://10.0.0.7' },
  );
  await page.reload();
  await expect(page).toHaveURL(new RegExp(`/thread/${data.threadId}`));
});

test('an invitation is answered from its notification', async ({ person, door, server }) => {
  const page = await person('ana', '/home');
  await expect(page.getByRole('tab', { name: 'Home' })).toBeVisible();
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
  await page.getByRole('button', { name: 'Not now' }).click();
  await expect(question).toBeHidden();
  await send('Found it.');
  await page.waitForTimeout(500);
  await expect(question).toBeHidden();
});
