/*
 * Changes an agent's profile, model, abilities and rules on the tabs of its page, uses it in a
 * room and removes it. Unsaved changes belong to the tab they were made on: the bar counts and
 * saves those of the open tab, and the others wait, marked "unsaved" in their tab's name. The long
 * first test depends on its order, as each save is compared with what the server has by then. The
 * tests share the seeded agents and look at them as an owner and as a member who may only use
 * them.
 */
import { press } from './steps';
import { expect, test } from './test';

test('an agent is changed in several tabs, each of which saves its own part', async ({ person, door }) => {
  const page = await person('ana', '/agent/agent_scout');
  const open = (name: string | RegExp) => page.getByRole('tab', { name }).click();
  const bar = page.getByRole('region', { name: 'Unsaved changes' });
  const handle = page.getByRole('textbox', { name: 'Handle' });

  await page.getByRole('textbox', { name: 'Name', exact: true }).fill('Ranger ');
  // Another member has this handle, which makes the first save fail. The "@" in front doesn't hide
  // that.
  await handle.fill('@Mason');
  await open('Runs on');
  await expect(bar).toBeHidden();
  await page.getByRole('checkbox', { name: /^Opus/ }).click();
  await expect(page.getByText('Save the model first.')).toBeVisible();
  await open('What it can do');
  await page.getByRole('radio', { name: /^Can edit files/ }).click();
  await page.getByRole('checkbox', { name: /^Look at Git history/ }).click();
  await page.getByRole('checkbox', { name: /^Read pull requests/ }).click();
  // Together these choices are the "Writer" template.
  await expect(page.getByRole('radio', { name: /^Writer/ })).toBeChecked();

  // Android may end an app in the background: the changes must outlive that.
  await page.reload();
  // The two are the name and the handle. The model and the abilities were changed as well, but
  // count on their own tabs.
  await expect(bar).toContainText('2 changes not saved');
  await press(page, 'Save');
  await expect(page.getByText('Another member already uses that handle.').first()).toBeVisible();
  await expect(handle).toHaveAttribute('aria-invalid', 'true');
  await handle.fill('ranger');
  await press(page, 'Save');
  await expect(page.getByText('Saved Ranger')).toBeVisible();
  await expect(bar).toBeHidden();
  await expect(page.getByRole('textbox', { name: 'Name', exact: true })).toHaveValue('Ranger');

  // Asks the server, since the page would show unsaved choices too.
  const saved = async () => {
    const members: { id: string; handle: string; agent?: object }[] = await door.as(
      'ana',
      'GET',
      '/api/members',
    );
    return members.find(({ id }) => id === 'agent_scout');
  };
  // Saving the first tab must not take the others along: the handle is new, while the model and
  // the access level are still the old ones.
  expect(await saved()).toMatchObject({
    handle: 'ranger',
    agent: { model: 'haiku', accessLevel: 'read_only' },
  });
  await open('What it can do, unsaved');
  await press(page, 'Save');
  await expect(bar).toBeHidden();
  await open('Runs on, unsaved');
  await press(page, 'Discard');
  await expect(bar).toBeHidden();
  await expect(page.getByRole('checkbox', { name: /^Haiku/ })).toBeChecked();
  // The abilities were saved and the model was discarded, so "edit" and "writer" stand beside the
  // old "haiku".
  expect(await saved()).toMatchObject({ agent: { model: 'haiku', accessLevel: 'edit', template: 'writer' } });
});

test('rules that could not be loaded are asked for again when their tab opens', async ({ person, door }) => {
  const path = '/api/agents/agent_scout/permission-rules';
  // Refuses the first request for the rules. The tab must not call them empty then, and opening it
  // again asks once more.
  await door.next({ method: 'GET', path, status: 403, body: { error: 'Not now.' } });
  const page = await person('ana', '/agent/agent_scout?tab=abilities');
  await expect(page.getByText('Not now.')).toBeVisible();
  await expect(page.getByText('Nothing saved yet.')).toBeHidden();
  await page.getByRole('tab', { name: 'Tools' }).click();
  await page.getByRole('tab', { name: 'What it can do' }).click();
  await expect(page.getByText('Nothing saved yet.')).toBeVisible();

  const rule = page.getByRole('textbox', { name: 'Add a rule' });
  await rule.fill('Bash(npm run lint:*)');
  await press(page, 'Add');
  await expect(rule).toHaveValue('');
  await press(page, 'Remove Bash(npm run lint:*)');
  await expect(page.getByText('Scout asks before Bash(npm run lint:*) again')).toBeVisible();
  await expect(page.getByText('Nothing saved yet.')).toBeVisible();
});

test('who may not change an agent reads how it is set up, and uses it in a room', async ({ person }) => {
  // The address names a tab that this member doesn't get; the page has to open all the same and
  // say who may change the agent.
  const page = await person('farid', '/agent/agent_scout?tab=sharing');
  await expect(
    page.getByText('Only Ana and the people they let manage Scout can change this.'),
  ).toBeVisible();
  await expect(page.getByRole('textbox')).toHaveCount(0);
  await expect(page.getByRole('tab', { name: /Sharing|Ownership|Usage/ })).toHaveCount(0);
  await press(page, 'Use in room');
  await press(page, /general/);
  // The space after the handle lets the person type on at once.
  await expect(page.getByRole('textbox', { name: /Message/ })).toHaveValue('@scout ');
});

test('an agent is removed, after a question', async ({ person }) => {
  const page = await person('ana', '/agents');
  await page
    .getByRole('button', { name: /^Ledger/ })
    .first()
    .click();
  await press(page, 'Remove Ledger');
  // Looked up within the question, because "Remove Ledger" on the page behind it matches "Remove"
  // too.
  await page.getByRole('alertdialog').getByRole('button', { name: 'Remove' }).click();
  await expect(page.getByText('Removed Ledger')).toBeVisible();
  await expect(page).toHaveURL(/\/agents$/);
});
