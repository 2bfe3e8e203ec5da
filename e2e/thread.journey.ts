/*
 * Takes threads through lost connections, late or failing answers, deletion and public sharing.
 * Trouble comes from two sides: the `door` changes how the server behaves, while routes on the
 * page lose or rewrite answers on their way. Such a rule has to stand before the step that makes
 * the call. In the sharing tests a newcomer, who is not signed in, opens the link, so what shows
 * there is what the public gets.
 */
import { loseAnswer, press, reconnect, send } from './steps';
import { expect, test } from './test';

test('a thread survives a lost connection', async ({ person, door }) => {
  const page = await person('ana', '/room/room_general');
  // The wheel turns whatever lies under the mouse, so the pointer has to be over the messages
  // first.
  await page.getByText('I knew it.').hover();
  await page.mouse.wheel(0, -600);
  await page.getByRole('button', { name: '3 replies, open thread' }).click();
  await expect(page.getByText('in #general · 3 replies')).toBeVisible();
  const rootId = new URL(page.url()).pathname.split('/').at(-1);

  // `drop` ends the connections there are and `refuse` keeps new ones out, so Ben's reply cannot
  // arrive live. Refusal must end before `reconnect`, or the new try would fail too.
  await door.call('sockets', { drop: true, refuse: true });
  await expect(page.getByLabel('Offline · sending is paused').last()).toBeVisible();
  await door.write('ben', 'room_general', 'Written while you were away', rootId);
  await door.call('sockets', { refuse: false });
  await reconnect(page);
  await expect(page.getByText('Written while you were away')).toBeVisible();
  await expect(page.getByText('in #general · 4 replies')).toBeVisible();

  await send(page, 'Reply in thread', 'And I am back');
  await expect(page.getByText('in #general · 5 replies')).toBeVisible();
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page.getByText('And I am back')).toHaveCount(0);
  await expect(page.getByRole('button', { name: '5 replies, open thread' })).toBeVisible();
});

test('a thread that could not be loaded opens once the connection is back', async ({ person, door }) => {
  await door.call('sockets', { refuse: true });
  await door.next({ path: '/api/messages/msg_general-2/thread', status: 503 });
  const page = await person('ana', '/thread/msg_general-2?room=room_general');
  await expect(page.getByText("Couldn't open it")).toBeVisible();
  // Nobody presses anything from here on. The longer limit leaves the app time to come back and
  // load the thread by itself.
  await door.call('sockets', { refuse: false });
  await expect(page.getByText('in #general · 2 replies')).toBeVisible({ timeout: 15_000 });
  await expect(page.getByText('2 replies', { exact: true })).toBeVisible();
});

test('a thread that opens before the team is known still tells whom it mentions', async ({
  person,
  door,
}) => {
  // The thread arrives up to a second before the members do, so the mention has to turn into a
  // link afterwards.
  await door.next({ path: '/api/members', delayMs: 1000 });
  const page = await person('ana', '/thread/msg_leads-3?room=room_leads');
  await expect(page.getByRole('link', { name: '@ledger' })).toBeVisible();
});

test('a thread opened by one of its replies shows there, with what was typed before it came', async ({
  person,
  door,
  server,
}) => {
  const { id: rootId } = await door.write('ben', 'room_general', 'Which boat?');
  const { id } = await door.write('kemi', 'room_general', 'The red one?', rootId);
  // Holds the thread back long enough to type a reply. When it comes, the address changes from the
  // reply's id to the root's, with the reply as `message`, and the draft must survive that change.
  await door.next({ path: `/api/messages/${id}/thread`, delayMs: 3000 });
  const page = await person('ana', `/thread/${id}?room=room_general`);
  await page.getByLabel('Reply in thread').fill('The blue');
  await expect(page).toHaveURL(`${server.url}/thread/${rootId}?room=room_general&message=${id}`);
  await expect(page.getByText('The red one?')).toBeVisible();
  await expect(page.getByText('Which boat?')).toBeVisible();
  await expect(page.getByLabel('Reply in thread')).toHaveValue('The blue');
  // Should the phone repeat a call without end, the test notices within this time.
  await page.waitForTimeout(1000);
});

test('an open thread says that its message was deleted, also when that happened meanwhile', async ({
  person,
  door,
}) => {
  // Hands back `remove` without calling it, so that the test chooses whether the deletion happens
  // while the phone is connected or cut off.
  const opened = async (body: string) => {
    const { id } = await door.write('ben', 'room_general', body);
    const page = await person('ana', `/thread/${id}?room=room_general`);
    await expect(page.getByText(body)).toBeVisible();
    return { page, remove: () => door.as('ben', 'DELETE', `/api/messages/${id}`) };
  };
  const live = await opened('Gone before your eyes');
  await live.remove();
  await expect(live.page.getByText('Message deleted')).toBeVisible();

  const asleep = await opened('Gone behind your back');
  await door.call('sockets', { drop: true, refuse: true });
  await asleep.remove();
  await door.call('sockets', { refuse: false });
  await expect(asleep.page.getByText('Message deleted')).toBeVisible({ timeout: 15_000 });
});

test('a public link to a private thread is made, read and revoked', async ({ person, newcomer }) => {
  const page = await person('ana', '/thread/msg_leads-3?room=room_leads');
  await page.getByRole('button', { name: 'Share this thread publicly' }).click();
  const sheet = page.getByRole('dialog');
  const make = sheet.getByRole('button', { name: 'Make the link' });
  await expect(sheet.getByText(/This thread is in leads, a private place\./)).toBeVisible();
  await expect(make).toBeDisabled();
  await sheet.getByRole('checkbox', { name: 'I understand, make it public' }).click();
  // Other servers write times in another way.
  await page.route(/\/public-links$/, async (route) => {
    // An hour such as 11:00:00.000Z becomes 11:00:00+00:00, the same moment written differently;
    // the expiry must still be worked out as 8 days.
    const answer = await route.fetch();
    await route.fulfill({ body: (await answer.text()).replaceAll('.000Z', '+00:00') });
  });
  // Playwright asks the route added last first, so this one takes the next call and the one above
  // gets those after it. The server has made the link by then, and trying again must not make a
  // second.
  await loseAnswer(page, /\/public-links$/);
  await make.click();
  await expect(sheet.getByText('The link is ready: expires in 8 days.')).toBeVisible();
  const address = (await sheet.getByText(/^http/).textContent()) ?? '';

  const stranger = await newcomer();
  await stranger.goto(address);
  await expect(stranger.getByText('Somebody for nights, please.')).toBeVisible();

  await sheet.getByRole('button', { name: 'Done' }).click();
  await page.getByRole('button', { name: 'Share this thread publicly' }).click();
  await expect(sheet.getByText('Expires in 8 days · 1 view')).toBeVisible();
  await sheet.getByRole('button', { name: 'Revoke' }).click();
  await expect(page.getByText('Revoke this link?')).toBeVisible();
  // The sheet behind the question has a "Revoke" button too; the last one belongs to the question.
  await page.getByRole('button', { name: 'Revoke' }).last().click();
  await expect(page.getByText('Link revoked')).toBeVisible();
  await expect(sheet.getByText('Links to this thread'), 'only one was made').toHaveCount(0);
  await stranger.reload();
  await expect(stranger.getByText("This link doesn't work any more")).toBeVisible();
});

test('a public link shows only what was read: an edit meanwhile is shown first, and a reply is left out', async ({
  person,
  newcomer,
  door,
}) => {
  const { id: rootId } = await door.write('ben', 'room_general', 'Who has the spare key?');
  // Forty paragraphs make the sheet much longer than the screen, so the notice about the change
  // has to be brought into view to pass below.
  await door.write('ben', 'room_general', 'It hangs there.\n\n'.repeat(40), rootId);
  const { id: replyId } = await door.write('cleo', 'room_general', 'I have it.', rootId);
  const preview = `/api/messages/${rootId}/share/preview`;
  // Asks the server rather than the sheet, so a link made behind the person's back would count as
  // well.
  const linksMade = async () => (await door.as('ana', 'GET', `/api/messages/${rootId}/public-links`)).length;
  const page = await person('ana', `/thread/${rootId}?room=room_general`);
  const share = page.getByRole('button', { name: 'Share this thread publicly' });
  const sheet = page.getByRole('dialog');
  const make = sheet.getByRole('button', { name: 'Make the link' });
  await share.click();
  await expect(sheet.getByText('I have it.')).toBeVisible();

  // The person closes the sheet before the link is made.
  await door.next({ path: preview, hold: 'preview' });
  // Making a link fetches the preview once more, and that call now hangs. It is released after the
  // sheet has closed, and the count of zero further down shows that no link came of it.
  await make.click();
  await sheet.getByRole('button', { name: 'Close' }).click();
  await expect(sheet).toHaveCount(0);
  await door.call('release', { hold: 'preview' });
  await share.click();
  await expect(sheet.getByText('I have it.')).toBeVisible();

  await door.as('cleo', 'PATCH', `/api/messages/${replyId}`, { body: 'Under the third flower pot.' });
  await door.next({ path: preview, status: 503, body: { error: 'The archive is shut.' } });
  await make.click();
  await expect(sheet.getByText('The archive is shut.')).toBeVisible();
  await expect(sheet.getByText('I have it.')).toBeVisible();
  // This time the preview arrives and differs from what Ana read, so the new text is shown instead
  // of a link being made.
  await make.click();
  await expect(
    sheet.getByText('The thread has changed. Read it again before you share it.'),
  ).toBeInViewport();
  await expect(sheet.getByText('Under the third flower pot.')).toBeVisible();
  expect(await linksMade()).toBe(0);

  // A reply added after the reading does not stop the link, unlike the edit before, but it must
  // not appear behind it.
  await door.write('ben', 'room_general', 'Careful, the pot is cracked.', rootId);
  await make.click();
  await expect(sheet.getByText(/^The link is ready/)).toBeVisible();
  expect(await linksMade()).toBe(1);
  const stranger = await newcomer();
  await stranger.goto((await sheet.getByText(/^http/).textContent()) ?? '');
  await expect(stranger.getByText('Under the third flower pot.')).toBeVisible();
  await expect(stranger.getByText('Careful, the pot is cracked.')).toHaveCount(0);
});

test('a public link offers no file that was taken out while the answers got lost', async ({
  person,
  newcomer,
  door,
}) => {
  type Message = { id: string; attachments?: { name: string }[] };
  const messages: Message[] = await door.as('ana', 'GET', '/api/rooms/room_general/messages');
  const root = messages.find(({ attachments = [] }) =>
    attachments.some(({ name }) => name === 'quay-photo.png'),
  );
  const page = await person('ana', `/thread/${root?.id}?room=room_general`);
  await press(page, 'Share this thread publicly');
  const sheet = page.getByRole('dialog');
  const file = sheet.getByRole('checkbox', { name: /^quay-photo\.png/ });
  await file.click();

  // The first try makes a link with the file. The second one, without it, never arrives.
  let tries = 0;
  // Every matching call is aborted, so the page never learns that the first try succeeded. Only
  // the POST calls are counted.
  await page.route(/\/public-links$/, async (route) => {
    if (route.request().method() === 'POST') {
      tries += 1;
      if (tries === 1) await route.fetch();
    }
    await route.abort();
  });
  const unreachable = sheet.getByText(/^Can't reach/);
  await press(page, 'Make the link');
  await expect(unreachable).toBeVisible();
  await file.click();
  await press(page, 'Make the link');
  // The message from the first try may still be on screen, so the count is what proves that the
  // second try was made.
  await expect.poll(() => tries).toBe(2);
  await expect(unreachable).toBeVisible();
  await page.unroute(/\/public-links$/);
  // The server still has the link with the file from the first try. What the page gets now must
  // follow the present choice, without it.
  await press(page, 'Make the link');

  const stranger = await newcomer();
  await stranger.goto((await sheet.getByText(/^http/).textContent()) ?? '');
  await expect(stranger.getByRole('heading', { name: /the newspaper picture is out/ })).toBeVisible();
  await expect(stranger.getByText('quay-photo.png')).toHaveCount(0);
});
