/*
 * Checks that typed words and picked files are neither lost nor sent twice when something comes
 * between the box and the server: refused posts, lost answers, reloads, closed sheets. A test
 * opens a page, puts a fault in place, writes, and then looks at the box, at the "Not sent" marks
 * or at the calls the server received. The fault must stand before the request it is meant for,
 * and a held answer is let go only after the page has been brought into the state in question.
 * Routes on the page cut requests in the browser, while `door` arranges the rest.
 */
import type { Page } from '@playwright/test';
import { attach, press, send } from './steps';
import { expect, test } from './test';

const ROOM = '/room/room_general';
const MESSAGES = '/api/rooms/room_general/messages';
/**
 * The list of messages is read at the same path, so the method is named to make posts alone fail.
 */
const POSTS = { method: 'POST', path: MESSAGES };

/** The message box of the screen in front: the same room may lie open below. */
const box = (page: Page) => page.getByLabel('Message #general').locator('visible=true').last();
const back = (page: Page) =>
  page.getByRole('button', { name: 'Back' }).locator('visible=true').last().click();
const write = (page: Page, text: string) => send(page, 'Message #general', text);

/** The server takes in what is posted, and its answer never comes. */
const loseAnswers = (page: Page, meanwhile?: () => Promise<unknown>) =>
  page.route(`**${MESSAGES}`, async (route) => {
    // Reading the messages uses the same address and has to go on working.
    if (route.request().method() !== 'POST') return route.continue();
    // Runs before the post is passed on, so whatever it cuts is already gone when the message
    // arrives.
    await meanwhile?.();
    // The fetch delivers the message to the server, and the abort then shows the page a network
    // error. Without the fetch, the text would simply never have arrived.
    await route.fetch();
    await route.abort();
  });

test('all texts that were not sent are back after the app ended', async ({ person, door }) => {
  const page = await person('ana', ROOM);
  await door.next({ ...POSTS, status: 500, times: 2 });
  await write(page, 'First');
  await write(page, 'Second');
  // Both posts must have failed before the reload. The box then gets both texts back in the order
  // they were written, one to a line.
  await expect(page.getByText('Not sent', { exact: true })).toHaveCount(2);
  await page.reload();
  await expect(box(page)).toHaveValue('First\nSecond');
});

test('a room that was opened over itself is one place to write at', async ({ person, door }) => {
  const page = await person('ana', ROOM);
  await box(page).fill('Half a thought');
  await page
    .getByRole('button', { name: /open thread/ })
    .last()
    .click();
  // The thread's own link leads to the room again, so the room now lies over the thread, which
  // lies over the room.
  await press(page, /^Thread/);
  await expect(box(page)).toHaveValue('Half a thought');
  await box(page).fill('A whole thought');
  await door.next({ ...POSTS, status: 500 });
  await page.getByRole('button', { name: /^Send/ }).locator('visible=true').last().click();
  // The box is filled again right after sending, so the failed text finds it taken. That text
  // stays in the conversation as "Not sent" and does not overwrite the new words.
  await box(page).fill('And another');

  // Two steps back take away the upper room and then the thread. The lower room must show the same
  // draft and the same failed text, though both were written in the upper one.
  await back(page);
  await expect(page.getByLabel('Reply in thread').locator('visible=true')).toBeVisible();
  await back(page);
  await expect(page.getByLabel('Reply in thread')).toHaveCount(0);
  await expect(box(page)).toHaveValue('And another');
  await expect(page.getByText('Not sent', { exact: true })).toBeVisible();
  await press(page, 'Retry');
  await expect(page.getByText('Not sent', { exact: true })).toHaveCount(0);
  await expect(page.getByText('A whole thought')).toHaveCount(1);
});

test('whoever is in the empty box when a text comes back goes on behind it', async ({ person, door }) => {
  const page = await person('ana', '/room/room_leads');
  const leads = page.getByLabel('Message #leads');
  await send(page, 'Message #leads', 'Good morning @cleo');
  // The refusal is held back so that the click into the empty box surely comes before the text
  // returns to it.
  await door.next({ path: '/api/rooms/room_leads/members', status: 403, hold: 'adding' });
  await press(page, 'Add and send');
  await leads.click();
  await door.call('release', { hold: 'adding' });
  await expect(leads).toHaveValue('Good morning @cleo');
  // Nothing is clicked before typing, so the result also shows where the caret stands: at the
  // front of the returned text, " today" would come before "Good morning".
  await page.keyboard.type(' today');
  await expect(leads).toHaveValue('Good morning @cleo today');
});

test('what is typed after the schedule sheet was closed stays', async ({ person, door }) => {
  const page = await person('ana', ROOM);
  await box(page).fill('Good morning');
  await door.next({ method: 'POST', path: '/api/scheduled', hold: 'slow' });
  // A press held for 500 ms opens the schedule sheet, where a short one would send the text.
  await page.getByRole('button', { name: /^Send/ }).click({ delay: 500 });
  await press(page, /^Tomorrow morning/);
  await page.keyboard.press('Escape');
  await expect(page.getByText('Schedule message')).toHaveCount(0);
  // The request is still open here. Its success, released below, may clear the text that was
  // scheduled but not these newer words.
  await box(page).fill('Something else');
  await door.call('release', { hold: 'slow' });
  await expect(page.getByText(/^Scheduled for/)).toBeVisible();
  await expect(box(page)).toHaveValue('Something else');
});

test('a message whose answer is lost while its room still loads counts as sent', async ({ person, door }) => {
  const page = await person('ana', ROOM);
  await page.getByText('Today', { exact: true }).waitFor();
  // The first load is over, as "Today" was waited for, so this hold catches the reading that
  // follows the reload.
  await door.next({ method: 'GET', path: MESSAGES, hold: 'load' });
  await page.reload();
  await expect(box(page)).toBeEnabled();
  await loseAnswers(page);
  await write(page, 'Once only');
  // The post reached the server although its answer was aborted. Once the list is let through, the
  // page must settle the text as sent, with one copy of it on screen.
  await door.call('release', { hold: 'load' });
  await expect(page.getByText('Sending…')).toHaveCount(0);
  await expect(page.getByText('Not sent', { exact: true })).toHaveCount(0);
  await expect(page.getByText('Once only')).toHaveCount(1);
});

test('Retry posts nothing that has arrived', async ({ person, door }) => {
  const page = await person('ana', ROOM);
  await page.getByText('Today', { exact: true }).waitFor();
  // The sockets go before the message reaches the server, and the next reading of the list fails.
  // With the answer lost too, the page has no word of the arrival and marks the text as "Not
  // sent".
  await loseAnswers(page, () => door.call('sockets', { drop: true, refuse: true }));
  await door.next({ method: 'GET', path: MESSAGES, status: 500 });
  await write(page, 'Once only');
  await expect(page.getByText('Not sent', { exact: true })).toBeVisible();
  await page.getByRole('button', { name: 'Retry', exact: true }).click();
  await expect(page.getByText('Not sent', { exact: true })).toHaveCount(0);
  await expect(page.getByText('Once only')).toHaveCount(1);
  const calls: { method: string; path: string }[] = await door.call('calls');
  // `loseAnswers` is still in place and would pass a second post on to the server, which would
  // make this 2.
  expect(calls.filter(({ method, path }) => method === 'POST' && path === MESSAGES)).toHaveLength(1);
});

test('a message that arrived as the app ended is not offered again, however much was written since', async ({
  person,
  door,
}) => {
  const page = await person('ana', ROOM);
  await page.getByText('Today', { exact: true }).waitFor();
  // Comparing only the path name also covers addresses with a query, such as `?before=`. The
  // function is kept in a constant because `unroute` needs the very same one.
  const posts = (url: URL) => url.pathname === MESSAGES;
  // A post is neither continued nor aborted here, so it stays open and the text is still
  // "Sending…" when the page is left.
  await page.route(posts, (route) => (route.request().method() === 'POST' ? undefined : route.continue()));
  await write(page, 'Once only');
  await expect(page.getByText('Sending…')).toBeVisible();
  await page.goto('about:blank');
  // The held post never got to the server, so the same text is written as Ana's here, as if it had
  // arrived.
  await door.write('ana', 'room_general', 'Once only');
  // Sixty later messages push the text out of the newest part of the list. The page has to ask for
  // older ones with `?before=` to find that it arrived.
  for (let wave = 1; wave <= 60; wave += 1) await door.write('ben', 'room_general', `Wave ${wave}`);
  await page.unroute(posts);
  // Waiting begins before the page goes back, or the response could pass unnoticed.
  const older = page.waitForResponse((response) => response.url().includes(`${MESSAGES}?before=`));
  await page.goBack();
  await older;
  await expect(page.getByText('Wave 60', { exact: true })).toBeVisible();
  await expect(box(page)).toHaveValue('');
});

test('a file that was on its way as the app ended is told of in its conversation, once', async ({
  person,
  door,
}) => {
  const page = await person('ana', '/room/dm_ana-ben');
  await attach(page, { name: 'pier.txt', mimeType: 'text/plain', buffer: Buffer.from('The pier') });
  // The handler never answers, so the upload is still under way at the reload.
  await page.route('**/api/rooms/dm_ana-ben/files', () => undefined);
  await press(page, /^Send/);
  await expect(page.getByText('pier.txt')).toBeVisible();
  await page.reload();
  await expect(page.getByText(/^Not sent to Ben.*: pier\.txt\.$/)).toBeVisible();
  // The notice was shown after the first reload, so a second one must not bring it again.
  await page.reload();
  await door.write('ben', 'dm_ana-ben', 'Still here');
  // Ben's message proves that the conversation has loaded. Only then does the missing file name
  // mean anything.
  await expect(page.getByText('Still here')).toBeVisible();
  await expect(page.getByText(/pier\.txt/)).toHaveCount(0);
});

test('a note that a watcher began is in the box of whoever joins', async ({ person }) => {
  const page = await person('ana', '/room/dm_ana-ben-agents');
  await press(page, 'Leave a note');
  await page.getByLabel('Your note').fill('Please keep the map small.');
  // The note is cancelled and not sent, yet its words must move from the note's field to the
  // message box that joining brings.
  await press(page, 'Cancel');
  await press(page, 'Join');
  await press(page, 'Join the conversation');
  await expect(page.getByRole('textbox')).toHaveValue('Please keep the map small.');
});

test('an edit that the server refuses is there again after its sheet was closed', async ({
  person,
  door,
}) => {
  const page = await person('ana', ROOM);
  const { id } = await door.write('ana', 'room_general', 'The boat leaves at nnine');
  const edit = async () => {
    // The old wording finds the message both times, because the refused edit never changes it.
    await page.getByText('The boat leaves at nnine').click({ delay: 700 });
    await press(page, 'Edit message');
  };
  await edit();
  // The refusal is held until the sheet is closed, so it arrives with no form left to show the
  // text in. Opening the sheet again must bring "nine" and not the saved "nnine".
  await door.next({ method: 'PATCH', path: `/api/messages/${id}`, status: 500, hold: 'slow' });
  await page.getByLabel('Message text').fill('The boat leaves at nine');
  await press(page, 'Save');
  await page.keyboard.press('Escape');
  await expect(page.getByLabel('Message text')).toHaveCount(0);
  await door.call('release', { hold: 'slow' });
  await edit();
  await expect(page.getByLabel('Message text')).toHaveValue('The boat leaves at nine');
});

test('what is filled in outlives its sheet and the app, but not a sign-out', async ({ person }) => {
  const page = await person('ana', '/home');
  const name = page.getByRole('textbox', { name: 'Room name' });
  const begin = () => page.getByRole('button', { name: 'New', exact: true }).first().click();
  await begin();
  await name.fill('night-shift');
  await page.getByRole('radio', { name: 'Private' }).click();
  await press(page, /^Close$/);
  await expect(name).toHaveCount(0);
  await page.reload();
  await begin();
  await expect(name).toHaveValue('night-shift');
  // The choice comes back here along with the name, unlike in the forms of the next test.
  await expect(page.getByRole('radio', { name: 'Private' })).toBeChecked();
  await press(page, /^Close$/);

  await page.getByRole('tab', { name: 'You' }).click();
  await press(page, 'Sign out');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Sign out' }).click();
  await expect(page).toHaveURL(/sign-in/);
  // Joins all values in the local storage, so the name is found under whatever key it might have
  // been left.
  expect(await page.evaluate(() => Object.values(localStorage).join())).not.toContain('night-shift');
});

test('choices that give rights or send work begin anew with their form, and typed words stay', async ({
  person,
  door,
}) => {
  const { id } = await door.as('ana', 'POST', '/api/todos', { title: 'Oil the winch' });
  // Each row holds an address, the button that opens the form, a text field and the choice that
  // must not be kept. `as const` keeps the rows as tuples, so each part has its own type.
  for (const [address, opens, field, choice] of [
    ['/agents', 'New agent', 'Name', /^Full access/],
    ['/api-tokens', 'New token', 'Token name', /^No expiry/],
    [`/todos/${id}`, 'Hand to an agent', 'Instructions', /^Let it close it/],
  ] as const) {
    const page = await person('ana', address);
    const sheet = page.getByRole('dialog');
    const words = sheet.getByLabel(field, { exact: true });
    const right = sheet.getByRole('radio', { name: choice });
    await press(page, opens);
    await words.fill('Gull');
    await right.click();
    await expect(right).toBeChecked();
    await sheet.getByRole('button', { name: 'Close' }).click();
    await expect(sheet).toHaveCount(0);
    await press(page, opens);
    await expect(words).toHaveValue('Gull');
    // The same reopening keeps the words and drops the choice, and the sheet says so.
    await expect(right).not.toBeChecked();
    await expect(sheet.getByText('As you left it, except for your choices.')).toBeVisible();
  }
});

test('a starter that is tapped twice is sent once', async ({ person, door }) => {
  const page = await person('ana', '/home');
  await press(page, 'New message');
  await page.getByText('Mason', { exact: true }).last().click();
  await page.getByRole('button', { name: 'Why does the timetable test fail?' }).dblclick();
  await expect(page.getByText('Ask Mason anything.')).toHaveCount(0);
  await expect(page.getByText('Sending…')).toHaveCount(0);
  const calls: { method: string; path: string }[] = await door.call('calls');
  // The new conversation's id is not known here, so posts are recognised by the end of their path.
  expect(calls.filter(({ method, path }) => method === 'POST' && path.endsWith('/messages'))).toHaveLength(1);
});

test('two people write through connections that break, and each text is there once for both', async ({
  person,
  door,
}) => {
  // Ten texts pass through broken connections and are then retried one after the other, hence two
  // minutes.
  test.setTimeout(120_000);
  const people = [await person('ana', ROOM), await person('ben', ROOM)];
  for (const page of people) {
    // Each page counts its own posts: 1, 4 and 7 lose their answer, 2, 5 and 8 never arrive, and
    // 3, 6 and 9 go through.
    let calls = 0;
    await page.route(`**${MESSAGES}`, async (route) => {
      if (route.request().method() !== 'POST') return route.continue();
      calls += 1;
      if (calls % 3 === 0) return route.continue();
      // Of three calls, one succeeds, one only loses its answer, and one never arrives.
      if (calls % 3 === 1) await route.fetch();
      await route.abort();
    });
  }
  for (let round = 1; round <= 5; round += 1) {
    for (const [index, page] of people.entries()) await write(page, `Line ${round} of ${index + 1}`);
    // The sockets drop after rounds 2 and 4, while texts may still be on their way.
    if (round % 2 === 0) await door.call('sockets', { drop: true });
  }
  for (const page of people) {
    // From here on the posts of this page go through, so what is left can be settled.
    await page.unroute(`**${MESSAGES}`);
    await expect(page.getByText('Sending…')).toHaveCount(0);
    const retry = page.getByRole('button', { name: 'Retry', exact: true });
    // Each retry takes its button away, so the first one is always the next in turn. Waiting for
    // the lower count, from 3 to 2 to 1 to 0, keeps a click from landing on a button that is about
    // to go.
    for (let left = await retry.count(); left > 0; left -= 1) {
      await retry.first().click();
      await expect(retry).toHaveCount(left - 1);
    }
    // A text may still be on its way when its "Retry" has gone.
    await expect(page.getByText('Sending…')).toHaveCount(0);
  }

  const there: { body: string }[] = await door.as('ana', 'GET', MESSAGES);
  const lines = there.map(({ body }) => body).filter((body) => body.startsWith('Line'));
  expect(lines).toHaveLength(10);
  expect(new Set(lines).size).toBe(10);
  // Five rounds by two people make the 10 different lines checked above. Comparing with the array
  // also demands the server's order and no extra line on either page.
  for (const page of people) await expect(page.getByText(/^Line \d of \d$/)).toHaveText(lines);
});
