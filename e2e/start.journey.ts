/*
 * Covers the way into the app: choosing a server, signing in or up, the steps that follow for a
 * newcomer, and getting out or back when one of them fails. `signUp` builds on `chooseServer` and
 * ends with a new account, from where a test goes on by itself. Prepared answers, held requests
 * and cut connections are set up just before the press that is to meet them. The tests with a
 * second server or workspace check where a person ends up once a place is lost.
 */
import type { Page } from '@playwright/test';
import { startServer } from '../server/start';
import { loseAnswer, press } from './steps';
import { Door, expect, test } from './test';

async function removeLuca(door: Door) {
  const members: { id: string; handle: string }[] = await door.as('ana', 'GET', '/api/members');
  // If nobody has that handle, the request goes out for an id "nobody" and the test fails later,
  // where it waits for the effect.
  const { id } = members.find(({ handle }) => handle === 'luca') ?? { id: 'nobody' };
  await door.as('ana', 'DELETE', `/api/workspace/members/${id}`);
}

async function chooseServer(page: Page, url: string) {
  await page.getByLabel('Server address').fill(url.replace('http://', ''));
  await press(page, 'Continue');
}

async function signUp(page: Page, url: string) {
  await chooseServer(page, url);
  await page.getByRole('tab', { name: 'Create account' }).click();
  await page.getByLabel('Your name').fill('Nora Vale');
  await page.getByLabel('Email').fill('nora@lantern.example');
  // Seven characters, one too few. The next password has eight and enables the button.
  await page.getByLabel('Password').fill('seven77');
  await expect(page.getByRole('button', { name: 'Create account' })).toBeDisabled();
  await page.getByLabel('Password').fill('eight888');
  await press(page, 'Create account');
}

test('the first start says what is wrong with an address, and signs in at a right one', async ({
  newcomer,
  server,
  door,
}) => {
  const page = await newcomer();
  const address = page.getByLabel('Server address');
  const told = page.getByRole('alert');
  const after = 'Check the address with whoever set it up.';

  await expect(page.getByRole('button', { name: 'Continue' })).toBeDisabled();
  // A blank text, plain http to a public name, and a port where nothing is expected to answer. The
  // last is typed with a slash that the message leaves out.
  for (const [typed, reason] of [
    ['   ', "That doesn't look like a server address."],
    [
      'http://team.example',
      'Only addresses on this computer or your local network can use http. Use https for anything else.',
    ],
    ['localhost:1/', "Can't reach localhost:1. Check the address and your connection."],
  ] as const) {
    await address.fill(typed);
    // Typing must clear the former complaint, so that the one read after Enter belongs to the new
    // address.
    await expect(told).toBeHidden();
    await address.press('Enter');
    await expect(told).toHaveText(`${reason} ${after}`);
  }

  await door.next({ path: '/api/server', html: '<h1>Hotel Lagoon</h1>' });
  await chooseServer(page, server.url);
  await expect(told).toHaveText(`That address answered, but it isn't a Wickloft server. ${after}`);

  // The address is still in its field, and the prepared page was used up, so the same press now
  // reaches the real answer.
  await press(page, 'Continue');
  await page.getByLabel('Email').fill('ana@harbor.example');
  await page.getByLabel('Password').fill('not hers');
  await page.getByLabel('Password').press('Enter');
  await expect(told).toHaveText("That email and password don't match.");
  // An answer that succeeds but names no member must not sign anybody in.
  await door.next({ path: '/api/auth/login', body: { token: 'a token and nobody' } });
  await press(page, 'Sign in');
  await expect(told).toHaveText("That didn't work. Try again.");
  await page.getByLabel('Password').fill('wickloft-demo');
  await press(page, 'Sign in');
  await expect(page.getByRole('tab', { name: 'Home' })).toBeVisible();

  // Whoever is signed in has no business at the choice of a server and is sent home.
  await page.goto(`${server.url}/server`);
  await expect(page).toHaveURL(`${server.url}/home`);
});

test('going back from the sign-in forgets the server', async ({ newcomer, server }) => {
  const page = await newcomer();
  // The first round goes back and then opens the app anew, the second reloads at the sign-in and
  // then goes back. The server must be forgotten either way, whether it was just chosen or
  // restored from what was stored.
  for (const restarted of [false, true]) {
    await chooseServer(page, server.url);
    await expect(page.getByRole('tab', { name: 'Sign in' })).toBeVisible();
    if (restarted) await page.reload();
    await press(page, 'Back');
    if (!restarted) await page.goto(server.url);
    await expect(page.getByLabel('Server address')).toHaveValue('');
  }
});

test('whoever goes back while signing in stays signed out', async ({ newcomer, server, door }) => {
  const page = await newcomer();
  await chooseServer(page, server.url);
  await page.getByLabel('Email').fill('ana@harbor.example');
  await page.getByLabel('Password').fill('wickloft-demo');
  await door.next({ path: '/api/auth/login', hold: 'login' });
  await press(page, 'Sign in');
  await press(page, 'Back');
  // Listens before the release, since the answer could otherwise pass unnoticed. Only when it has
  // come in full does the app get opened anew, to see whether it signed somebody in after all.
  const answered = page.waitForResponse(/login/);
  await door.call('release', { hold: 'login' });
  await (await answered).finished();
  await page.goto(server.url);
  await expect(page.getByLabel('Server address')).toHaveValue('');
});

test('someone who is signed in adds a further server, is at home there, and finds back when removed', async ({
  person,
  server,
}) => {
  // Port 0 lets the system pick a free one, so this server can run beside that of the test.
  const other = await startServer({ port: 0, testing: true });
  const page = await person('ana', '/home');
  await press(page, /^Harbor Studio/);
  await page.getByText('Add another server').click();
  await chooseServer(page, other.url);
  await page.getByLabel('Email').fill('luca@harbor.example');
  await page.getByLabel('Password').fill('wickloft-demo');
  await press(page, 'Sign in');

  await expect(page.getByText(`Live · ${other.url.replace('http://', '')}`)).toBeVisible();
  await page.goBack();
  // The page itself is still served from the first address, whichever server it talks to. One step
  // back must not lead into the sign-in again.
  await expect(page).toHaveURL(`${server.url}/home`);

  // Needs a `Door` of its own, because the account was removed on the second server and the
  // fixture's `door` leads to the first.
  await removeLuca(new Door(other.url));
  await expect(page.getByText('Join your team, or start one.')).toBeVisible();
  await expect(page.getByText('You were removed from Harbor Studio, or it was deleted.')).toBeVisible();
  await press(page, 'Back');
  // Back leads to the account on the first server, which is still signed in.
  await expect(page.getByText(`Live · ${server.url.replace('http://', '')}`)).toBeVisible();

  await press(page, /^Harbor Studio/);
  await press(page, 'Join or create a workspace');
  await expect(page.getByText('Join your team, or start one.')).toBeVisible();
  await press(page, 'Back');
  await expect(page.getByText(`Live · ${server.url.replace('http://', '')}`)).toBeVisible();
  await other.close();
});

test('back leads out of a workspace that cannot be reached, and losing one leads home in the next', async ({
  person,
  door,
}) => {
  // Made before the page opens, so that Luca has a second workspace to switch to and, later, to
  // fall back on.
  await door.as('luca', 'POST', '/api/workspaces', { name: 'Rowing Club' });
  const page = await person('luca', '/home');
  await press(page, /^Harbor Studio/);
  // Cut before the switch, so nothing of the other workspace can be loaded.
  await page.context().setOffline(true);
  await press(page, /Rowing Club/);
  await expect(page.getByText("Can't reach your server.")).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(page.getByRole('button', { name: /^Harbor Studio/ })).toBeVisible();
  await page.context().setOffline(false);

  await press(page, /^# general/);
  await expect(page.getByLabel('Message #general')).toBeVisible();
  // Luca is inside a room of the workspace that he loses here, so the app has to leave the room as
  // well as change the workspace.
  await removeLuca(door);
  await expect(page.getByRole('button', { name: /Rowing Club/ })).toBeVisible();
});

test('a production build connects over https only', async ({ newcomer, server }) => {
  const page = await newcomer();
  // Such a script runs at each later load, ahead of the page's own. The page is already open,
  // hence the reload.
  await page.addInitScript(() => {
    window.wickloftTest = { device: { variant: 'production' } };
  });
  await page.reload();
  await chooseServer(page, server.url);
  await expect(page.getByRole('alert')).toContainText('Wickloft only connects to servers over https.');
});

test('a newcomer makes a workspace, invites, connects a computer and greets a first agent', async ({
  newcomer,
  server,
  door,
}) => {
  const page = await newcomer();
  await signUp(page, server.url);

  await page.getByLabel('What you do').fill('Lamps');
  await press(page, 'Continue');
  await page.getByRole('radio', { name: 'Create a new workspace' }).click();
  await page.getByLabel('Workspace name').fill('Lantern');
  // The server makes it, and its answer gets lost.
  let lost = false;
  await page.route('**/api/workspaces', async (route) => {
    // Only the first POST is cut off. The flag is set before the first `await`, so a repeated
    // request passes even if it comes while this one is still being handled.
    if (lost || route.request().method() !== 'POST') return route.continue();
    lost = true;
    // Sends the request on to the server, so the workspace exists by the time the page sees a
    // failure.
    await route.fetch();
    await route.abort();
  });
  await press(page, 'Create workspace');

  await expect(page.getByText('Who else is in Lantern?')).toBeVisible();
  await page.getByLabel('Teammate 1 email').fill('sam@lantern.example');
  // Not counted: the button below offers one invite, not two.
  await page.getByLabel('Teammate 2 email').fill('not an address');
  await door.next({
    path: '/api/workspace/invites',
    body: { sent: [], failed: ['sam@lantern.example'] },
  });
  await press(page, 'Send 1 invite');
  await expect(page.getByText("Sent 0; couldn't send to sam@lantern.example")).toBeVisible();

  const { member, workspaces } = await door.as('nora', 'GET', '/api/me');
  expect(member.title).toBe('Lamps');
  // Two would mean that the repeated request had made another workspace after the lost answer.
  expect(workspaces).toHaveLength(1);
  const { gateway } = await door.as('nora', 'POST', '/api/gateways', { name: 'Lamp post' });
  // Both are online, but the first belongs to somebody else. The page has to pass over it and name
  // the person's own computer.
  await door.next({
    path: '/api/gateways',
    body: [
      { ...gateway, online: true, name: 'Their Mac', ownerMemberId: 'somebody' },
      { ...gateway, online: true },
    ],
  });
  await expect(page.getByText('Lamp post is connected.')).toBeVisible();
  await press(page, 'Continue');

  await page.getByRole('radio', { name: 'Scout · Research' }).click();
  // The same loss again, now for the agent. It must exist once in the end.
  await loseAnswer(page, /\/api\/agents$/);
  await press(page, 'Create Scout');
  await press(page, 'Send it');
  await expect(page).toHaveURL(/\/room\//);
  const [general] = await door.as('nora', 'GET', '/api/conversations');
  const messages = await door.as('nora', 'GET', `/api/rooms/${general.id}/messages`);
  // A second agent would have another handle.
  expect(JSON.stringify(messages)).toContain('@scout what can you help us with?');

  // Back from the room leads home and not into the finished steps.
  await page.goBack();
  await expect(page.getByRole('tab', { name: 'Home' })).toBeVisible();
});

test('onboarding goes on after the app was closed half-way', async ({ newcomer, server, door }) => {
  const { inviteCode } = await door.as('ana', 'GET', '/api/workspace');
  const page = await newcomer();
  // The address carries an invite path, so the server has to be found in spite of what follows the
  // host.
  await signUp(page, `${server.url}/join/${inviteCode}`);
  await expect(page.getByText('1/6')).toBeVisible();

  await page.reload();
  // Nothing was filled in before the reload, yet the first step isn't shown again.
  await expect(page.getByText('2/6')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Back' })).toBeHidden();
  // With no way back from here, Escape offers to sign out. Cancel has to leave the step as it was.
  await page.keyboard.press('Escape');
  await expect(page.getByRole('alertdialog', { name: 'Sign out of Wickloft?' })).toBeVisible();
  await press(page, 'Cancel');
  await page.getByRole('radio', { name: 'I have an invite code' }).click();
  await page.getByLabel('Invite code').fill('nowhere');
  await press(page, 'Join workspace');
  await expect(page.getByRole('alert')).toHaveText(
    "That code doesn't work. Ask your teammate for a new one.",
  );
  // In small letters, because the case of a code must not matter.
  await page.getByLabel('Invite code').fill(inviteCode.toLowerCase());
  await press(page, 'Join workspace');

  await expect(page.getByText('4/6')).toBeVisible();
  await press(page, "I'll do this later");
  await expect(page.getByRole('tab', { name: 'Home' })).toBeVisible();
});
