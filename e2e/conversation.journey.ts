/*
 * Tests of an open conversation: messages between two browsers, paging back, keeping the reader's
 * place, and rooms or earlier conversations that change their state. Many messages are written
 * through `door` first, so that the list is longer than the screen. `textsInOrder` then reads what
 * is visible from top to bottom, and `placeOf` measures a row once it has stopped moving.
 * Comparing such measurements before and after an event shows whether the list has jumped.
 */
import type { Locator, Page } from '@playwright/test';
import { loseAnswer, press, send } from './steps';
import { expect, test } from './test';

const ROOM = '/room/room_general';

const write = (page: Page, text: string) => send(page, 'Message #general', text);

/** A row's distance from the top of the screen, once the row has come to rest. */
async function placeOf(row: Locator): Promise<number> {
  // NaN equals nothing, not even itself, so the first reading never counts as rest. A row that
  // isn't there gives NaN as well and is looked for again.
  let last = Number.NaN;
  await expect(async () => {
    const now = (await row.boundingBox())?.y ?? Number.NaN;
    const still = now === last;
    // Stored before the check, which throws while the row moves. Otherwise the next try would
    // compare with an outdated place.
    last = now;
    expect(still).toBe(true);
  }).toPass({ intervals: [250] });
  return last;
}

test('two people talk, each in a browser of their own', async ({ person }) => {
  const ana = await person('ana', ROOM);
  const ben = await person('ben', ROOM);

  await write(ana, 'Is the **ferry** late?');
  await expect(ben.getByText('Is the ferry late?')).toBeInViewport();
  await write(ben, 'By ten minutes.');
  await expect(ana.getByText('By ten minutes.')).toBeInViewport();
  // Ana's message is shown when she sends it and may also come back from the server. It must still
  // stand there once.
  await expect(ana.getByText('Is the ferry late?')).toHaveCount(1);
});

test('200 messages are paged back without a gap or a double while new ones arrive', async ({
  person,
  door,
}) => {
  const post = (body: string) => door.write('ben', 'room_general', body);
  const texts = Array.from({ length: 200 }, (_, index) => `Buoy ${index + 1} is in place`);
  for (const text of texts) await post(text);

  const page = await person('ana', ROOM);
  await expect(page.getByText('Buoy 200 is in place')).toBeInViewport();

  // Each look at the screen must continue the one before it: rows come and go with the way scrolled.
  const seen: string[] = [];
  // The wheel scrolls whatever is under the pointer, so the pointer has to be over the list.
  await page.mouse.move(200, 400);
  for (let turn = 0; !seen.includes('Buoy 1 is in place'); turn += 1) {
    // Ends a run that makes no progress after 120 turns, and names the topmost message reached.
    expect(turn, `stuck after ${seen[0]}`).toBeLessThan(120);
    const shown = await textsInOrder(page, /^Buoy \d+ is in place$/);
    expect(new Set(shown).size, 'a message shows twice').toBe(shown.length);
    const fresh = shown.filter((text) => !seen.includes(text));
    // New rows go in front, in the order shown. With 196 to 200 seen and 193 to 197 on screen, 193
    // to 195 are added. A message that is skipped stays missing, or ends up in the wrong place.
    seen.unshift(...fresh);
    // Posts at turns 5, 15, 25 and so on. These texts don't fit the pattern, so they disturb the
    // list without entering the comparison.
    if (turn % 10 === 5) await post(`News ${turn}`);
    await page.mouse.wheel(0, -400);
    await page.waitForTimeout(60);
  }
  // Compares the content and the order of all 200, so a gap, a double or a swap fails.
  expect(seen).toEqual(texts);
});

/** The messages on screen, from top to bottom. */
async function textsInOrder(page: Page, pattern: RegExp): Promise<string[]> {
  return page.getByText(pattern).evaluateAll((rows) =>
    rows
      .map((row) => ({ text: row.textContent ?? '', box: row.getBoundingClientRect() }))
      .filter(({ box }) => box.bottom > 0 && box.top < innerHeight)
      .sort((a, b) => a.box.top - b.box.top)
      .map(({ text }) => text),
  );
}

test('the newest message stays in view at the bottom, and whoever reads above keeps their place', async ({
  person,
  door,
}) => {
  const post = (body: string) => door.write('ben', 'room_general', body);
  for (let buoy = 1; buoy <= 100; buoy += 1) await post(`Buoy ${buoy} is in place`);
  const page = await person('ana', ROOM);
  await expect(page.getByText('Buoy 100 is in place')).toBeInViewport({ ratio: 1 });

  // A tall message, whose last line must be in view. Scrolling by the height of an ordinary row
  // would not be enough.
  await post('Long news:\n\n- one\n- two\n- three\n- four\n- five');
  await expect(page.getByText('five')).toBeInViewport({ ratio: 1 });

  await page.mouse.move(200, 400);
  await page.mouse.wheel(0, -500);
  // Takes the fourth visible row, which lies clear of the upper edge.
  const [, , , reading] = await textsInOrder(page, /^Buoy \d+ is in place$/);
  const row = page.getByText(reading ?? '', { exact: true });
  const place = await placeOf(row);
  await post('News that must wait');
  await expect(page.getByText('News that must wait')).not.toBeInViewport();
  // One pixel is allowed for rounding.
  expect(Math.abs((await placeOf(row)) - place)).toBeLessThanOrEqual(1);

  // Holding the row down opens its actions, where a short click would not.
  await row.click({ delay: 700 });
  await page.getByRole('button', { name: 'Reply in thread' }).click();
  await expect(page.getByText('No replies yet')).toBeVisible();
  await post('News while the thread is open');
  // The room and the thread can both have such a button, and the last one belongs to the thread on
  // top.
  await page.getByRole('button', { name: 'Back' }).last().click();
  await expect(page.getByText('No replies yet')).toHaveCount(0);
  // The news came while the thread covered the room. The place has to be right when the room shows
  // again.
  expect(Math.abs((await placeOf(row)) - place)).toBeLessThanOrEqual(1);

  // The clicks have moved the pointer, so it goes back over the list before the wheel turns.
  await page.mouse.move(200, 400);
  // With the older messages held back, the test can reach the top of what is loaded and measure
  // there before anything is added above.
  await door.next({ method: 'GET', path: '/api/rooms/room_general/messages', hold: 'older' });
  const oldest = page.getByText('Buoy 43 is in place');
  // One turn of the wheel doesn't reach that far, so it is repeated with a short look after each.
  await expect(async () => {
    await page.mouse.wheel(0, -800);
    await expect(oldest).toBeInViewport({ timeout: 500 });
  }).toPass();
  await page.mouse.wheel(0, -800);
  // Measure the second message: the topmost will lose its author line to the ones that load above it.
  const [, second] = await textsInOrder(page, /^Buoy \d+ is in place$/);
  const secondRow = page.getByText(second ?? '', { exact: true });
  const secondPlace = await placeOf(secondRow);
  await door.call('release', { hold: 'older' });
  // Attached is enough: the older rows are added above, and needn't be in view for the
  // measurement.
  await expect(page.getByText('Buoy 30 is in place')).toBeAttached();
  expect(Math.abs((await placeOf(secondRow)) - secondPlace)).toBeLessThanOrEqual(1);

  // The reader is far up at this point. Sending a message of one's own leads to the bottom, unlike
  // news from others.
  await write(page, 'Here is mine');
  await expect(page.getByText('Here is mine')).toBeInViewport({ ratio: 1 });
});

test('a room archived while people read it stays open and readable, until it is restored', async ({
  person,
  door,
}) => {
  const page = await person('cleo', '/room/room_design');
  await expect(page.getByLabel('Message #design')).toBeVisible();
  await door.write('cleo', 'room_design', 'Last words');
  await door.as('ana', 'POST', '/api/rooms/room_design/archive', {});
  // The notice takes the place of the box, while the messages stay where they are.
  await expect(page.getByText('This room is archived. Restore it to post.')).toBeVisible();
  await expect(page.getByText('Last words')).toBeInViewport();
  await door.as('ana', 'POST', '/api/rooms/room_design/restore', {});
  await expect(page.getByLabel('Message #design')).toBeVisible();
});

test('somebody removed from a room is told so, and led away from it', async ({ person, door }) => {
  const page = await person('luca', '/room/room_leads');
  await expect(page.getByLabel('Message #leads')).toBeVisible();
  // Removed by somebody else while the page is open, so the page has to react to the news and not
  // to a click.
  await door.as('ana', 'DELETE', '/api/rooms/room_leads/members/member_luca');
  await expect(page.getByText("You're no longer in #leads")).toBeVisible();
  await expect(page).toHaveURL(/\/home$/);
});

test('whoever starts a conversation stays in it, though the server lists none in which nobody has written', async ({
  person,
  door,
}) => {
  // Fetched before the conversation exists, and then served for every later load. So the new
  // conversation is missing from each list that the page gets.
  const list = await door.as('ana', 'GET', '/api/conversations');
  const page = await person('ana', '/home');
  await page.route(/\/api\/conversations$/, (route) => route.fulfill({ json: list }));
  await press(page, 'New message');
  await page.getByRole('checkbox', { name: /Farid Haddad/ }).click();
  // The phone loads the list again after each new conversation, and after a break.
  const breaks = () => door.call('sockets', { drop: true });
  for (const act of [() => press(page, 'Message Farid'), breaks]) {
    // The wait is set up before the act, which may cause the load immediately.
    const loaded = page.waitForResponse(/\/api\/conversations$/);
    await act();
    await loaded;
  }
  // Checked after both loads: a list without the conversation must not be taken for a removal.
  await expect(page.getByText(/^You're no longer in/)).toHaveCount(0);
  await send(page, 'Message Farid', 'Are you there?');
  await expect(page.getByText('Are you there?', { exact: true })).toBeVisible();
});

test('a link to an old message finds it several pages back', async ({ person, door }) => {
  const post = (body: string) => door.write('ben', 'room_general', body);
  const { id } = await post('The message in a bottle');
  // Far more than one page of messages, so the linked one has to be searched for.
  for (let wave = 1; wave <= 130; wave += 1) await post(`Wave ${wave}`);
  const page = await person('ana', `/room/room_general?message=${id}`);
  await expect(page.getByText('The message in a bottle')).toBeInViewport();
  // News arriving meanwhile mustn't tear the reader away.
  await post('One more wave');
  // Leaves time for a jump to the news, which an immediate check would miss.
  await page.waitForTimeout(600);
  await expect(page.getByText('The message in a bottle')).toBeInViewport();
});

test('a watcher leaves a note, then joins and writes', async ({ person }) => {
  const page = await person('ana', '/room/dm_ana-ben-agents');
  await page.getByRole('button', { name: 'Leave a note' }).click();
  await page.getByLabel('Your note').fill('Please keep the map small.');
  // The note is posted, but its answer is lost. The form must still close, and the note must not
  // be sent a second time.
  await loseAnswer(page, /\/api\/rooms\/.*\/notes$/);
  await page.getByRole('button', { name: 'Send note' }).click();
  await expect(page.getByLabel('Your note')).toHaveCount(0);
  await expect(page.getByText('Please keep the map small.'), 'it was posted once').toHaveCount(1);
  await expect(page.getByText('Please keep the map small.')).toBeInViewport();
  await page.getByRole('button', { name: 'Join' }).click();
  await page.getByRole('button', { name: 'Join the conversation' }).click();
  await expect(page.getByText('You joined the conversation')).toBeVisible();
  // A watcher gets the message box by joining, so its presence shows that the page knows of the
  // new role.
  await expect(page.getByRole('textbox')).toBeVisible();
});

test('an earlier conversation with an agent is read, then continued', async ({ person }) => {
  const page = await person('ana', '/room/agent_ana-scout');
  await page.getByRole('button', { name: 'Past conversations' }).click();
  await page.getByText('What do other ferry apps call').click();
  await expect(page.getByText(/^Earlier conversation · /)).toBeVisible();
  // An earlier conversation is read-only, and the box says so in its label until it is continued.
  await expect(page.getByLabel('Continue this conversation to reply in it')).not.toBeEditable();
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page.getByText('Back in “What do other ferry apps')).toBeVisible();
  await expect(page.getByLabel('Ask Scout anything')).toBeEditable();
});

test('what was found in an earlier conversation with an agent shows there', async ({ person }) => {
  const page = await person('ana', '/home');
  await page.getByText('Search messages, people, agents').click();
  const sheet = page.getByRole('dialog', { name: 'Search' });
  await sheet.getByPlaceholder('Search Harbor Studio').fill('refund letter');
  await sheet.getByRole('button', { name: /refund letter and the help page/ }).click();
  await expect(page.getByText(/^Earlier conversation · /)).toBeVisible();
  // Opening the right conversation isn't enough: it has to be scrolled to the text that was found.
  await expect(page.getByText(/Two texts in the app still say/)).toBeInViewport();
});
