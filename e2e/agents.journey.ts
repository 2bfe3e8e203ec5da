/*
 * Making an agent is followed from the form to the stored member, with one refusal on the way, and
 * a person without a computer is led to connect one instead. What was typed has to survive the
 * refusal, because the second attempt sends the same form again. The page shows the result first,
 * and the server's list of members then confirms what was saved.
 */
import { press } from './steps';
import { expect, test } from './test';

test('an agent is made on one of the own computers, and opens once it is there', async ({ person, door }) => {
  const page = await person('ana', '/agents');
  await press(page, 'New agent');
  const sheet = page.getByRole('dialog', { name: 'New agent' });
  const create = sheet.getByRole('button', { name: 'Create agent' });
  const name = sheet.getByRole('textbox', { name: 'Name' });
  await name.fill(' Marée Basse ');
  await expect(sheet.getByText('Mentioned as @maree-basse')).toBeVisible();
  await sheet.getByRole('textbox', { name: 'Instructions' }).fill('Watch the tides.\n');
  await sheet.getByRole('radio', { name: 'Full access' }).click();
  await expect(sheet.getByText(/^Only for agents you trust/)).toBeVisible();

  await door.next({ method: 'POST', path: '/api/agents', status: 403, body: { error: 'Not today.' } });
  await create.click();
  await expect(sheet.getByRole('alert')).toHaveText('Not today.');
  await expect(name).toHaveValue(' Marée Basse ');
  await create.click();
  await expect(page.getByText('Marée Basse created')).toBeVisible();
  await expect(page).toHaveURL(/\/agent\//);
  await expect(page.getByText('@maree-basse · yours')).toBeVisible();

  await page.goBack();
  // The `s` flag lets the dot match line breaks too, as the name and the details may stand on
  // separate lines.
  await expect(page.getByRole('button', { name: /Marée Basse.*Agent · ready · full access/s })).toBeVisible();
  const members: { displayName: string; agent?: object }[] = await door.as('ana', 'GET', '/api/members');
  // The name is stored trimmed, while the instructions keep their final line break.
  expect(members.find(({ displayName }) => displayName === 'Marée Basse')?.agent).toMatchObject({
    instructions: 'Watch the tides.\n',
    gatewayId: 'computer_macbook',
  });
});

test('who has no computer connects one first', async ({ person }) => {
  const page = await person('cleo', '/agents');
  await expect(page.getByText(/^\d of \d online$/)).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Yours' })).toBeHidden();
  await expect(page.getByRole('button', { name: 'New agent' })).toBeHidden();
  await press(page, 'Connect a computer');
  await expect(page).toHaveURL(/\/computers\?add=1/);
});
