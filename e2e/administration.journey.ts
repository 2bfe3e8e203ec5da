/*
 * Covers what members and owners administer: archived conversations, API tokens, the workspace
 * pause and the audit log. Several tests first make a request fail and check that the error is
 * shown instead of an empty or changed list, then repeat the action and see it succeed. Failures
 * come in two ways: a route on the page lasts until it is removed, while door.next is used up by
 * one request. Where a change must reach somebody else, the test opens a second member's page or
 * acts through door, and checks the effect there.
 */
import { press, pull, send } from './steps';
import { expect, NOW, test } from './test';

test('an archived group message is found, read and restored, and a lost list is no empty one', async ({
  person,
  door,
}) => {
  const ana = await person('ana', '/room/dm_testers');
  await press(ana, /Group · private/);
  await ana.getByRole('tab', { name: 'Settings' }).click();
  await press(ana, /^Archive conversation/);
  await expect(ana).toHaveURL(/\/home$/);

  const groups = '**/api/dms/archived';
  // This stays in force until unroute, so the list of groups fails however often the page asks.
  // The archived rooms come from elsewhere and must still be shown beside the error.
  await ana.route(groups, (route) => route.fulfill({ status: 503, json: { error: 'The tide is out.' } }));
  await press(ana, /^Archived/);
  await expect(ana.getByText('The tide is out.')).toBeVisible();
  await expect(ana.getByRole('button', { name: /#spring-offsite Archived/ })).toBeVisible();
  // The anchor at the start keeps out the "Restore Emi and Kemi" button, which contains the same
  // names.
  const group = ana.getByRole('button', { name: /^Emi and Kemi/ });
  await ana.unroute(groups);
  await pull(ana);
  await group.click();
  await expect(ana.getByText('Restore it to post.')).toBeVisible();
  await press(ana, 'Back');

  const path = '/api/dms/dm_testers/restore';
  // Refuses one restore. The row has to stay after it, or there would be nothing left to press for
  // the second try.
  await door.next({ method: 'POST', path, status: 500, body: { error: 'The lock is rusty.' } });
  const restore = ana.getByRole('button', { name: 'Restore Emi and Kemi' });
  await restore.click();
  await expect(ana.getByText('The lock is rusty.')).toBeVisible();
  await expect(group).toBeVisible();
  await restore.click();
  await expect(ana.getByText('Restored Emi and Kemi')).toBeVisible();
  await expect(group).toHaveCount(0);
  await door.write('kemi', 'dm_testers', 'We are back!');

  // From another device.
  await door.as('ana', 'POST', '/api/rooms/room_design/archive', {});
  // Nothing reloads or pulls this page, so the open list has to follow by itself what was done
  // through door.
  await expect(ana.getByRole('button', { name: /#design Archived/ })).toBeVisible();
  await door.as('ana', 'POST', '/api/rooms/room_design/restore', {});
  await expect(ana.getByRole('button', { name: /#design Archived/ })).toHaveCount(0);
});

test('a token is shown once, works for a script, and stops when it is revoked', async ({
  person,
  server,
}) => {
  const kemi = await person('kemi', '/api-tokens');
  await expect(kemi.getByText('No tokens yet. Make one to use the CLI or the API.')).toBeVisible();
  await press(kemi, 'New token');
  const make = kemi.getByRole('button', { name: 'Make token' });
  // Blanks alone don't count as a name. The space after "Test phones " is dropped as well, as the
  // quoted name below shows.
  await kemi.getByLabel('Token name').fill('   ');
  await expect(make).toBeDisabled();
  await kemi.getByLabel('Token name').fill('Test phones ');
  await kemi.getByRole('switch', { name: 'Every area' }).click();
  // Rooms is clicked twice and Files once, and both are among the areas of the finished token.
  for (const area of ['Rooms', 'Files', 'Rooms']) await kemi.getByRole('checkbox', { name: area }).click();
  // With the clock stopped, this press on "Done" counts as a second tap on "Make token", and does nothing.
  await kemi.clock.setFixedTime(NOW);
  await make.click();
  await press(kemi, 'Done');
  // A minute later a press on "Done" is no longer taken for a second tap. That the token still
  // shows below proves that the first press didn't close it.
  await kemi.clock.setSystemTime(NOW.getTime() + 60_000);

  await expect(
    kemi.getByText('“Test phones” is ready: read and write · messages, files, rooms.'),
  ).toBeVisible();
  // This is the one moment at which the whole token can be read from the page, so it is kept for
  // the calls and checks below.
  const secret = (await kemi.getByText(/^wkl_\w+$/).textContent()) ?? '';
  // Reading the clipboard back in the page needs this permission.
  await kemi.context().grantPermissions(['clipboard-read', 'clipboard-write']);
  await press(kemi, 'Copy the token');
  await expect(kemi.getByRole('button', { name: 'Copied' })).toBeVisible();
  expect(await kemi.evaluate(() => navigator.clipboard.readText())).toBe(secret);
  // The request comes from the test process and not from the page, so it has no session of Kemi's
  // to lean on. The token alone decides between 200 and, once revoked, 401.
  const call = async () => {
    const headers = { Authorization: `Bearer ${secret}` };
    return (await fetch(`${server.url}/api/conversations`, { headers })).status;
  };
  expect(await call()).toBe(200);

  await press(kemi, 'Done');
  await expect(kemi.getByText('Working · 1')).toBeVisible();
  // Once closed, the list shows just the last four characters. The whole token must be neither on
  // the page nor in its local storage.
  await expect(kemi.getByText(`wkl_…${secret.slice(-4)}`)).toBeVisible();
  await expect(kemi.getByText(secret)).toHaveCount(0);
  expect(await kemi.evaluate(() => JSON.stringify(localStorage))).not.toContain(secret);

  await press(kemi, 'Revoke Test phones');
  await press(kemi, 'Revoke it');
  await expect(kemi.getByText('Revoked “Test phones”')).toBeVisible();
  await expect(kemi.getByText(/Messages, Files, Rooms · Revoked /)).toBeVisible();
  expect(await call()).toBe(401);
});

test('an owner stops all tokens of the workspace at once', async ({ person, door }) => {
  const ana = await person('ana', '/api-tokens');
  await ana.getByRole('tab', { name: "Everyone's" }).click();
  await expect(ana.getByText('Luca Rossi · Monthly figures')).toBeVisible();
  const allow = ana.getByRole('switch', { name: 'Allow API tokens' });
  // The switch itself gets through, as "API tokens are off" shows. What fails is a request to the
  // list of tokens, and that error must not turn the switch back on.
  await door.next({
    path: '/api/workspace/api-tokens',
    status: 503,
    body: { error: 'The drawer is stuck.' },
  });
  await allow.click();
  await expect(ana.getByText('API tokens are off')).toBeVisible();
  await expect(ana.getByText('The drawer is stuck.')).toBeVisible();
  await expect(allow).not.toBeChecked();
  // Luca is no owner: his own token stays listed, but he can't make a new one and has no tab for
  // everyone's.
  const luca = await person('luca', '/api-tokens');
  await expect(luca.getByText(/A workspace owner turned API tokens off here/)).toBeVisible();
  await expect(luca.getByText('Monthly figures')).toBeVisible();
  await expect(luca.getByRole('button', { name: 'New token' })).toHaveCount(0);
  await expect(luca.getByRole('tab')).toHaveCount(0);
});

test("an owner pauses new starts, which holds other people's requests until the workspace carries on", async ({
  person,
}) => {
  const ana = await person('ana', '/you');
  const failing = { status: 503, json: { error: 'The log is wet.' } };
  // The star at the end also covers a query after the path.
  await ana.route('**/api/audit*', (route) => route.fulfill(failing));
  await press(ana, /^Audit and pause/);
  await expect(ana.getByText('The log is wet.')).toBeVisible();
  await expect(ana.getByText('Nothing recorded yet.')).toHaveCount(0);
  await ana.unroute('**/api/audit*');
  await pull(ana);
  await expect(ana.getByText('Jonas Weber declined a run')).toBeVisible();

  await ana.getByRole('switch', { name: 'Pause the workspace' }).click();
  await expect(ana.getByText('New starts are paused. Queued work waits.')).toBeVisible();
  await expect(ana.getByText(/^Since Today, 11:00 AM\. Requests wait until you resume/)).toBeVisible();
  // The pause is itself an entry in the log, and has to appear in view without a reload.
  await expect(ana.getByText('Ana Lima paused the workspace').first()).toBeInViewport();

  const ben = await person('ben', '/room/room_general');
  await send(ben, 'Message #general', '@scout when does the last boat leave?');
  // While paused, a request is accepted and waits. It isn't refused, and Ben needn't send it again
  // after the pause.
  await expect(ben.getByRole('button', { name: /^Scout is queued/ })).toBeVisible();

  await ana.getByRole('switch', { name: 'Pause the workspace' }).click();
  await expect(ana.getByText('The workspace carries on')).toBeVisible();
  // The agent's run starts only now and takes its time, hence the longer limit.
  await expect(ben.getByText('Scout is done')).toBeVisible({ timeout: 20_000 });
});

test('the audit log is read to its oldest entry, also when a page fails', async ({ person, door }) => {
  const ana = await person('ana', '/audit');
  const older = ana.getByRole('button', { name: 'Older' });
  // The log runs from new to old, so the last match is the oldest entry. It is looked up at the
  // end, when all pages are there.
  const oldest = ana.getByText('Ana Lima created a project').last();
  // Scrolls until "Older" comes into view. The button stands below the entries, and one turn of
  // the wheel may fall short.
  const toTheEnd = async () => {
    await ana.mouse.move(195, 500);
    await expect(async () => {
      await ana.mouse.wheel(0, 2000);
      await expect(older).toBeInViewport({ timeout: 300 });
    }).toPass();
  };
  await toTheEnd();
  await door.next({ path: '/api/audit', status: 500, body: { error: 'A page is missing.' } });
  await older.click();
  await expect(ana.getByText('A page is missing.')).toBeVisible();
  // The failed page left the button in place, and pressing it again asks for the same page. It
  // goes when no older page is left.
  await older.click();
  await expect(older).toHaveCount(0);
  await ana.mouse.wheel(0, 5000);
  await expect(oldest).toBeInViewport();
});
