/*
 * Browser tests of writing knowledge pages: two writers on one page, a link to a page that doesn't
 * exist yet, and going back to an old version. Version numbers run through them, since each save
 * adds one and a save built on an older version is refused. The checks name exact versions, so
 * they depend on the number each page starts with and on the order of the saves.
 */
import { press } from './steps';
import { expect, test } from './test';

test('two people write on one page, and neither loses a word', async ({ person, door }) => {
  const page = await person('ana', '/knowledge/page_release');
  await press(page, /^Edit$/);
  const text = page.getByLabel('Page text');
  // The starting text is kept because the words of both writers are added around it, Ben's above
  // and Ana's below.
  const before = await text.inputValue();
  await text.fill(`${before}\n\nAna was here.`);

  // Ben builds on version 9 and so makes version 10, while Ana's open editor still rests on 9.
  await door.as('ben', 'PATCH', '/api/knowledge/pages/page_release', {
    body: `Ben was here.\n\n${before}`,
    baseVersion: 9,
  });
  // The phone's back key, which puts the keyboard away first.
  await page.keyboard.press('Escape');
  await page.keyboard.press('Escape');
  await expect(page.getByText('Cancel or save first.')).toBeVisible();
  await press(page, 'Save');
  await expect(page.getByText(/^Ben Okafor saved version 10/)).toBeVisible();
  // The refused save has to leave her draft exactly as it was, since it is the only copy of her
  // words.
  await expect(text).toHaveValue(`${before}\n\nAna was here.`);

  await press(page, 'Reload the page');
  await expect(text).toHaveValue(`Ben was here.\n\n${before}`);
  // Reloading has put Ben's text in place of Ana's draft, so she adds her line to it again. From
  // here on she builds on version 10.
  await text.fill(`Ben was here.\n\n${before}\n\nAna was here.`);

  // What is typed while it is being saved goes into the next version.
  await door.next({ method: 'PATCH', path: '/api/knowledge/pages/page_release', hold: 'save' });
  await press(page, 'Save');
  // The held save already left without the last word. It makes version 11, so the open editor has
  // to announce 12 for the rest.
  await text.fill(`Ben was here.\n\n${before}\n\nAna was here. Twice.`);
  await door.call('release', { hold: 'save' });
  await expect(page.getByText(/^Saving makes version 12/)).toBeVisible();
  await press(page, 'Save');
  for (const words of ['Ben was here.', 'Ana was here. Twice.']) {
    await expect(page.getByText(words)).toBeVisible();
  }
  await expect(page.getByText(/^v12 /)).toBeVisible();
});

test('a link to a page that nobody has written makes it, and leads there from then on', async ({
  person,
  door,
}) => {
  // The list of pages is held back so that links are clicked before the page can know where they
  // lead.
  await door.next({ method: 'GET', path: '/api/knowledge', hold: 'pages' });
  const page = await person('ana', '/knowledge/page_index');
  // The phone doesn't know yet which pages exist.
  await page.getByText('Refunds', { exact: true }).click();
  await door.call('release', { hold: 'pages' });
  const title = page.getByLabel('Title', { exact: true });
  // A click may come too early to have an effect, so the block is repeated until the title is
  // filled in. It clicks only while the form isn't there, and the short timeouts keep one failed
  // try from using up the time for the others.
  await expect(async () => {
    if (!(await title.isVisible())) await page.getByText('Winter timetable').click({ timeout: 500 });
    await expect(title).toHaveValue('Winter timetable', { timeout: 500 });
  }).toPass();
  await press(page, 'Create and write it');
  await page.getByLabel('Page text').fill('Fewer boats, more tea. See [[Refunds]].');
  await press(page, 'Save');
  await expect(page.getByText('Fewer boats, more tea.')).toBeVisible();
  await press(page, 'Back');
  // The same link that offered to create the page has to open it now.
  await page.getByText('Winter timetable').click();
  await expect(page.getByText('Fewer boats, more tea.')).toBeVisible();
  await page.getByText('Refunds', { exact: true }).last().click();
  await expect(page.getByRole('heading', { name: 'Refunds' })).toBeVisible();
});

test('an old version is compared with the one before it, and comes back as a new one', async ({ person }) => {
  const page = await person('ana', '/knowledge/page_release');
  await press(page, 'History');
  await press(page, /^v8/);
  const changes = page.getByLabel('Changes');
  await expect(changes).toContainText('## Going back');
  await expect(changes).not.toContainText('Gull Rock');
  await press(page, 'Restore version 8');
  // The pattern is anchored at both ends because "Restore version 8" begins with the same word.
  // This is the button that confirms.
  await press(page, /^Restore$/);
  // The page stood at version 9. Going back adds version 10 with the old text and removes nothing
  // from the history.
  await expect(page.getByText('Version 8 is back, as version 10.')).toBeVisible();
  await expect(page.getByText(/^v10 · Updated/)).toBeVisible();
  await expect(page.getByText(/^The small lines first/)).toBeVisible();
});
