/*
 * Four journeys through access to agents, each against the running app in the browsers of named
 * people. Access is given and taken back on one page, or given by one person and watched for in
 * another's open browser. `person` opens a page signed in as somebody, and `door` acts as someone
 * who has no page of their own in the test. The pages of the second person are not reloaded, so
 * what changes there has to arrive by itself. The order matters: a page that should notice a
 * change is opened before the change is made.
 */
import { press } from './steps';
import { expect, test } from './test';

test('access that was allowed on a card is taken back under Sharing', async ({ person }) => {
  const page = await person('ana', '/activity');
  // While something waits, the tab's name carries a count, as in "Agents, 2". After the request is
  // allowed the tab is looked up again as plain "Agents", so that lookup also shows that nothing
  // is left waiting.
  const waiting = page.getByRole('tab', { name: /^Agents, \d+$/ });
  await waiting.click();
  const card = page.getByLabel('Greta Holm asks through Scout');
  const always = card.getByRole('radio', { name: 'Always for Greta' });
  await always.click();
  await expect(always).toBeChecked();
  // Given up, and asked anew the next time.
  await page.reload();
  await waiting.click();
  await expect(card.getByRole('radio', { name: 'Just this request' })).toBeChecked();
  await always.click();
  await card.getByRole('button', { name: 'Allow', exact: true }).click();
  await expect(card).toHaveCount(0);

  await page.getByRole('tab', { name: 'Agents', exact: true }).click();
  await press(page, /^Scout/);
  await page.getByRole('tab', { name: 'Sharing' }).click();
  await expect(page.getByText(/^Until you take it back · given/)).toBeVisible();
  await press(page, /^Take back from Greta Holm/);
  await expect(page.getByText('Taken back from Greta', { exact: true })).toBeVisible();
  await expect(page.getByText(/^Nothing yet\. When someone/)).toBeVisible();
});

test('an agent is shared with somebody, who finds it at once', async ({ person }) => {
  const [ana, mira] = await Promise.all([
    person('ana', '/agent/agent_ledger?tab=sharing'),
    person('mira', '/agents'),
  ]);
  const ledger = mira.getByRole('button', { name: /^Ledger/ });
  // Scout is awaited first because a count of zero also holds on a list that has not loaded yet.
  // Once Scout shows, the missing Ledger means that Mira really has no access.
  await expect(mira.getByRole('button', { name: /^Scout/ })).toBeVisible();
  await expect(ledger).toHaveCount(0);

  await ana.getByRole('checkbox', { name: /Mira Patel/ }).click();
  await press(ana, 'Save sharing');
  await expect(ana.getByText('Sharing saved')).toBeVisible();
  await expect(ana.getByRole('region', { name: 'Unsaved changes' })).toBeHidden();
  await expect(ledger).toBeVisible();
});

test('an agent goes to another owner, who accepts it in another browser', async ({ person }) => {
  const ana = await person('ana', '/agent/agent_scout?tab=versions');
  const transfers = '**/api/agent-transfers';
  // The refusal is answered inside Ana's browser and never reaches the server. It stays in force
  // until `unroute`, however often the page asks.
  await ana.route(transfers, (route) => route.fulfill({ status: 403, json: { error: 'Not now.' } }));
  await ana.getByRole('tab', { name: 'Ownership' }).click();
  await expect(ana.getByText('Not now.')).toBeVisible();
  await expect(ana.getByRole('button', { name: 'Hand it to…' })).toHaveCount(0);
  await ana.unroute(transfers);
  // Leaving the tab and coming back makes it ask for the transfers again, now without the refusal
  // in between.
  await ana.getByRole('tab', { name: 'Versions' }).click();
  await ana.getByRole('tab', { name: 'Ownership' }).click();
  await press(ana, 'Hand it to…');
  const sheet = ana.getByRole('dialog', { name: 'Hand it to…' });
  await sheet.getByPlaceholder('Find people').fill('@ben');
  await sheet.getByRole('button', { name: /Ben Okafor/ }).click();
  await expect(ana.getByText('Waiting for Ben Okafor to accept')).toBeVisible();

  const ben = await person('ben', '/agents');
  await expect(ben.getByText('Ana Lima wants to hand you Scout')).toBeVisible();
  await press(ben, 'Take it over: Scout');
  const takeover = ben.getByRole('dialog', { name: 'Take over Scout' });
  await expect(takeover.getByRole('checkbox', { name: /Ben’s Mac Studio/ })).toBeChecked();
  await takeover.getByRole('button', { name: 'Take it over' }).click();
  await expect(
    takeover.getByText(/^It's yours now\. Add your own MCP servers for letters, tides/),
  ).toBeVisible();
  await takeover.getByRole('button', { name: 'Done' }).click();
  await expect(ben.getByText('Handed to you')).toHaveCount(0);
  // Ana's page is still open on Scout. Both tabs have to vanish there once Ben has taken it over,
  // with no reload.
  await expect(ana.getByRole('tab', { name: /Sharing|Ownership/ })).toHaveCount(0);
});

test('who only maintains an agent reads whose it is, and may take themselves out', async ({ person }) => {
  const page = await person('ana', '/agent/agent_mason?tab=ownership');
  await expect(page.getByText(/^Mason is Ben Okafor's: it runs on their computer/)).toBeVisible();
  await expect(page.getByRole('button', { name: /^Add a maintainer|^Hand it to/ })).toHaveCount(0);
  await expect(page.getByRole('tab', { name: 'Sharing' })).toHaveCount(0);
  await press(page, 'Remove Ana Lima');
  await expect(page.getByRole('tab', { name: 'Ownership' })).toHaveCount(0);
});

test('whoever offers an agent that is on offer already reads to whom', async ({ person, door }) => {
  const ben = await person('ben', '/agent/agent_proof?tab=ownership');
  await press(ben, 'Hand it to…');
  // The other offer is made while Ben's sheet is already open, so the sheet still lets him choose
  // Mira. His choice then meets an agent that is on offer to Greta, and the page has to show her
  // name and not Mira's.
  await door.as('kemi', 'POST', '/api/agents/agent_proof/transfers', { to: 'member_greta' });
  await ben
    .getByRole('dialog')
    .getByRole('button', { name: /Mira Patel/ })
    .click();
  await expect(ben.getByText('Proof is offered to somebody already.')).toBeVisible();
  await expect(ben.getByText('Waiting for Greta Holm to accept')).toBeVisible();
});
