/*
 * Covers the care of a workspace: renewing its invite code, joining with one, changing its name
 * and purpose, and adding emoji. In most tests two people have their pages open side by side, and
 * what one does has to reach the other without a reload. Failures are prepared through door just
 * before the step they should hit, and its record of calls shows how often a request was really
 * made.
 */
import { press, pressAgain } from './steps';
import { type Door, expect, test } from './test';

/**
 * Compares the whole path, so calls to longer addresses or with another method don't count.
 */
const callsTo = async (door: Door, method: string, path: string) =>
  (await door.call('calls')).filter((call: { method: string; path: string }) => {
    return call.method === method && call.path === path;
  });

const PIXEL =
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==';

test('a new invite code is made once, lets a newcomer in, and the old one nobody', async ({
  person,
  newcomer,
  server,
  door,
}) => {
  const owner = await person('ana', '/invite');
  await expect(owner.getByText('People · 12')).toBeVisible();
  await press(owner, 'Make a new code');
  // The failure is put on the list of members, not on the making of the code. The count below then
  // shows that the repeated tap made no second code.
  await door.next({ path: '/api/members', status: 500, body: { error: 'One moment.' } });
  await pressAgain(owner);
  await expect(owner.getByText('One moment.')).toBeVisible();
  await press(owner, /^Tap again/);
  await expect(owner.getByText('New code made; the old one stopped working')).toBeVisible();
  expect(await callsTo(door, 'POST', '/api/workspace/invite-code')).toHaveLength(1);
  const code = (await owner.getByText(/^\w{4}-\w{4}$/).textContent()) ?? '';
  expect(code).not.toBe('HARB-2468');

  const email = 'nora@lantern.example';
  // Talks to the server directly, for someone who has no page yet. Without a token the spread adds
  // nothing, and the request goes out with no Authorization header.
  const post = async (path: string, body: object, token?: string) => {
    const headers = {
      'Content-Type': 'application/json',
      ...(token && { Authorization: `Bearer ${token}` }),
    };
    return (await fetch(server.url + path, { method: 'POST', headers, body: JSON.stringify(body) })).json();
  };
  const { token } = await post('/api/auth/signup', { name: 'Nora Vale', email, password: 'eight888' });
  // With a workspace of her own, the newcomer has something to stay in when she joins the second
  // one.
  await post('/api/workspaces', { name: 'Lantern' }, token);

  const page = await newcomer();
  await page.getByLabel('Server address').fill(server.url);
  await press(page, 'Continue');
  await page.getByLabel('Email').fill(email);
  await page.getByLabel('Password').fill('eight888');
  await press(page, 'Sign in');
  await press(page, /^Lantern/);
  await press(page, 'Join with an invite code');
  await expect(page.getByText('You stay in Lantern too.')).toBeVisible();
  const field = page.getByLabel('Invite code');
  await field.fill('harb-2468');
  await press(page, 'Join workspace');
  await expect(page.getByRole('alert')).toHaveText(
    "That code doesn't work. Ask your teammate for a new one.",
  );
  // The old code is refused, and what was typed stays in the field, turned into capitals.
  await expect(field).toHaveValue('HARB-2468');
  // Small letters and a space at either end must not matter: " abcd-1234 " has to work like
  // "ABCD-1234".
  await field.fill(` ${code.toLowerCase()} `);
  await press(page, 'Join workspace');
  await expect(page.getByText('Joined Harbor Studio')).toBeVisible();
  await expect(page.getByRole('button', { name: /^Harbor Studio/ })).toBeVisible();
  await expect(owner.getByText('People · 13')).toBeVisible();
});

test('whoever goes back while a code is looked up stays in their workspace', async ({ person, door }) => {
  const page = await person('ben', '/home');
  await press(page, /^Harbor Studio/);
  await press(page, 'Join with an invite code');
  await page.getByLabel('Invite code').fill('ROWS-1357');
  // Holds the answer until the person has gone back. The joining still counts and is told, but it
  // must not switch them to the other workspace.
  await door.next({ path: '/api/workspaces/join', hold: 'join' });
  await press(page, 'Join workspace');
  await press(page, 'Back');
  await expect(page.getByRole('tab', { name: 'Home' })).toBeVisible();
  await door.call('release', { hold: 'join' });
  await expect(page.getByText('Joined Rowing Club')).toBeVisible();
  await expect(page.getByRole('button', { name: /^Harbor Studio/ })).toBeVisible();
});

test('what an owner changes about the workspace shows to others, also after a refusal', async ({
  person,
  door,
}) => {
  // The phone asks again and again: the failures have to last until the test has seen the rest.
  await door.next({ path: '/api/workspace/settings', status: 500, body: {}, times: 50 });
  const [owner, ben] = await Promise.all([person('ana', '/workspace-settings'), person('ben', '/invite')]);
  await expect(owner.getByText(/^\d+ · [\d.]+ [KM]B$/)).toBeVisible();
  // The settings can't be loaded during this test, so three values show a dash. The form has to
  // work regardless.
  await expect(owner.getByText('—')).toHaveCount(3);

  const save = owner.getByRole('button', { name: 'Save' });
  await owner.getByLabel('Workspace name').fill(' Harbor Studio ');
  // Spaces around the same name are no change, so there is nothing to save.
  await expect(save).toBeDisabled();
  await owner.getByLabel("What it's for").fill('Ferries, and what floats.');
  await door.next({ method: 'PATCH', path: '/api/workspace', status: 409, body: { error: 'Not now.' } });
  await save.click();
  await expect(owner.getByText('Not now.')).toBeInViewport();
  // A refusal must not cost the person what they typed. The next save sends this text along with
  // the new name.
  await expect(owner.getByLabel("What it's for")).toHaveValue('Ferries, and what floats.');

  await owner.getByLabel('Workspace name').fill('Harbor & Daughters');
  await save.click();
  await expect(owner.getByText('Saved')).toBeVisible();
  await expect(save).toBeDisabled();
  await expect(ben.getByRole('heading').getByText('Harbor & Daughters')).toBeVisible();
  // Reads as somebody else, which proves that both fields reached the server and not only the
  // owner's own screen.
  expect(await door.as('ben', 'GET', '/api/workspace')).toMatchObject({
    name: 'Harbor & Daughters',
    description: 'Ferries, and what floats.',
  });
  await door.as('jonas', 'PATCH', '/api/workspace', { description: 'Only boats.' });
  // Everything was saved before, so the field holds no text of the owner's that a change by
  // somebody else could overwrite.
  await expect(owner.getByLabel("What it's for")).toHaveValue('Only boats.');
});

test('an emoji that an owner adds is written by others, until it is removed', async ({ person }) => {
  const [owner, ben] = await Promise.all([
    person('ana', '/workspace-settings'),
    person('ben', '/room/room_general'),
  ]);
  // Waits from before the press on, as the chooser may open at once.
  const chooser = owner.waitForEvent('filechooser');
  await press(owner, 'Add an emoji');
  // The name of the emoji comes from that of the file: "Party Parrot.png" becomes :party-parrot:,
  // in small letters, with a hyphen for the space and no ending.
  await (await chooser).setFiles({
    name: 'Party Parrot.png',
    mimeType: 'image/png',
    buffer: Buffer.from(PIXEL, 'base64'),
  });
  await expect(owner.getByText('Added :party-parrot:')).toBeVisible();

  await ben.getByLabel('Message #general').fill('Ahoy :party-parrot:');
  await press(ben, /^Send/);
  const drawn = ben.getByRole('img', { name: ':party-parrot:' });
  await expect(drawn).toBeVisible();

  // The delay lies between pressing and letting go, which turns the click into a long press of 800
  // milliseconds.
  await owner.getByLabel(':party-parrot:, by Ana. Long-press to remove.').click({ delay: 800 });
  await expect(owner.getByText('Removed :party-parrot:')).toBeVisible();
  await expect(owner.getByLabel(/^:party-parrot:, by/)).toHaveCount(0);
  // The message was sent while the emoji existed, and still the picture has to vanish from it on
  // the other person's page.
  await expect(drawn).toHaveCount(0);
});
