/*
 * Browser tests of how shared knowledge is kept correct: proposals by agents, reviews of facts,
 * and a bio that is open twice. Each one lets something change under an open form, from another
 * browser or through the door, and checks that the typed words survive. Saves are made to fail or
 * wait once, then repeated from the same form. The second browser shows that results arrive
 * without a reload.
 */
import { press } from './steps';
import { expect, test } from './test';

test("an agent's edit is changed and approved, another proposal turned down", async ({ person, door }) => {
  const [ana, ben] = [await person('ana', '/knowledge'), await person('ben', '/knowledge')];
  await press(ana, /Scout proposed an edit/);
  await press(ana, 'Edit first');
  const text = ana.getByLabel('Page text');
  await text.fill('Give it back.');

  // The page changes under the open proposal.
  const path = '/api/knowledge/pages/page_refunds';
  // Greta's change has to name the version it builds on, so that version is read first. The notice
  // Ana gets has to show the number after it.
  const { page } = await door.as('greta', 'GET', path);
  await door.as('greta', 'PATCH', path, { tags: [], body: 'New words.', baseVersion: page.version });
  await expect(ana.getByText(`now version ${page.version + 1}`)).toBeVisible();
  await expect(text).toHaveValue('Give it back.');

  // The star stands for the proposal's id, which the test doesn't know. The failing answer below
  // is built from the same two fields.
  const approve = { method: 'POST', path: '/api/knowledge/proposals/*/approve' };
  await door.next({ ...approve, status: 500, body: { error: 'The stamp is dry.' } });
  await press(ana, 'Approve mine');
  await expect(ana.getByText('The stamp is dry.')).toBeVisible();
  await expect(text).toHaveValue('Give it back.');
  // The same button is pressed again without typing, so the approval has to carry the text that
  // outlasted the failure.
  await press(ana, 'Approve mine');
  await expect(ana.getByText('Approved: the page is updated.')).toBeVisible();
  await expect(ana.getByRole('heading', { name: 'Refunds' })).toBeVisible();
  // The list below the page tells how it begins.
  await expect(ana.getByText('Give it back.').last()).toBeVisible();

  await press(ben, /Mason proposed a new page/);
  await press(ben, 'Turn down');
  await ben.getByLabel('Why not').fill('It was a dream.');
  await press(ben, 'Turn it down');
  await expect(ben.getByText('Turned down. The page stays as it was.')).toBeVisible();
  await press(ana, 'Back');
  await expect(ana.getByText('Dim QR codes on old phones')).toBeVisible();
  // Ana approved one proposal and Ben turned down the other in his browser, yet both have to be
  // gone from her list.
  await expect(ana.getByText(/^(Scout|Mason) proposed/)).toHaveCount(0);
});

test('a fact is checked with evidence, and nobody confirms what has changed before their eyes', async ({
  person,
  door,
}) => {
  const address = '/knowledge/page_refunds';
  const [ana, ben] = [await person('ana', address), await person('ben', address)];
  const due = 'Banks take up to three days to show a refund.';
  for (const page of [ana, ben]) {
    await expect(page.getByText('3 kept checked · 2 due')).toBeVisible();
    await page.getByRole('button', { name: 'Review', exact: true }).first().click();
    // Without evidence a fact can't be marked as checked, so the button starts out disabled.
    await expect(page.getByRole('button', { name: 'Mark checked' })).toBeDisabled();
  }
  // Ben types before Ana saves and never sends it. These words are what must not be lost when his
  // form closes.
  await ben.getByLabel('Evidence').fill('I waited for mine.');

  await ana.getByRole('radio', { name: /^It changed/ }).click();
  await ana.getByLabel('Evidence').fill('The bank wrote to us.');
  const submit = ana.getByRole('button', { name: 'Save and mark checked' });
  // Evidence alone isn't enough once the fact is said to have changed: the new wording is needed
  // too.
  await expect(submit).toBeDisabled();
  await ana.getByLabel('What it is now').fill('Banks take a day.');
  const review = { method: 'POST', path: '/api/knowledge/entries/*/review' };
  await door.next({ ...review, status: 500, body: { error: 'The pen is empty.' } });
  await submit.click();
  await expect(ana.getByText('The pen is empty.')).toBeVisible();
  await expect(ana.getByLabel('Evidence')).toHaveValue('The bank wrote to us.');
  // The form still holds both texts after the failure, so a second click is all it takes.
  await submit.click();

  // Ben's form has to close as well, though he pressed nothing. Left open, it would let him
  // confirm a wording that is no longer there. The due count falls from 2 to 1 for both.
  for (const page of [ana, ben]) {
    await expect(page.getByText('Review this fact')).toHaveCount(0);
    await expect(page.getByText('Banks take a day.')).toBeVisible();
    await expect(page.getByText('3 kept checked · 1 due')).toBeVisible();
  }
  await ben.getByRole('button', { name: 'Review', exact: true }).first().click();
  // His form was closed from outside, so opening a review again has to bring back what he had
  // typed.
  await expect(ben.getByLabel('Evidence')).toHaveValue('I waited for mine.');

  await ana.getByRole('button', { name: 'Its reviews' }).first().click();
  // The old wording has to stay readable in the reviews after the fact itself has changed.
  await expect(ana.getByText(`Was: ${due}`)).toBeVisible();
});

test('two browsers write one bio, and neither loses a word', async ({ person, door }) => {
  const address = '/knowledge/bio/member_ana';
  const [laptop, phone] = [await person('ana', address), await person('ana', address)];
  // Both start editing before either saves, so the phone's draft rests on a version that the
  // laptop will replace.
  for (const page of [laptop, phone]) await press(page, 'Edit');
  const [first, second] = [laptop.getByLabel('Current goals'), phone.getByLabel('Current goals')];
  await second.fill('A boat of my own');

  // What is typed while it is being saved stays, on top of what was saved.
  await door.next({ method: 'PUT', path: '/api/knowledge/bios/member_ana', hold: 'saving' });
  await first.fill('Sleep');
  await press(laptop, 'Save');
  // This is typed while the first save is held, so that save carries only "Sleep".
  await first.fill('Sleep longer');
  await door.call('release', { hold: 'saving' });
  // The button works again once the answer is in, and the editor is still open because its text
  // has moved on.
  await expect(laptop.getByRole('button', { name: 'Save' })).toBeEnabled();
  await press(laptop, 'Save');
  await expect(laptop.getByText('Sleep longer')).toBeVisible();
  // Nothing was typed during the second save, so this time the editor closes.
  await expect(first).toHaveCount(0);

  await press(phone, 'Back');
  await expect(phone.getByText('Cancel or save first.')).toBeVisible();
  await press(phone, 'Save');
  // The laptop has saved twice by now, and the phone began before both, so its first save is
  // stopped with a notice about version 3.
  await expect(phone.getByText(/^Ana Lima saved version 3 while you were writing/)).toBeVisible();
  await expect(second).toHaveValue('A boat of my own');
  // Pressing Save again after the notice is a decision, and the phone's words then take the place
  // of the laptop's.
  await press(phone, 'Save');
  await expect(second).toHaveCount(0);
  await expect(laptop.getByText('A boat of my own')).toBeVisible();
});
