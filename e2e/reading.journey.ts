/*
 * Checks what counts as read, by comparing what Ana has on screen with the unread numbers that the
 * server reports for her. The journeys write as other people through the door while her page shows
 * a thread, an older message, a room she loses or the home screen. Messages sent before the page
 * opens set the starting numbers, so the first two journeys begin by marking the room as read.
 * Numbers that depend on the page are mostly polled, because reading reaches the server a little
 * later.
 */
import { press } from './steps';
import { type Door, expect, test } from './test';

/** How many messages in #general are new to Ana, and how many of them mention her. */
async function unreadIn(door: Door) {
  const rooms: { id: string; unread: number; mentions: number }[] = await door.as(
    'ana',
    'GET',
    '/api/conversations',
  );
  const general = rooms.find(({ id }) => id === 'room_general');
  // Both numbers are undefined if the room isn't among Ana's conversations, so a comparison with
  // numbers fails instead of passing as zero.
  return [general?.unread, general?.mentions];
}

test('a thread is read by itself; what else is new in its room counts and is told', async ({
  person,
  door,
}) => {
  const say = (body: string, parentId?: string) => door.write('ben', 'room_general', body, parentId);
  const unread = () => unreadIn(door);
  // Starts from zero, whatever the room held before.
  await door.as('ana', 'POST', '/api/rooms/room_general/read');
  const root = await say('Who closes today?');
  await say('@ana the keys are at the harbour');
  await say('@ana can you do it?', root.id);

  const page = await person('ana', `/thread/${root.id}?room=room_general`);
  await expect(page.getByText('can you do it?')).toBeVisible();
  // The keys stand in the room itself and stay new; the reply that also mentions her is on screen
  // in the thread and doesn't count.
  await expect.poll(unread).toEqual([1, 1]);
  await say('Or Ben?', root.id);
  await say('@ana the cake is here');
  await expect(page.getByRole('alert')).toContainText('the cake is here');
  // "Or Ben?" goes to the open thread and adds nothing. The cake goes to the room, so both numbers
  // rise by one.
  await expect.poll(unread).toEqual([2, 2]);

  await page.getByRole('button', { name: /^Thread/ }).click();
  await expect(page.getByText('the cake is here').last()).toBeInViewport();
  await expect.poll(unread).toEqual([0, 0]);
});

test('what stands below an older message that somebody opens stays new to them until they go there', async ({
  person,
  door,
  server,
}) => {
  await door.as('ana', 'POST', '/api/rooms/room_general/read');
  const { id } = await door.write('ben', 'room_general', 'The message in a bottle');
  // Written one after another to keep their order, and enough of them that the room's end lies far
  // below the opened message.
  for (let wave = 1; wave <= 40; wave += 1) await door.write('ben', 'room_general', `Wave ${wave}`);
  const page = await person('ana', `/room/room_general?message=${id}`);
  await expect(page.getByText('The message in a bottle')).toBeInViewport();
  // Wait until the message is no longer highlighted.
  await page.waitForTimeout(4500);
  // The bottle and the 40 waves make 41: even the message on screen isn't taken as read while
  // newer ones stand below it. None of them mentions Ana.
  expect(await unreadIn(door)).toEqual([41, 0]);

  await door.write('ben', 'room_general', 'Another wave');
  await door.write('ben', 'room_general', '@ana a ship!');
  const notice = page.getByRole('alert');
  await expect(notice).toContainText('a ship!');
  await notice.click();
  await expect(page.getByText('a ship!').last()).toBeInViewport();
  // Going to the newest message through the notice reads all that came before it too, including
  // the wave without a mention.
  await expect.poll(() => unreadIn(door)).toEqual([0, 0]);
  await press(page, 'Back');
  // One press leads home, not back to the older message that the page was opened with.
  await expect(page).toHaveURL(`${server.url}/home`);
});

test('whoever loses a room while in its thread is told so and led out', async ({ person, door, server }) => {
  const { id: room } = await door.as('ben', 'POST', '/api/rooms', { name: 'boats', private: true });
  const membership = `/api/rooms/${room}/members`;
  await door.as('ben', 'POST', membership, { memberIds: ['member_ana'] });
  const { id: root } = await door.write('ben', room, 'Which boat?');
  await door.write('ben', room, 'The red one?', root);
  const page = await person('ana', `/room/${room}`);
  await page.getByRole('button', { name: '1 reply, open thread' }).click();
  // The reply is left unsent, so Ana is in the middle of writing when she loses the room.
  await page.getByLabel('Reply in thread').fill('The blue');
  await door.as('ben', 'DELETE', `${membership}/member_ana`);
  await expect(page.getByRole('alert')).toHaveText("You're no longer in #boats");
  await expect(page).toHaveURL(`${server.url}/home`);

  // She is let in again before the room is archived, so what she meets next is the archive and not
  // a closed door.
  await door.as('ben', 'POST', membership, { memberIds: ['member_ana'] });
  await door.as('ben', 'POST', `/api/rooms/${room}/archive`);
  await page.goto(`${server.url}/thread/${root}?room=${room}`);
  await expect(page.getByText('The red one?')).toBeVisible();
  await expect(page.getByText('This room is archived. Restore it to post.')).toBeVisible();
  // The old messages stay readable, but an archived room offers no field to write in, in a thread
  // either.
  await expect(page.getByRole('textbox')).toHaveCount(0);
});

test('a room whose link somebody has opened too early opens once they are let in', async ({
  person,
  door,
}) => {
  const { id: room } = await door.as('ben', 'POST', '/api/rooms', { name: 'boats', private: true });
  await door.write('ben', room, 'Which boat?');
  const page = await person('ana', `/room/${room}`);
  await expect(page.getByText("This conversation isn't available.")).toBeVisible();
  await door.as('ben', 'POST', `/api/rooms/${room}/members`, { memberIds: ['member_ana'] });
  // The page isn't reloaded: being let in has to be enough to replace the notice with the
  // messages.
  await expect(page.getByText('Which boat?')).toBeVisible();
});

test('an answer that was read is not new again when others write after it', async ({ person, door }) => {
  const page = await person('ana', '/home');
  const card = page.getByText('Scout replied · #general');
  await door.write('ana', 'room_general', '@scout which lines sell paper tickets?');
  await expect(card).toBeVisible({ timeout: 15_000 });
  // The wait starts before the press, since the response could otherwise arrive before anybody
  // listens for it. It is awaited only after the press, and before going back, so that the thread
  // counts as read on the server by then.
  const read = page.waitForResponse(/threads\/[^/]+\/read$/);
  await press(page, 'Open thread');
  await read;
  await page.goBack();
  await door.write('ben', 'room_general', 'Cake in the kitchen');
  // Once Ben's later message shows, the home screen has taken in the news, and the missing card
  // means something.
  await expect(page.getByText('Cake in the kitchen')).toBeVisible();
  await expect(card).toHaveCount(0);
});
