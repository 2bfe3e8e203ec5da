/*
 * Tests of linking the workspace to things outside it: computers, connections granted to agents,
 * services that deliver news, and GitHub. They check what is shown once and then kept back, and
 * how each page behaves when a request is held, refused or lost. `door` holds an answer until it
 * is released under the same name, which gives the test time to look at the state in between.
 * GitHub's sign-in runs in a window of its own, handled by `signIn`.
 */
import type { Page } from '@playwright/test';
import { press, pull } from './steps';
import { expect, test } from './test';

test('a computer is named, told its commands once, and comes online', async ({ person, door }) => {
  // The list's answer is held back so that the loading state stays long enough to be seen. This
  // has to be set before the page asks for it.
  await door.next({ method: 'GET', path: '/api/gateways', hold: 'computers' });
  const hugo = await person('hugo', '/computers?add=1');
  await expect(hugo.getByLabel('Loading computers')).toBeVisible();
  await door.call('release', { hold: 'computers' });
  const sheet = hugo.getByRole('dialog');
  const make = sheet.getByRole('button', { name: 'Make the commands' });
  // A name of spaces counts as no name.
  await sheet.getByLabel('Computer name').fill('   ');
  await expect(make).toBeDisabled();
  await sheet.getByLabel('Computer name').fill(' Boathouse Mac ');
  // The method matters here, because the list of computers is loaded from the same path with GET.
  await door.next({ method: 'POST', path: '/api/gateways', status: 503, body: { error: 'Not right now.' } });
  await make.click();
  await expect(sheet.getByRole('alert')).toHaveText('Not right now.');
  // Pressed again without retyping: the failure must leave the name in the field.
  await make.click();
  // The spaces typed around the name are gone. One at its end would show before the full stop and
  // break the match.
  await expect(sheet.getByText('Run these in the Terminal on Boathouse Mac.')).toBeVisible();
  await expect(sheet.getByText(/^wickloft-gateway connect .+ --token /)).toBeVisible();

  await sheet.getByLabel('Close').last().click();
  await expect(sheet).toHaveCount(0);
  await expect(hugo.getByText('Boathouse Mac')).toBeVisible();
  await expect(hugo.getByText('Online', { exact: true })).toBeVisible();
  await press(hugo, 'Add a computer');
  // Adding another computer starts from an empty field instead of showing the commands of the last
  // one again.
  await expect(sheet.getByLabel('Computer name')).toHaveValue('');
});

test("a connection is granted to somebody else's agent, and switched off without undoing others' changes", async ({
  person,
  door,
}) => {
  const ana = await person('ana', '/connections');
  await ana.getByRole('button', { name: 'Grant to an agent' }).first().click();
  const sheet = ana.getByRole('dialog', { name: 'Grant Timetables' });
  const grant = sheet.getByRole('button', { name: 'Grant', exact: true });
  // This agent runs on somebody else's computer, so the grant will need that person's consent as
  // well.
  await sheet.getByRole('radio', { name: 'Proof' }).click();
  await expect(sheet.getByText(/on Kemi's computer, so it waits for them to allow it\.$/)).toBeVisible();
  await sheet.getByRole('radio', { name: 'Only in some rooms' }).click();
  // Limiting the grant to some rooms without choosing one would grant nothing, so the button waits
  // for the first room.
  await expect(grant).toBeDisabled();
  await sheet.getByRole('checkbox', { name: '#general' }).click();
  const granting = '/api/connections/connection_timetables/grants/agent_proof';
  // The grant is held so that the sheet can be closed while it is under way. Its outcome has to be
  // announced all the same.
  await door.next({ method: 'PUT', path: granting, hold: 'granting' });
  await grant.click();
  await sheet.getByLabel('Close').last().click();
  await expect(sheet).toHaveCount(0);
  await door.call('release', { hold: 'granting' });
  await expect(ana.getByText('Granted. Kemi allows it on their computer first.')).toBeVisible();
  await expect(ana.getByText('Proof · #general')).toBeVisible();
  await expect(ana.getByText('Waits for Kemi to allow it on their computer')).toBeVisible();

  const description = 'Only the lines that sail this winter';
  // Jonas changes the description while Ana's page is open. Her switch must not write the old
  // description back.
  await door.as('jonas', 'PUT', '/api/connections/connection_timetables', { description });
  const use = ana.getByRole('switch', { name: 'Use Timetables' });
  await use.click();
  await expect(ana.getByText('Timetables is off: no run gets it')).toBeVisible();
  await expect(use).not.toBeChecked();
  await expect(ana.getByText(description)).toBeVisible();
  const calls: { method: string; path: string; body: { env: unknown; args: unknown } }[] =
    await door.call('calls');
  // Takes the latest call, because Jonas's change is a PUT to the same path. The grant is left
  // out, since its path ends in the agent.
  const sent = calls.findLast(
    ({ method, path }) => method === 'PUT' && path.endsWith('/connection_timetables'),
  );
  // Switching off has to send the arguments and the names of the variables along. For arrays
  // `toMatchObject` also compares the length, so a dropped or an extra entry fails.
  expect(sent?.body).toMatchObject({
    args: ['-y', 'tidetable-tools', '--read-only'],
    env: [{ key: 'TIMETABLE_TOKEN' }],
  });
});

test("a service's address is shown once, and its secret never", async ({ person }) => {
  const ana = await person('ana', '/feeds');
  const jira = ana.getByRole('group', { name: 'Jira' });
  await jira.getByRole('button', { name: 'Make the URL' }).click();
  const url = jira.getByText(/^http.+\/api\/hooks\/feeds\//);
  // Read now, because the page won't show the full address again. Its last four characters are
  // compared after the reload.
  const address = (await url.textContent()) ?? '';
  await expect(jira.getByText(/^In Jira: /)).toBeVisible();
  // Saved with spaces around it, while the delivery below uses "harbour". That one is accepted
  // only if the spaces were cut off.
  await jira.getByLabel('Jira signing secret').fill(' harbour ');
  await jira.getByRole('button', { name: 'Save' }).click();
  await expect(jira.getByText('ready')).toBeVisible();
  await expect(jira.getByLabel('Jira signing secret')).toHaveValue('');

  const news = { secret: 'harbour', scope: 'OPS', text: 'OPS-7 is done' };
  // Plays the part of the service, which delivers straight to the address and not through the
  // page.
  await ana.request.post(address, { data: news });
  await ana.reload();
  await expect(jira.getByText('Last delivery just now')).toBeVisible();
  await expect(jira.getByText(`URL ending …${address.slice(-4)}`)).toBeVisible();
  // After the reload the ending is all that is left of the address.
  await expect(url).toHaveCount(0);
});

test('somebody signs in with GitHub, and a lost answer never says that it is not connected', async ({
  person,
  door,
}) => {
  const luca = await person('luca', '/home');
  const settings = '**/api/workspace/github';
  // Unlike `door.next`, this refuses every such request until `unroute`, so a page that tries
  // again by itself is refused too. The pattern ends at "github" and leaves the paths below it
  // alone.
  await luca.route(settings, (route) => route.fulfill({ status: 403, json: { error: 'Not right now.' } }));
  await luca.goto(new URL('/github', luca.url()).href);
  await expect(luca.getByText('Not right now.')).toBeVisible();
  // A refusal says nothing about the connection, so the page must show the error and not claim
  // that GitHub isn't connected.
  await expect(luca.getByText(/isn't connected/)).toHaveCount(0);
  await luca.unroute(settings);
  await pull(luca);
  await expect(luca.getByText('Not connected')).toBeVisible();

  // A window closed halfway must not block the page: the sign-in right after it has to work.
  const abandoned = luca.waitForEvent('popup');
  await press(luca, 'Connect GitHub');
  await (await abandoned).close();
  await signIn(luca, 'Connect to be identified only');
  await expect(luca.getByText(/^@.+ {2}Connected$/)).toBeVisible();
  // Being identified and letting buttons act are two separate consents, each with a sign-in of its
  // own.
  await signIn(luca, 'Let buttons act as me');
  await expect(luca.getByRole('button', { name: 'Stop acting as me' })).toBeVisible();
  const links = '/api/workspace/github/links';
  await door.next({ method: 'GET', path: links, status: 403, body: { error: 'Not right now.' } });
  await pull(luca);
  // The refresh failed, so what was known before has to stay on the screen.
  await expect(luca.getByRole('button', { name: 'Stop acting as me' })).toBeVisible();
});

/** Goes to GitHub and back. */
async function signIn(page: Page, button: string) {
  // The wait starts before the press, as the window could otherwise open unnoticed.
  const opened = page.waitForEvent('popup');
  await press(page, button);
  const github = await opened;
  await github.getByRole('button', { name: 'Allow' }).click();
  // Closing the window before this text appears could cut the sign-in short.
  await github.getByText(/^You're connected/).waitFor();
  await github.close();
}
