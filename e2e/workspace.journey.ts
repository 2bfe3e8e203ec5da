/*
 * Follows a signed-in person through what can change around them: the server fails or answers
 * late, messages arrive from elsewhere, rooms have to be joined, and access is taken away. Door
 * plays the server's part by answering in its place, holding answers, pushing events, dropping
 * sockets and writing as other people. The order matters in most tests, as a prepared answer must
 * be in place before the page makes the request it is meant for.
 */
import { press } from './steps';
import { expect, test } from './test';

test('someone whose server is away can try again or sign out', async ({ person, door }) => {
  // Two refusals cover the start and the first "Try again". The second try, after signing out was
  // cancelled, gets the real answer.
  await door.next({ path: '/api/me', status: 503, body: {}, times: 2 });
  const page = await person('ana', '/home');
  await expect(page.getByText("Can't reach your server.")).toBeVisible();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByText('The server answered 503.')).toBeVisible();

  await page.getByRole('button', { name: 'Sign out' }).click();
  const question = page.getByRole('alertdialog', { name: 'Sign out of Wickloft?' });
  await question.getByRole('button', { name: 'Cancel' }).click();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByRole('tab', { name: 'Home' })).toBeVisible();
});

test('a server may say late what it can do, and needn’t repeat it after a change', async ({
  person,
  door,
}) => {
  // Takes the capabilities out of the workspace, so that neither the first answer nor the later
  // event carries them. Only the held answer to /api/workspace can.
  const { capabilities: _, ...workspace } = await door.as('ana', 'GET', '/api/workspace');
  const me = await door.as('ana', 'GET', '/api/me');
  await door.next({ path: '/api/me', body: { ...me, workspace } });
  await door.next({ path: '/api/workspace', hold: 'start' });
  const page = await person('ana', '/knowledge');
  await expect(page.getByRole('progressbar')).toBeVisible();
  // As long as the server hasn't said what it can do, the page has to wait and must not call the
  // server too old.
  await expect(page.getByText('This needs a newer server')).toHaveCount(0);
  await door.call('release', { hold: 'start' });
  await expect(page.getByText('Dogs on board')).toBeVisible();

  // The event brings a new name but no capabilities. The app has to keep those it knows, or the
  // entry for Knowledge at the end would be gone.
  const event = { type: 'workspace.updated', workspace: { ...workspace, name: 'Harbor Crew' } };
  await door.call('push', { event, to: 'ana' });
  await press(page, 'Back');
  await expect(page.getByRole('button', { name: 'Harbor Crew, switch workspace' })).toBeVisible();
  await page.getByRole('tab', { name: 'You' }).click();
  await expect(page.getByRole('button', { name: /^Knowledge/ })).toBeVisible();
});

test('a message elsewhere is told, and a tap leads to it, unless the person wants quiet', async ({
  person,
  door,
}) => {
  const page = await person('ana', '/home');
  await expect(page.getByText('Live ·')).toBeVisible();
  // Until the rooms have loaded, the phone can't tell which messages there deserve a notice.
  await expect(page.getByRole('button', { name: /^# general/ })).toBeVisible();
  const say = (body: string, parentId?: string) => door.write('ben', 'room_general', body, parentId);
  const notice = page.getByRole('alert').filter({ hasText: 'Ben Okafor in #general' });

  const root = await say('@ana the ferry is in');
  await notice.click();
  await expect(page).toHaveURL(new RegExp(`/room/room_general\\?message=${root.id}$`));
  await page.goBack();

  const reply = await say('@ana and out again', root.id);
  await notice.click();
  // A reply leads into its thread, with the id of the root in the path and its own as the message
  // to show.
  await expect(page).toHaveURL(new RegExp(`/thread/${root.id}\\?room=room_general&message=${reply.id}$`));
  await page.goBack();

  await door.as('ana', 'PATCH', '/api/me', { status: { emoji: '🔕', text: '', expiresAt: null } });
  await say('@ana anyone?');
  // First waits until the message shows in the row of the room. Without that, the missing notice
  // could just mean that nothing had arrived yet.
  await expect(page.getByRole('button', { name: /^# general .*@ana anyone\?/ })).toBeVisible();
  await expect(notice).toBeHidden();
});

test('people and rooms that a message names open with a tap, a room after joining it', async ({
  person,
  door,
  server,
}) => {
  const page = await person('ana', '/room/room_general');
  await door.write('ben', 'room_general', '@mira rides too: #cycling');
  const room = page.getByRole('link', { name: 'Room cycling' });
  const question = page.getByRole('alertdialog', { name: 'Join #cycling?' });

  await room.click();
  await question.getByRole('button', { name: 'Cancel' }).click();
  // The second of three attempts: the first was cancelled, this one is refused, and the third is
  // held back. Each begins with the same link, so a failed attempt must leave it usable.
  await door.next({
    path: '/api/rooms/room_cycling/join',
    status: 409,
    body: { error: 'The room is full.' },
  });
  await room.click();
  await question.getByRole('button', { name: 'Join' }).click();
  await expect(page.getByText('The room is full.')).toBeVisible();

  await door.next({ path: '/api/rooms/room_cycling/join', hold: 'join' });
  await room.click();
  await question.getByRole('button', { name: 'Join' }).click();
  await press(page, 'Back');
  await expect(page).toHaveURL(`${server.url}/home`);
  // Waits for the answer from before the release on, and below for its end, so that the steps
  // after it run with the joining done. The late answer must not pull the person away from home.
  const answered = page.waitForResponse(/cycling.join/);
  await door.call('release', { hold: 'join' });
  await (await answered).finished();
  await page.getByRole('button', { name: /^# general/ }).click();
  // This time no question is answered: the joining counted although the person had left, so the
  // link opens the room at once.
  await room.click();
  await expect(page).toHaveURL(`${server.url}/room/room_cycling`);

  await page.goBack();
  await page.getByRole('link', { name: '@Mira' }).last().click();
  await expect(page).toHaveURL(/\/person\//);
});

test('whoever was signed out on the server is asked to sign in again', async ({ person, door }) => {
  const page = await person('hugo', '/room/room_general');
  await expect(page.getByLabel('Message #general')).toBeVisible();
  // Sets up the list in the loaded page. The entry read at the end is then the last thing that was
  // asked of the phone.
  await page.evaluate(() => {
    window.wickloftTest = { asked: [] };
  });
  await door.call('revoke', { handle: 'hugo' });
  await expect(page.getByText('Welcome back.')).toBeVisible();
  const badge = await page.evaluate(() => window.wickloftTest?.asked?.at(-1));
  // Signing out has to end with the badge at 0, or the icon would go on counting messages for
  // nobody.
  expect(badge).toEqual({ service: 'badge', detail: 0 });
});

test('whoever was removed from their only workspace is led to another', async ({ person, door }) => {
  const page = await person('hugo', '/home');
  await expect(page.getByText('Live ·')).toBeVisible();
  const me = await door.as('hugo', 'GET', '/api/me');
  // Only the answers change, not the membership itself. They are prepared nine times, as the app
  // may ask more than once after the dropped sockets made it connect again.
  await door.next({
    path: '/api/me',
    body: { ...me, member: null, workspace: null, workspaces: [] },
    times: 9,
  });
  await door.call('sockets', { drop: true });
  await expect(page.getByText('Join your team, or start one.')).toBeVisible();
});
