/*
 * Covers the memory tab of an agent: the facts it knows, the permissions it was given in words,
 * and, on the activity tab, its check-backs. The tests act on the page and then read the same
 * facts or permissions from the server through door, so that a message on the screen isn't taken
 * for a saved change. Some change the data through door while the page is open, to see how it
 * copes with an outdated row or editor. All of them use the agent Scout, and BOAT is a fact it has
 * to know from the start.
 */
import { press } from './steps';
import { expect, test } from './test';

const MEMORY = '/agent/agent_scout?tab=memory';
const FACTS = '/api/agents/agent_scout/memories';
const BOAT = 'The night boat to Gull Rock is off until the pier is mended.';

test('a fact is corrected, forgotten and brought back with its day and its end', async ({ person, door }) => {
  const known = async (): Promise<{ content: string }[]> => door.as('ana', 'GET', FACTS);
  // Taken before the edit, because the end of the test compares the restored fact with the day,
  // end and scope it had here.
  const before = (await known()).find(({ content }) => content === BOAT);
  expect(before).toMatchObject({ expiresAt: expect.any(String) });

  const page = await person('ana', MEMORY);
  const search = page.getByRole('textbox', { name: 'Search memory' });
  // The fact has "Gull Rock is", so this finds it only if the search ignores case.
  await search.fill('gull rock IS');
  await press(page, 'Edit');
  const save = page.getByRole('button', { name: 'Save' });
  // There is nothing to save until the text differs.
  await expect(save).toBeDisabled();
  await page.getByRole('textbox', { name: 'Fact', exact: true }).fill('The night boat sails again. ');
  await save.click();
  await expect(page.getByText(/^Corrected\. Sessions that saw/)).toBeVisible();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  // The search still asks for "gull rock IS", which the corrected text no longer contains.
  await expect(page.getByText('Nothing matches.')).toBeVisible();

  await search.fill('sails again');
  // The star stands for the id of the fact. One refusal must leave the fact in the list; the
  // second "Forget" gets through.
  await door.next({ method: 'DELETE', path: `${FACTS}/*`, status: 500, body: { error: 'Not today.' } });
  await press(page, 'Forget');
  await expect(page.getByText('Not today.')).toBeVisible();
  await expect(page.getByText('The night boat sails again.')).toBeVisible();

  await press(page, 'Forget');
  await expect(page.getByText('Scout forgot 1 fact')).toBeVisible();
  await expect(page.getByRole('tab', { name: 'Memory, 13' })).toBeVisible();
  await press(page, 'Undo');
  await expect(page.getByText(/Shared with the workspace · expires/)).toBeVisible();
  // Undo must bring back more than the words. Had it saved a new fact, createdAt would be the
  // moment of the undo and the end would be lost.
  const { createdAt, expiresAt, scope } = before as Record<string, unknown>;
  expect(await known()).toContainEqual(
    expect.objectContaining({ content: 'The night boat sails again.', createdAt, expiresAt, scope }),
  );
});

test('a permission is written, given an end and taken back', async ({ person, door }) => {
  const path = '/api/agents/agent_scout/grants';
  const page = await person('ana', '/agent/agent_scout?tab=activity');
  // Holds for every request to the address, with or without something after it, until unrouteAll.
  // Both lists fail at once, and each has to show its own error and not its text for an empty
  // list.
  const refuse = (address: string, error: string) =>
    page.route(`**${address}**`, (route) => route.fulfill({ status: 403, json: { error } }));
  await refuse(path, 'Ask again later.');
  await refuse(FACTS, 'Its memory is shut.');
  await page.getByRole('tab', { name: 'Memory' }).click();
  await expect(page.getByText('Ask again later.')).toBeVisible();
  await expect(page.getByText('Its memory is shut.')).toBeVisible();
  await expect(page.getByText(/None yet|Nothing saved yet/)).toHaveCount(0);
  await page.unrouteAll();
  // Leaving the tab and coming back makes it load again; the page itself isn't reloaded.
  await page.getByRole('tab', { name: 'Activity' }).click();
  await page.getByRole('tab', { name: 'Memory' }).click();
  await expect(page.getByText(BOAT)).toBeVisible();

  await press(page, 'Add a permission');
  const words = page.getByRole('textbox', { name: 'The permission' });
  await words.fill('You may answer on the notice board. ');
  await press(page, 'Set an end date');
  await press(page, /^7 days/);
  await expect(page.getByRole('dialog', { name: 'Until' })).toHaveCount(0);
  await expect(page.getByText('Until Mar 17')).toBeVisible();
  // Choosing a date must not touch what was typed. The space at the end is still there, and is
  // dropped only on saving.
  await expect(words).toHaveValue('You may answer on the notice board. ');
  await press(page, 'Add permission');
  await expect(page.getByText('Until Mar 17 · Ana')).toBeVisible();
  // Worked out in the page, because its time zone decides when the day ends. Months count from 0,
  // so 2 is March: seven days after Mar 10, up to the last second of Mar 17.
  const end = await page.evaluate(() => new Date(2027, 2, 17, 23, 59, 59).toISOString());
  expect(await door.as('ana', 'GET', path)).toContainEqual(
    expect.objectContaining({ text: 'You may answer on the notice board.', expiresAt: end }),
  );
  await press(page, 'Remove: You may answer on the notice board.');
  await expect(page.getByText('Until Mar 17 · Ana')).toBeHidden();
});

test('a check-back is cancelled from the activity of its agent', async ({ person }) => {
  const page = await person('ana', '/agent/agent_scout?tab=activity');
  await expect(page.getByText(/^Waiting · tomorrow at .* · #release-3 · for you$/)).toBeVisible();
  await press(page, /^Cancel$/);
  await expect(page.getByText('Check-back cancelled')).toBeVisible();
  // A cancelled check-back stays in the activity as a record; only its state changes.
  await expect(page.getByText(/^Cancelled · tomorrow at/)).toBeVisible();
});

test('a fact that was forgotten elsewhere goes once it is tried', async ({ person, door }) => {
  const page = await person('ana', MEMORY);
  await page.getByRole('textbox', { name: 'Search memory' }).fill('night boat');
  await expect(page.getByText(BOAT)).toBeVisible();
  const facts: { id: string; content: string }[] = await door.as('ana', 'GET', FACTS);
  // Deleted behind the page's back, so the row that is pressed next stands for a fact the server
  // no longer has. The page then says so and drops the row.
  await door.as('ana', 'DELETE', `${FACTS}/${facts.find(({ content }) => content === BOAT)?.id}`);
  await press(page, 'Forget');
  await expect(page.getByText('It forgot that already.')).toBeVisible();
  await expect(page.getByText(BOAT)).toHaveCount(0);
});

test('who only uses an agent reads what it may do and knows, and changes neither', async ({ person }) => {
  const page = await person('greta', MEMORY);
  await expect(page.getByText(BOAT)).toBeVisible();
  await expect(page.getByText(/Owner only/)).toHaveCount(0);
  await expect(
    page.getByRole('button', { name: /^(Edit|Forget|Share|Remove|Add a permission)/ }),
  ).toHaveCount(0);
  // Measures how far down a text stands. Without a box it gives 0, which makes the comparison
  // below fail.
  const top = async (text: string) => (await page.getByText(text).first().boundingBox())?.y ?? 0;
  // The line with the end date has to begin more than 20 pixels below the start of the permission,
  // so the two don't lie on top of each other.
  expect(await top('No end date · Ana')).toBeGreaterThan(
    (await top('You may draft answers to passengers.')) + 20,
  );
});

test('a permission that somebody else narrows stays narrow when only its end is set', async ({
  person,
  door,
}) => {
  const path = '/api/agents/agent_scout/grants';
  const { id } = await door.as('ana', 'POST', path, { text: 'You may post in every room.' });
  // Plays the other person: it changes the words of the same permission while the page is open.
  const write = (text: string) => door.as('ana', 'PUT', `${path}/${id}`, { text });
  const page = await person('ana', MEMORY);
  await expect(page.getByText('You may post in every room.')).toBeVisible();

  await write('You may post in #general.');
  // The row still has the old words, but the editor must open with the narrower ones. Otherwise
  // saving an end date would widen the permission again.
  await press(page, /^You may post in every room\./);
  const words = page.getByRole('textbox', { name: 'The permission' });
  await expect(words).toHaveValue('You may post in #general.');
  await press(page, 'Set an end date');
  await press(page, /^7 days/);
  await expect(page.getByText('Until Mar 17')).toBeVisible();

  await write('You may post in #release.');
  // This press saves nothing. It finds that the words have changed since the editor opened, puts
  // the new ones into the field and asks for another look.
  await press(page, 'Save');
  await expect(page.getByText(/^Somebody else has changed this meanwhile\. Read it again/)).toBeVisible();
  await expect(words).toHaveValue('You may post in #release.');
  // A sooner press does nothing: nobody has read the warning by then.
  await page.waitForTimeout(1000);
  await press(page, 'Save');
  await expect(words).toHaveCount(0);
  expect(await door.as('ana', 'GET', path)).toContainEqual(
    expect.objectContaining({ id, text: 'You may post in #release.', expiresAt: expect.any(String) }),
  );
});
