/*
 * Apps built by an agent are published, previewed, opened and moved here, and their pages run in
 * an iframe inside the app. `build` prepares an app with a waiting publish request, and `PAGE` is
 * the small page it shows, which writes each message it receives into a log. The tests read that
 * log through the frame to learn what the app told the page. They also use `door` to look at the
 * recorded requests, to push events and to cut connections. What a test watches for is often that
 * something does not happen, so it is paired with a step that shows it could.
 */
import type { Page } from '@playwright/test';
import { middleOf, press, takesTaps, tapQuickly } from './steps';
import { type Door, expect, test } from './test';

/** An app's page that logs what it is told, and greets twice as a careless page would. */
const PAGE = `<!doctype html><meta name="viewport" content="width=device-width">
<h1>…</h1><p role="log"></p>
<input aria-label="Note">
<button onclick="say({ type: 'token-request', id: 'mine', session })">Renew</button>
<a href="https://harbor.example/weather">Weather</a>
<script>
  let session;
  const say = (message) => ReactNativeWebView.postMessage(JSON.stringify({ wickloft: 1, ...message }));
  document.addEventListener('message', ({ data }) => {
    const { type, id, viewer, theme, entity, ...told } = JSON.parse(data);
    session ??= told.session;
    if (viewer) document.querySelector('h1').textContent = 'Ahoy, ' + viewer.name;
    const words = [type, id, theme?.mode, entity].filter(Boolean).join(' ');
    document.querySelector('p').append(words + '. ');
  });
  say({ type: 'hello' });
  say({ type: 'hello' });
</script>`;

/** An agent builds an app for Jonas and asks him to publish it. */
async function build(door: Door, name: string): Promise<string> {
  // `roomId` and `askedBy` put the request in front of Jonas in #incidents. The app has to exist
  // first, because its id is part of the path of the publish request.
  const app = { name, page: PAGE, icon: 'map:pine', roomId: 'room_incidents', askedBy: 'member_jonas' };
  const { id } = await door.as('pilot', 'POST', '/api/apps', app);
  await door.as('pilot', 'POST', `/api/apps/${id}/publish-requests`, { note: 'Where the **buoys** are.' });
  return id;
}

/**
 * The newest of several groups with the same name is taken, as a room may hold earlier cards.
 */
const card = (page: Page, name: string) => page.getByRole('group', { name }).last();

test('an app is published from its card and opened, and its page talks with the phone', async ({
  person,
  door,
}) => {
  const jonas = await person('jonas', '/room/room_incidents');
  const id = await build(door, 'Buoys');
  const request = card(jonas, 'Buoys: Pilot asks to publish a new version');
  await request.getByRole('radio', { name: 'Let Pilot publish for 24 hours' }).click();
  await request.getByRole('button', { name: 'Publish' }).click();
  await expect(request.getByText('Published as v1')).toBeVisible();
  await expect(request.getByText('Published by Jonas')).toBeVisible();
  // `door` keeps the requests that were made. The body of the decision shows that the choice of 24
  // hours was sent along and not just displayed.
  const calls: { path: string; body: unknown }[] = await door.call('calls');
  expect(calls.find(({ path }) => path.endsWith('/decide'))?.body).toEqual({
    action: 'publish',
    standing: '24h',
  });

  await request.getByRole('button', { name: 'Open' }).click();
  await expect(jonas.getByText('#incidents · v1')).toBeVisible();
  const page = jonas.frameLocator('iframe[title="Buoys"]');
  // The heading is a bare "…" until a message with the viewer arrives, so his name in it proves
  // that the page's greeting was answered.
  await expect(page.getByRole('heading')).toHaveText(/^Ahoy, Jonas/);
  // A page that has only just come takes no tap.
  await jonas.waitForTimeout(600);
  await page.getByRole('button', { name: 'Renew' }).click();
  // The log shows type, id, theme and entity of each message. The page greeted twice but "init
  // light." stands there once, so the second greeting brought no second start. The token carries
  // the id `mine` that the button sent.
  await expect(page.getByRole('log')).toHaveText('init light. token mine. ');
  // The event comes from the server and reaches the page as `records-changed`, with the entity as
  // its last word.
  await door.call('push', {
    event: { type: 'app.records.changed', appId: id, env: 'live', entity: 'buoys', ids: [] },
  });
  await expect(page.getByRole('log')).toHaveText('init light. token mine. records-changed buoys. ');
  await jonas.emulateMedia({ colorScheme: 'dark' });
  await expect(page.getByRole('log')).toHaveText(/theme dark\. $/);

  // The app can't lead to another page, and starts over when the person comes back to it.
  await page.getByRole('link', { name: 'Weather' }).click();
  await expect(jonas.getByText('This app tried to open another page')).toBeVisible();
  await expect(jonas.getByText('https://harbor.example/weather')).toBeVisible();
  await press(jonas, 'Back to the app');
  // The whole log is compared: a page that had merely been uncovered would still show its earlier
  // lines. It starts dark because the colour scheme was changed before.
  await expect(page.getByRole('log')).toHaveText('init dark. ');
});

test('an opened preview stays through the publishing, and gives way to the live app', async ({
  person,
  door,
}) => {
  const jonas = await person('jonas', '/room/room_incidents');
  const id = await build(door, 'Buoys');
  await card(jonas, 'Buoys: Pilot asks to publish a new version')
    .getByRole('button', { name: 'Preview' })
    .click();
  const note = jonas.frameLocator('iframe[title="Buoys"]').getByLabel('Note');
  // This text lives nowhere but in the open page. As long as it stands, the page was not loaded
  // again, and once it is gone a new page has taken its place.
  await note.fill('Seven of them');

  const apps: { id: string; pendingRequestId: string }[] = await door.as('jonas', 'GET', '/api/apps');
  const request = apps.find((app) => app.id === id)?.pendingRequestId;
  // The decision is made outside the preview, so the open preview has to learn of it and offer the
  // live app by itself.
  await door.as('jonas', 'POST', `/api/app-publish-requests/${request}/decide`, { action: 'publish' });
  const toLive = jonas.getByRole('button', { name: 'See the live app' });
  await expect(toLive).toBeVisible();
  await expect(note).toHaveValue('Seven of them');

  await toLive.click();
  await expect(jonas.getByText('#incidents · v1')).toBeVisible();
  await expect(note).toHaveValue('');
  await expect(jonas.getByText(/^This is the draft/)).toHaveCount(0);
  const calls: { path: string; body: unknown }[] = await door.call('calls');
  // The preview was launched too, so the last launch is the one to look at.
  expect(calls.findLast(({ path }) => path.endsWith('/launch'))?.body).toEqual({ draft: false });
});

test("an app's page that didn't load is launched anew", async ({ person }) => {
  const jonas = await person('jonas', '/apps');
  // Just the first load fails. The second attempt gets through to the real page.
  await jonas.route('**/app-view/**', (route) => route.fulfill({ status: 502 }), { times: 1 });
  await press(jonas, /^Duty roster/);
  await expect(jonas.getByText("The app's page didn't load.")).toBeVisible();
  await press(jonas, 'Try again');
  await expect(jonas.frameLocator('iframe[title="Duty roster"]').locator('body')).toContainText(/\w/);
});

test('only whoever asked for a move decides about it', async ({ person }) => {
  const place = '/room/room_marketing?message=msg_posters-move';
  const hugo = await person('hugo', place);
  const ana = await person('ana', place);
  const request = (page: Page) =>
    page.getByRole('group', { name: 'Posters on the quays: Scout asks to move it' });
  // Both look at the same card. Hugo reads whom it waits for and has no buttons, and his open page
  // has to show the result of Ana's decision.
  await expect(request(hugo).getByText('Waiting for Ana Lima')).toBeVisible();
  await expect(request(hugo).getByRole('button')).toHaveCount(0);
  await request(ana).getByRole('button', { name: 'Move' }).click();
  await expect(request(hugo).getByText(/^Moved from #marketing to #general/)).toBeVisible();
});

test('apps that could not be loaded are not said to be gone', async ({ person, door }) => {
  // The failure is repeated 99 times so that no repeated attempt of the page gets through and
  // hides the message.
  await door.next({
    path: '/api/apps',
    status: 503,
    body: { error: 'The apps are being moved.' },
    times: 99,
  });
  const jonas = await person('jonas', '/apps');
  await expect(jonas.getByText('The apps are being moved.')).toBeVisible();
  await expect(jonas.getByText(/you can open|No apps yet/)).toHaveCount(0);
  // Opened directly, an app that isn't in a loaded list could be taken for a deleted one. The page
  // has to show the error instead.
  await jonas.goto(new URL('/apps/app_roster', jonas.url()).href);
  await expect(jonas.getByText('The apps are being moved.')).toBeVisible();
});

test('an app that was built while the phone was away is there when it is back', async ({ person, door }) => {
  const jonas = await person('jonas', '/apps');
  await expect(jonas.getByRole('button', { name: 'Duty roster' })).toBeVisible();
  // The connection is cut before the app is built, so its event is missed. When sockets are let in
  // again, the list has to catch up by itself, and the long timeout leaves room for the
  // reconnecting.
  await door.call('sockets', { drop: true, refuse: true });
  await build(door, 'Buoys');
  await door.call('sockets', { refuse: false });
  await expect(jonas.getByRole('button', { name: /^Buoys/ })).toContainText('A new version waits for you', {
    timeout: 25_000,
  });
});

test('a double tap on an app opens it and changes nothing in it', async ({ person, door }) => {
  const page = await person('ana', '/apps');
  // The place is measured once, while the list shows, and used for all the taps. The second tap
  // therefore falls on whatever the opened app has put there.
  const place = await middleOf(page.getByRole('button', { name: /^Lines on 3\.0/ }));
  const changes = async () => {
    const calls: { method: string; path: string }[] = await door.call('calls');
    return calls.filter(({ method, path }) => method === 'PATCH' && path.startsWith('/api/app-records/'))
      .length;
  };
  await tapQuickly(page, place, 2, 230);
  // A stray change would take a moment to arrive, so zero is counted after a pause.
  await page.waitForTimeout(1000);
  expect(await changes()).toBe(0);
  // A line of the app stands there.
  await takesTaps(page.locator('iframe'));
  // The same place, tapped once the frame takes taps, does make one change. Without this the zero
  // above could mean that nothing there reacts at all.
  await tapQuickly(page, place);
  await expect.poll(changes).toBe(1);
});
