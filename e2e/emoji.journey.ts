/*
 * Goes through the emoji picker of a message field: choosing, searching, moving between groups,
 * and adding a picture as a new emoji. What is picked ends up in the field's text, either as a
 * character or as a name between colons. The first test reloads to see what is remembered, and the
 * second uses another person's open page to see what is shared.
 */
import { expect, test } from './test';

const ROOM = '/room/room_general';

test('an emoji picked in a skin tone goes into the text, and is at hand the next time', async ({
  person,
}) => {
  const page = await person('ana', ROOM);
  const text = page.getByLabel('Message #general');
  const tab = (name: string) => page.getByRole('tab', { name });

  await text.fill('Morning');
  await page.getByRole('button', { name: 'Emoji', exact: true }).click();
  await page.getByRole('button', { name: 'Skin tone' }).click();
  // A leading colon and a part of the name are enough to search.
  await page.getByLabel('Search emoji').fill(':bicep');
  await expect(page.getByText('Results')).toBeVisible();
  await page.getByRole('button', { name: 'flexed biceps' }).click();
  // The space before the emoji is optional. The skin tone is a character of its own after the arm,
  // so an emoji without the tone would not match.
  await expect(text).toHaveValue(/^Morning ?💪🏻/);

  // The reload drops what the page held in memory, so the recent emoji and its tone have to come
  // from somewhere that lasts.
  await page.reload();
  await text.focus();
  await page.getByRole('button', { name: 'Emoji', exact: true }).click();
  await expect(page.getByText('Frequently used')).toBeVisible();
  // The same emoji can stand under “Frequently used” and again in its own group; the first is the
  // one at hand.
  await expect(page.getByRole('button', { name: 'flexed biceps' }).first()).toHaveText('💪🏻');
  await expect(page.getByRole('button', { name: 'check mark button' })).toBeVisible();

  // A tab taken during a search leaves the search.
  await page.getByLabel('Search emoji').fill('nothing like it');
  await expect(page.getByText('No emoji match')).toBeVisible();
  await tab('Flags').click();
  await expect(page.getByLabel('Search emoji')).toHaveValue('');
  await expect(page.getByRole('button', { name: 'chequered flag' })).toBeInViewport();
  await expect(tab('Flags')).toHaveAttribute('aria-selected', 'true');
  await tab('Food & drink').click();
  await expect(page.getByRole('button', { name: 'grapes' })).toBeInViewport();
});

test("a picture becomes one of the workspace's own emoji, for everybody", async ({ person }) => {
  const ana = await person('ana', ROOM);
  const ben = await person('ben', ROOM);
  await ana.getByLabel('Message #general').focus();
  await ana.getByRole('button', { name: 'Emoji', exact: true }).click();
  await ana.getByRole('button', { name: 'Add emoji' }).click();

  // Has the same name as the button that opened the form. A locator must match exactly one element
  // here, so the opener has to be gone by now.
  const add = ana.getByRole('button', { name: 'Add emoji' });
  await expect(add).toBeDisabled();
  // Listening starts before the click and is awaited after it; otherwise the chooser could open
  // unheard.
  const chooser = ana.waitForEvent('filechooser');
  await ana.getByRole('button', { name: 'Pick a square picture' }).click();
  const pixel =
    'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==';
  await (await chooser).setFiles({
    name: 'Party Parrot.png',
    mimeType: 'image/png',
    buffer: Buffer.from(pixel, 'base64'),
  });
  // The name is suggested from the file's: “Party Parrot.png” loses its ending, goes to lower case
  // and gets a hyphen for the space.
  await expect(ana.getByLabel('Emoji name')).toHaveValue('party-parrot');
  await add.click();
  await expect(ana.getByText(':party-parrot: added')).toBeVisible();

  // Ben's page was open before the emoji existed and isn't reloaded.
  await ben.getByLabel('Message #general').focus();
  await ben.getByRole('button', { name: 'Emoji', exact: true }).click();
  await ben.getByRole('button', { name: 'party-parrot' }).click();
  await expect(ben.getByLabel('Message #general')).toHaveValue(/:party-parrot:/);
});
