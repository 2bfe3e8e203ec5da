/*
 * Takes the usage screen through its budgets, the figures for chosen days, a notice and the export
 * of runs. The page makes changes through its sheets, while `door` refuses or holds answers and
 * alters a budget behind an open sheet, to see whether the screen still agrees with the server.
 * Several tests work on budgets they did not create, such as `budget_workspace`, and so need that
 * data to be there at the start.
 */
import { press } from './steps';
import { expect, test } from './test';

test('a budget is set, changed and removed', async ({ person, door }) => {
  const page = await person('ana', '/usage');
  await press(page, 'Add a budget');
  const sheet = page.getByRole('dialog', { name: 'Add a budget' });
  const save = sheet.getByRole('button', { name: 'Save budget' });
  await sheet.getByRole('radio', { name: "One person's requests" }).click();
  // The budget is for one person, so it cannot be saved before that person is chosen.
  await expect(save).toBeDisabled();
  await sheet.getByRole('radio', { name: 'Ben Okafor' }).click();
  await sheet.getByRole('tab', { name: 'Runs' }).click();
  await sheet.getByRole('tab', { name: 'Week' }).click();
  // Runs are counted in whole numbers: 12.5 keeps the button disabled, and 12 releases it.
  await sheet.getByLabel('Limit').fill('12.5');
  await expect(save).toBeDisabled();
  await sheet.getByLabel('Limit').fill('12');

  // The refused save leaves the sheet open with its limit, so the second click can send the same
  // budget again.
  await door.next({ path: '/api/usage/budgets', status: 503, body: { error: 'The books are closed.' } });
  await save.click();
  await expect(page.getByText('The books are closed.')).toBeVisible();
  await expect(sheet.getByLabel('Limit')).toHaveValue('12');
  await save.click();
  await expect(page.getByText('Budget added')).toBeVisible();
  const budget = page.getByRole('group', { name: '12 runs a week' });
  await expect(budget).toContainText("Ben's requests");

  await budget.getByRole('button', { name: 'Change this budget' }).click();
  const change = page.getByRole('dialog', { name: 'Change this budget' });
  await expect(change.getByRole('radio', { name: 'Ben Okafor' })).toBeChecked();
  await change.getByRole('radio', { name: 'Every run in the workspace' }).click();
  await change.getByRole('tab', { name: 'Dollars' }).click();
  // This refuses the next reading of the list and not the save. The changed budget has to show
  // even though the list could not be read again.
  await door.next({ method: 'GET', path: '/api/usage/budgets', status: 403, body: { error: 'Not yours.' } });
  await change.getByRole('button', { name: 'Save budget' }).click();
  // The number 12 was left alone, and only its unit went from runs to dollars.
  const changed = page.getByRole('group', { name: '$12.00 a week' });
  await expect(changed).toContainText('Every run in the workspace');

  await changed.getByRole('button', { name: 'Remove this budget' }).click();
  await page.getByRole('button', { name: 'Remove', exact: true }).click();
  await expect(page.getByText('Budget removed')).toBeVisible();
  await expect(changed).toBeHidden();
});

test("an agent's budget stays the agent's when it is changed among all of them", async ({ person }) => {
  const page = await person('ana', '/usage');
  const budget = page.getByRole('group', { name: '2 h a week' });
  await budget.getByRole('button', { name: 'Change this budget' }).click();
  const sheet = page.getByRole('dialog', { name: 'Change this budget' });
  await expect(sheet.getByRole('radio', { name: 'Everything Mason runs, whoever asks' })).toBeChecked();
  // The limit of a time budget is typed in minutes, so 240 shows as 4 h.
  await sheet.getByLabel('Limit').fill('240');
  await sheet.getByRole('button', { name: 'Save budget' }).click();
  await expect(page.getByRole('group', { name: '4 h a week' })).toContainText('Everything Mason runs');
});

test('the figures are always those of the chosen days', async ({ person, door }) => {
  const page = await person('ben', '/usage');
  const month = page.getByText('the 30 days before');
  await expect(month).toBeVisible();

  // A first answer that comes after the second one changes nothing.
  await door.next({ path: '/api/usage/report', hold: 'last month' });
  // The start date in the address picks out the held request for "Last month" from the one for "7
  // days" that follows.
  const late = page.waitForResponse(/from=2027-02-01/);
  await press(page, 'Last month');
  await press(page, '7 days');
  await expect(page.getByText('03-04')).toBeVisible();
  // Releasing is repeated until it reports one request let go, because the request may not have
  // arrived at the first try.
  await expect.poll(() => door.call('release', { hold: 'last month' })).toEqual({ released: 1 });
  // Waits until the body of the late answer is there as well, so its figures had their chance to
  // replace those of the 7 days.
  await (await late).finished();
  await page.getByRole('tab', { name: 'Models' }).click();
  await expect(page.getByText('03-04')).toBeVisible();

  await door.next({ path: '/api/usage/report', status: 400, body: { error: 'Not those days.' } });
  await press(page, 'This month');
  await expect(page.getByText('Not those days.')).toBeVisible();
  // The old figures must go when the new days are refused, or they would stand under a choice they
  // do not belong to.
  await expect(page.getByText('cost a day')).toBeHidden();
  await press(page, '30 days');
  await expect(month).toBeVisible();
  // The chosen tab outlasts both the failed report and the change of days.
  await expect(page.getByRole('tab', { name: 'Models' })).toHaveAttribute('aria-selected', 'true');
});

test('a notice stays away once it was read, and the runs open as a table', async ({ person }) => {
  const page = await person('farid', '/usage');
  const notice = page.getByText("Tally's weekly budget is used up.");
  await expect(notice).toContainText('3 of 3 runs.');
  await page.getByRole('link', { name: 'Dismiss' }).click();
  await expect(notice).toBeHidden();
  // The table opens in a window of its own, and the wait for it has to begin before the press.
  const table = page.waitForEvent('popup');
  await press(page, 'Export these runs as CSV');
  await table;
});

test('a budget that somebody else has made stricter stays so when only its limit is changed', async ({
  person,
  door,
}) => {
  const page = await person('ana', '/usage');
  const budgets = async (): Promise<{ id: string }[]> => door.as('ana', 'GET', '/api/usage/budgets');
  const before = (await budgets()).find(({ id }) => id === 'budget_workspace');
  // Fixes the starting point: without `warn` here, the later change to `pause` would show nothing.
  // It also fails if the budget is not found.
  expect(before).toMatchObject({ onExceed: 'warn' });
  await page
    .getByRole('group', { name: '$40.00 a month' })
    .getByRole('button', { name: 'Change this budget' })
    .click();
  const sheet = page.getByRole('dialog', { name: 'Change this budget' });
  await expect(sheet.getByRole('radio', { name: 'Warn only' })).toBeChecked();

  const strict = { ...before, scope: 'workspace', onExceed: 'pause' };
  // The budget changes while the sheet is open, and the sheet must take over `pause`. Saving the
  // limit of 321 may then not bring the old `warn` back.
  await door.as('ana', 'PATCH', '/api/usage/budgets/budget_workspace', strict);
  await expect(sheet.getByRole('radio', { name: 'Pause new runs' })).toBeChecked();
  await sheet.getByLabel('Limit').fill('321');
  await sheet.getByRole('button', { name: 'Save budget' }).click();
  await expect(page.getByText('Budget saved')).toBeVisible();
  expect(await budgets()).toContainEqual(
    expect.objectContaining({ id: 'budget_workspace', limit: 321, onExceed: 'pause' }),
  );

  // Also when only the sheet itself can hear of it.
  await page
    .getByRole('group', { name: '$321.00 a month' })
    .getByRole('button', { name: 'Change this budget' })
    .click();
  await page.route(/\/api\/usage\/report/, (route) => route.abort());
  // Some servers answer the budgets within a record.
  await page.route(/\/api\/usage\/budgets$/, async (route) => {
    const answer = await route.fetch();
    await route.fulfill({ json: { budgets: await answer.json() } });
  });
  await door.as('ana', 'PATCH', '/api/usage/budgets/budget_workspace', {
    ...strict,
    limit: 321,
    onExceed: 'warn',
  });
  await sheet.getByLabel('Limit').fill('123');
  // This press does not save yet: the server's budget has changed meanwhile, so the sheet shows
  // "Warn only" and asks to be read again. The next press saves 123 together with `warn`.
  await sheet.getByRole('button', { name: 'Save budget' }).click();
  await expect(page.getByText(/Read it again before you save yours\.$/)).toBeVisible();
  await expect(sheet.getByRole('radio', { name: 'Warn only' })).toBeChecked();
  // Time to read it.
  await page.waitForTimeout(1000);
  await sheet.getByRole('button', { name: 'Save budget' }).click();
  await expect(page.getByText('Budget saved')).toBeVisible();
  expect(await budgets()).toContainEqual(
    expect.objectContaining({ id: 'budget_workspace', limit: 123, onExceed: 'warn' }),
  );
});
