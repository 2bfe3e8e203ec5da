/*
 * Walks through the profile page and the icon picker in a browser, with the phone's own services
 * played by `window.wickloftTest`. A test opens a page as a person, puts the phone's answers in
 * place with `onPhone`, and may change them later in the running page. Results are read in two
 * places: on the screen, and in the calls that the server noted, which `door` hands out. `door`
 * also prepares answers and turns features off, which has to happen before the page that needs
 * them is opened.
 */
import type { Page } from '@playwright/test';
import { press } from './steps';
import { type Door, expect, test } from './test';

interface Call {
  method: string;
  path: string;
  body: unknown;
}

/**
 * Matches the exact path but no particular method, so registering, changing and forgetting a phone
 * all turn up together for '/api/push/devices'.
 */
const callsOf = async (door: Door, path: string): Promise<Call[]> =>
  (await door.call('calls')).filter((call: Call) => call.path === path);

/** Starts the app anew on a phone whose services answer as given. */
async function onPhone(page: Page, answers: NonNullable<Window['wickloftTest']>) {
  // An init script runs before the page's own scripts, and again at each later navigation. The
  // page is open already when this is called, so the answers only take hold with the reload below.
  // Any later reload or `goto` puts the original answers back.
  await page.addInitScript((given) => {
    window.wickloftTest = given;
  }, answers);
  await page.reload();
}

/** The person leaves the app, changes the permission in the phone's settings, and comes back. */
const backFrom = (page: Page, permission: 'granted') =>
  page.evaluate((allowed) => {
    const show = (state: string) => {
      // An own property hides the browser's getter. It has to be configurable, or the second call,
      // with 'visible', would throw.
      Object.defineProperty(document, 'visibilityState', { value: state, configurable: true });
      document.dispatchEvent(new Event('visibilitychange'));
    };
    show('hidden');
    // Changed while the app is hidden, so that the new permission is there when the app hears that
    // it is visible again.
    if (window.wickloftTest?.push) window.wickloftTest.push.permission = allowed;
    show('visible');
  }, permission);

test('notifications that the phone denies are chosen nevertheless, and turned on in its settings', async ({
  person,
  door,
}) => {
  const page = await person('ana', '/you');
  await onPhone(page, {
    asked: [],
    push: { permission: 'denied', token: 'phone-1' },
    device: { pushProjectId: 'project' },
  });
  await expect(page.getByText('Notifications are off')).toBeVisible();
  // `toBeHidden` also passes for something that isn't on the page at all.
  await expect(page.getByRole('switch', { name: 'Push notifications' })).toBeHidden();

  await press(page, /^More notification settings/);
  const approvals = page.getByRole('switch', { name: 'Approvals' });
  await approvals.click();
  // The first click turns approvals off, so they were on before anybody chose. The phone is still
  // denied here; the choice has to last until it is registered.
  await expect(approvals).not.toBeChecked();
  const testing = page.getByRole('button', { name: 'Send a test notification' });
  await expect(testing).toBeDisabled();
  await press(page, 'Open Settings');
  // Only the names of the services are brought out of the page, as `evaluate` has to serialize
  // what it returns.
  const asked = await page.evaluate(() => window.wickloftTest?.asked?.map(({ service }) => service));
  expect(asked).toContain('settings');
  await press(page, 'OK');

  await backFrom(page, 'granted');
  await expect(page.getByRole('button', { name: 'Open Settings' })).toBeHidden();
  await testing.click();
  await expect(page.getByText('Sent. It should arrive in a few seconds.')).toBeVisible();
  const preview = page.getByRole('switch', { name: 'Show message text' });
  await preview.click();
  await expect(page.getByText('Notifications say who wrote, not what')).toBeVisible();
  // `toEqual` on the whole list fixes number and order: first the registration, which carries the
  // choice made while notifications were denied, then a change that names nothing but the preview.
  // The test notification has a path of its own and isn't among them. Polling is needed because
  // the screen may change before the call arrives.
  await expect
    .poll(async () => (await callsOf(door, '/api/push/devices')).map(({ body }) => body))
    .toEqual([
      expect.objectContaining({ prefs: expect.objectContaining({ approvals: false, messages: true }) }),
      { token: 'phone-1', prefs: { preview: false } },
    ]);

  await press(page, 'Back');
  const push = page.getByRole('switch', { name: 'Push notifications' });
  await expect(push).not.toBeChecked();
  await push.click();
  await expect(push).toBeChecked();
});

test('someone signs out after a second thought, and the server forgets this phone', async ({
  person,
  door,
  server,
}) => {
  const page = await person('ana', '/you');
  await onPhone(page, {
    push: { permission: 'granted', token: 'phone-2' },
    device: { pushProjectId: 'project' },
  });
  // Signing out can only make the server forget a phone that it knows, so the registration has to
  // arrive first.
  await expect.poll(() => callsOf(door, '/api/push/devices')).toHaveLength(1);
  const question = page.getByText('Sign out of Wickloft?');
  await press(page, 'Sign out');
  await press(page, 'Cancel');
  await expect(question).toBeHidden();
  await expect(page.getByText('Ana Lima')).toBeVisible();

  await press(page, 'Sign out');
  // The dialog's button has the same name as the one that opened it, so the search is confined to
  // the dialog.
  await page.getByRole('alertdialog').getByRole('button', { name: 'Sign out' }).click();
  await expect(page).toHaveURL(`${server.url}/sign-in`);
  await expect(page.getByLabel('Email')).toBeVisible();
  // Read once, without polling: the phone has to be forgotten by the time the sign-in form shows.
  expect(await callsOf(door, '/api/push/devices')).toContainEqual(
    expect.objectContaining({ method: 'DELETE', body: { token: 'phone-2' } }),
  );
  // Going back by address shows that the session has ended, and not just that the app moved to
  // another page.
  await page.goto(`${server.url}/you`);
  await expect(page.getByLabel('Email')).toBeVisible();
});

test('what waits in apps and automations is counted', async ({ person, door }) => {
  const app = { id: 'a', canManage: true, pendingRequestId: 'r' };
  // Both apps have a request pending, but only the first can be managed by this person, so the
  // count is 1 and not 2.
  await door.next({ path: '/api/apps', body: [app, { ...app, id: 'b', canManage: false }], times: 9 });
  const automation = { id: 'c', agentId: 'x', paused: false };
  // The first automation has no last run at all and doesn't count; the failed one makes it 1.
  const failed = { ...automation, id: 'd', lastRun: { status: 'failed' } };
  await door.next({ path: '/api/automations', body: [automation, failed], times: 9 });
  const page = await person('ana', '/you');
  await expect(page.getByRole('button', { name: /^Apps/ })).toContainText('1 new version waiting for you');
  await expect(page.getByRole('button', { name: /^Automations/ })).toContainText('1 needs a look');
});

test('a server is asked for nothing that it lacks', async ({ person, door }) => {
  const optional = ['apps', 'automations', 'knowledge', 'work-one', 'work-view', 'projects'];
  await door.call('features', { off: optional });
  const page = await person('ana', '/you');
  // Waiting for a row that does appear comes first. On a page that is still empty, the counts of
  // zero below would pass without proving anything.
  await expect(page.getByRole('button', { name: /^To-dos/ })).toContainText('open');
  // The word boundary keeps /^Work\b/ from matching a longer word, such as "Workspace".
  for (const name of [/^Apps/, /^Automations/, /^Knowledge/, /^Work\b/, /^Projects/]) {
    await expect(page.getByRole('button', { name })).toHaveCount(0);
  }
  for (const path of ['/api/apps', '/api/automations', '/api/knowledge']) {
    expect(await callsOf(door, path)).toEqual([]);
  }
});

test('another icon is chosen, and stays chosen when the phone refuses the next', async ({ person }) => {
  const page = await person('ana', '/app-icon');
  await expect(page.getByText("This phone can't change app icons.")).toBeVisible();
  await expect(page.getByRole('radio', { name: 'Ink' })).toBeDisabled();

  // A name of null means that the phone can change icons and still has the first one, which the
  // page shows as Signal.
  await onPhone(page, { icon: { name: null } });
  await expect(page.getByRole('radio', { name: 'Signal' })).toBeChecked();
  await page.getByRole('radio', { name: 'Ink' }).click();
  await expect(page.getByText('Icon set to Ink')).toBeVisible();
  // Taken away in the running page, without a reload, which would bring the answer back. From here
  // on the phone refuses, and the choice of Ink has to survive that.
  await page.evaluate(() => delete window.wickloftTest?.icon);
  await page.getByRole('radio', { name: 'Paper' }).click();
  await expect(page.getByRole('alert')).toContainText("This phone can't change app icons.");
  await expect(page.getByRole('radio', { name: 'Ink' })).toBeChecked();
});
