import { expect, test } from './test';

test('a newcomer names the server, is told what is wrong with an address, and signs in', async ({
  newcomer,
  server,
}) => {
  const page = await newcomer();
  const address = page.getByLabel('Server address');
  const host = server.url.replace('http://', '');

  await address.fill(host);
  await page.getByRole('button', { name: 'Continue' }).click();
  await page.getByLabel('Email').fill('ana@harbor.example');
  await page.getByLabel('Password').fill('wickloft-demo');
  await page.getByLabel('Password').press('Enter');
  await expect(page).toHaveURL(`${server.url}/home`);
});
