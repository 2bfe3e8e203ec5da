/*
 * Browser tests of the home screen: its live rows, its header, the workspace switcher, the picker
 * for new messages and pulling to refresh. Most steps change something through the door or a
 * second browser and then wait until the screen shows it. Where a request has to fail or be slow,
 * that is arranged before the gesture that sends it. Unread counts are read from the end of a
 * row's text, so many patterns are anchored with a dollar sign.
 */
import type { Page } from '@playwright/test';
import { pull, send } from './steps';
import { expect, test } from './test';

/** A row of the home list, by the name it starts with. */
const row = (page: Page, name: string) =>
  page.getByRole('button').filter({ has: page.getByText(name, { exact: true }) });

test('rooms and messages tell live what was written, and how much of it is unread', async ({
  person,
  door,
}) => {
  const page = await person('ana', '/home');
  const random = row(page, 'random');
  // Hugo's line has to be there first. Only then does the change to Inês below prove that the row
  // was updated while it was on screen.
  await expect(random).toContainText('Hugo:');

  await door.write('ines', 'room_random', 'The **poster** is up');
  await expect(random).toContainText('Inês: The poster is up');
  await expect(random).toContainText(/1$/);
  await door.write('ines', 'room_random', '@ana look at it');
  await expect(random).toContainText(/@1$/);

  await random.click();
  await expect(page.getByText('@Ana Lima look at it')).toBeInViewport();
  await page.getByRole('button', { name: 'Back' }).click();
  // Nothing may follow the words of the message, so this pattern also proves that the count is
  // gone.
  await expect(random).toContainText(/look at it$/);
});

test('what somebody writes and takes back is counted and uncounted on another phone', async ({ person }) => {
  const ana = await person('ana', '/room/room_random');
  const ben = await person('ben', '/home');
  const random = row(ben, 'random');
  // The row has to start without a count, or the 1 expected below could be an old one.
  await expect(random).not.toContainText(/\d$/);

  await send(ana, 'Message #random', 'Who took my umbrella?');
  // One pattern covers the preview and the count, so both have to be right at the same moment.
  await expect(random).toContainText(/Ana: Who took my umbrella\?.*1$/);

  // The message is held only when nothing is being sent any more, so that the deletion concerns a
  // message that has arrived.
  await expect(ana.getByText('Sending…')).toHaveCount(0);
  await ana.getByText('Who took my umbrella?').click({ delay: 700 });
  await ana.getByRole('button', { name: /^Delete message/ }).click();
  await ana.getByRole('button', { name: 'Delete', exact: true }).click();
  // The negated pattern has two halves: the row passes only when the word is gone and no digit is
  // left at its end.
  await expect(random).not.toContainText(/umbrella|\d$/);
});

test('the header comes to rest whole or as one row', async ({ person }) => {
  const page = await person('ana', '/home');
  const rooms = page.getByRole('heading', { name: 'Rooms' });
  await expect(rooms).toBeVisible();
  // Rounding lets positions with fractions of a pixel be compared exactly. A heading without a box
  // counts as 0.
  const top = async () => Math.round((await rooms.boundingBox())?.y ?? 0);
  const whole = await top();

  // The wheel turns whatever lies under the pointer, so the pointer has to be over the list first.
  await page.mouse.move(195, 500);
  await page.mouse.wheel(0, 60);
  // The wheel moves 60 pixels, but the heading has to end 101 higher. If it started at 200, the
  // poll waits for 99 and not for 140, so a header that stops halfway fails.
  await expect.poll(top).toBe(whole - 101);
  await page.mouse.wheel(0, -60);
  await expect.poll(top).toBe(whole);
  await page.mouse.wheel(0, 60);
  await expect.poll(top).toBe(whole - 101);
  await page.getByRole('button', { name: 'Search', exact: true }).click();
  await expect(page.getByPlaceholder('Search Harbor Studio')).toBeFocused();
});

test('the switcher opens by its address, once, and leads to another workspace', async ({ person, door }) => {
  type Summary = { agents?: number };
  const summaries: Summary[] = await door.as('ana', 'GET', '/api/workspaces');
  // The agents count is optional in the type. It is taken out of each summary here, so the sheet
  // has to manage with a list that lacks it.
  const uncounted = summaries.map(({ agents: _, ...summary }) => summary);
  await door.next({ path: '/api/workspaces', body: uncounted, times: 9 });
  const page = await person('ana', '/home?workspaces=1');
  const sheet = page.getByRole('dialog', { name: 'Workspaces' });
  await expect(sheet.getByText('Signed in as Ana Lima')).toBeVisible();
  // The query has to vanish from the address, or loading the page again would open the sheet a
  // second time.
  await expect(page).toHaveURL(/\/home$/);
  await sheet.getByRole('button', { name: /Rowing Club member \d/ }).click();
  await expect(page.getByRole('button', { name: 'Rowing Club, switch workspace' })).toBeVisible();
  await expect(sheet).toBeHidden();
});

test('a group is picked by name, and kept when it could not be started', async ({ person, door }) => {
  const page = await person('ana', '/home');
  await page.getByRole('button', { name: 'New message' }).click();
  const sheet = page.getByRole('dialog', { name: 'New message' });
  const search = sheet.getByRole('textbox', { name: 'Who to message' });

  await search.fill(' nobody ');
  await expect(sheet.getByText('Nobody called “ nobody ” here.')).toBeVisible();
  await search.fill('cleo');
  await sheet.getByRole('checkbox', { name: /Cleo Martin/ }).click();
  await expect(sheet.getByRole('button', { name: 'Message Cleo' })).toBeVisible();
  // A new search changes the list, but the choice of Cleo has to outlast it: the button below
  // names both people.
  await search.fill('far');
  await sheet.getByRole('checkbox', { name: /Farid Haddad/ }).click();

  await door.next({ method: 'POST', path: '/api/dms', status: 503, body: { error: 'Back in a minute.' } });
  const start = sheet.getByRole('button', { name: 'Start group with Cleo and Farid' });
  await start.click();
  await expect(page.getByText('Back in a minute.')).toBeVisible();
  // Nobody is picked again between the two clicks, so the second can only succeed if the sheet
  // kept its choice after the failure.
  await start.click();
  await expect(page.getByLabel('Message Cleo and Farid')).toBeVisible();
});

test('pulling the list down asks the server again, and says when that fails', async ({ person, door }) => {
  const page = await person('ana', '/home');
  // The first load has to be over before the failing route is set, so that the route meets the
  // pull and not that load.
  await expect(page.getByText('marketing', { exact: true })).toBeVisible();
  await expect(page.getByText('Live ·')).toBeVisible();
  const failing = { status: 503, json: { error: 'Back in a minute.' } };
  await page.route('**/api/conversations', (route) => route.fulfill(failing));
  await pull(page);
  await expect(page.getByText('Back in a minute.')).toBeVisible();
  await page.unroute('**/api/conversations');
  // The pull failed and nothing has asked for the list again in this test, so the row has to be
  // the one from before.
  await expect(page.getByText('marketing', { exact: true })).toBeVisible();

  // The answer is held back so that the spinner stays long enough to be measured.
  await door.next({ path: '/api/conversations', hold: 'reload' });
  await pull(page);
  const spinner = page.getByLabel('Refreshing');
  await expect(spinner).toBeVisible();
  const header = await page.getByText(/^Live ·/).boundingBox();
  // A header without a box counts as 0, while a spinner without one gives undefined, which fails
  // the check.
  expect((await spinner.boundingBox())?.y, 'the header covers the spinner').toBeGreaterThan(header?.y ?? 0);
  await door.call('release', { hold: 'reload' });
  await expect(spinner).toBeHidden();
});
