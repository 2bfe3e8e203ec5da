/*
 * Follows a file through what can be done beside it: new versions, public links, comments and
 * losing access. One page acts while another, already open, has to show the result. `door` makes
 * the server refuse or hold back an answer, which gives the tests time to leave a panel, return or
 * type on while a request is under way. A held answer has to be released by its name before the
 * page can go on.
 */
import { readFile } from 'node:fs/promises';
import type { Page } from '@playwright/test';
import { press } from './steps';
import { expect, test } from './test';

const NOTES = 'release-notes-3.0.md';
const FEES = 'ticket-fees.csv';

/** Goes from the list of files to what stands beside one of them. */
async function openBeside(page: Page, file: string, panel: RegExp) {
  await page.getByLabel('Search files').fill(file);
  // The name of a row goes on after the file's name, so only its beginning is matched.
  await press(page, new RegExp(`^${file}`));
  await press(page, panel);
}

test('a new version reaches everybody, is sent in place of the old one, and an old one comes back', async ({
  person,
  door,
}) => {
  const [ana, emi] = await Promise.all([person('ana', '/files'), person('emi', '/files')]);
  for (const page of [ana, emi]) await openBeside(page, NOTES, /^Versions/);
  await expect(emi.getByText('Version 3 is what everyone sees.')).toBeVisible();

  const note = ana.getByLabel('What changed');
  await note.fill('Shorter still');
  const upload = async () => {
    // The chooser is awaited from before the press, since its event isn't repeated for a late
    // listener.
    const dialog = ana.waitForEvent('filechooser');
    await press(ana, 'Upload a new version');
    await (await dialog).setFiles([
      { name: 'notes.md', mimeType: 'text/markdown', buffer: Buffer.from('Tickets work offline.') },
    ]);
  };
  // Only the first upload is refused; the second one, through the same helper, reaches the server.
  await door.next({ method: 'POST', path: '/api/files/*/versions', status: 413 });
  await upload();
  await expect(ana.getByText("That's bigger than this server accepts.")).toBeVisible();
  await press(ana, 'Back to the file');
  await press(ana, /^Versions/);
  // The panel was left and opened again in between, so the note has to outlive both the refusal
  // and the panel. It is emptied only once version 4 is saved.
  await expect(note).toHaveValue('Shorter still');
  await upload();
  await expect(ana.getByText('Saved as version 4')).toBeVisible();
  await expect(note).toHaveValue('');
  await expect(emi.getByText('Version 4 is what everyone sees.')).toBeVisible();
  await expect(emi.getByText('“Shorter still”')).toBeVisible();

  await press(ana, 'Back to the file');
  const saved = ana.waitForEvent('download');
  await press(ana, 'Save or send');
  // The text is that of the upload, which shows that saving hands out version 4 and not a copy
  // fetched earlier.
  expect(await readFile(await (await saved).path(), 'utf8')).toBe('Tickets work offline.');

  await press(ana, /^Versions/);
  // With version 4 current, the first one to restore is 3. Restoring adds to the end instead of
  // going back, so 3 returns as 5 and 4 stays in the history.
  await ana.getByRole('button', { name: 'Restore' }).first().click();
  const question = ana.getByRole('alertdialog', { name: 'Restore version 3?' });
  await expect(question).toContainText('It comes back as version 5.');
  await question.getByRole('button', { name: 'Restore' }).click();
  await expect(ana.getByText('Version 3 is back as version 5')).toBeVisible();
  await expect(emi.getByText(/^Restored from version 3 by Ana/)).toBeVisible();
});

test('a public link to a private file shows what is current, and stops at once', async ({
  person,
  newcomer,
  door,
}) => {
  const luca = await person('luca', '/files');
  await openBeside(luca, FEES, /^Public links/);
  await expect(luca.getByText('No links yet.')).toBeVisible();
  // Restoring version 1 makes a version 2 while Luca's panel is already open. The form has to
  // offer that one, not the version he came in with.
  await door.as('jonas', 'POST', '/api/files/file_ticket-fees-csv/versions/1/restore', { baseVersion: 1 });
  await press(luca, 'Make a public link');
  await expect(luca.getByText('Share version 2 publicly')).toBeVisible();
  const make = luca.getByRole('button', { name: 'Make the link' });
  await expect(make).toBeDisabled();
  const agree = luca.getByRole('checkbox', { name: 'I understand, make it public' });
  await agree.click();

  const links = { method: 'POST', path: '/api/files/file_ticket-fees-csv/public-links' };
  // Holding the refusal back lets Luca leave the panel first, so the error has to find him
  // somewhere else.
  await door.next({ ...links, status: 500, body: { error: 'The ink ran out.' }, hold: 'making' });
  await make.click();
  await press(luca, 'Back to the file');
  // Releasing returns how many answers were let go. It gives 0 as long as the request hasn't
  // arrived, hence the polling until it is 1.
  const answered = async () => (await door.call('release', { hold: 'making' })).released;
  await expect.poll(answered).toBe(1);
  await expect(luca.getByText('The ink ran out.')).toBeVisible();

  await press(luca, /^Public links/);
  await press(luca, 'Make a public link');
  // The agreement has to be given anew for the second attempt; the button stays disabled until
  // then.
  await agree.click();
  await make.click();
  await expect(luca.getByText('Expires in 8 days · downloads on · 0 views')).toBeVisible();

  const stranger = await newcomer();
  // The address is read from Luca's page, and the visitor has nothing else to go by.
  await stranger.goto((await luca.getByText(/^http.*\/public\//).textContent()) ?? '');
  await expect(stranger.getByRole('heading', { name: FEES })).toBeVisible();
  // The view is counted on Luca's open page without a reload, from 0 to 1.
  await expect(luca.getByText('Expires in 8 days · downloads on · 1 view')).toBeVisible();

  await press(luca, 'Revoke');
  await luca.getByRole('alertdialog').getByRole('button', { name: 'Revoke' }).click();
  await expect(luca.getByText('Version 2 · Revoked')).toBeVisible();
  // Revoking has to hold for somebody who already had the file open, as soon as they load it
  // again.
  await stranger.reload();
  await expect(stranger.getByText("This link doesn't work any more")).toBeVisible();
});

test('a comment shows for somebody else at once, and leaves its field only when it was taken', async ({
  person,
  door,
}) => {
  const [ana, greta] = await Promise.all([person('ana', '/files'), person('greta', '/files')]);
  for (const page of [ana, greta]) await openBeside(page, NOTES, /^Discussion/);
  const field = ana.getByLabel('Add a comment');
  await field.fill('The ferry comes first.');

  const comments = { method: 'POST', path: '/api/files/file_release-notes-3-0-md/comments' };
  await door.next({ ...comments, status: 500, body: { error: 'The pen is dry.' } });
  await press(ana, 'Post');
  await expect(ana.getByText('The pen is dry.')).toBeVisible();

  // The server takes the comment and only its answer is held, which is why Greta can see it while
  // Ana's page still waits. The text is sent a second time without being typed again, so the
  // refusal above must have left it in the field.
  await door.next({ ...comments, hold: 'answer' });
  await press(ana, 'Post');
  await expect(greta.getByText('The ferry comes first.')).toBeVisible();
  await press(ana, 'Back to the file');
  await press(ana, /^Discussion/);
  const post = ana.getByRole('button', { name: 'Post' });
  await expect(field).toHaveValue('The ferry comes first.');
  // Coming back to the panel must not offer to send the same comment twice while its answer is
  // pending.
  await expect(post).toBeDisabled();
  await field.fill('And then');
  await door.call('release', { hold: 'answer' });
  await expect(post).toBeEnabled();
  // The answer clears only what was sent. “And then” was typed meanwhile and stays.
  await expect(field).toHaveValue('And then');
  // Ana hears of her comment by the answer and possibly by the live update too, yet it may be
  // listed just once.
  await expect(ana.getByText('The ferry comes first.')).toHaveCount(1);

  await ana.getByRole('button', { name: 'Delete comment' }).last().click();
  await expect(greta.getByText('The ferry comes first.')).toHaveCount(0);
});

test('whoever shared a private file lets an agent make it public, once they have agreed to that', async ({
  person,
  door,
}) => {
  const [luca, jonas] = await Promise.all([
    person('luca', '/room/room_leads'),
    person('jonas', '/room/room_leads'),
  ]);
  // Luca's room has to be on screen before the agent asks, so that the request arrives on an open
  // page.
  await expect(luca.getByLabel('Message #leads')).toBeVisible();
  await door.as('ledger', 'POST', '/api/files/file_ticket-fees-csv/public-links', {
    days: 30,
    reason: 'The harbour board asked for it.',
    allowDownload: true,
  });
  const asked = 'Ledger asks to share a file publicly';
  const [his, theirs] = [luca.getByLabel(asked), jonas.getByLabel(asked)];
  await expect(theirs.getByText(/^Waiting for the person who shared the file/)).toBeVisible();
  await his.getByRole('button', { name: 'Review and approve' }).click();

  const sheet = luca.getByRole('dialog');
  const approve = sheet.getByRole('button', { name: 'Approve and make the link' });
  await expect(sheet.getByRole('radio', { name: '30 days' })).toBeChecked();
  // The first press doesn't approve but brings up the notice about the private place; from then on
  // the box must be ticked before the button works.
  await approve.click();
  await expect(sheet.getByText(`${FEES} is in a private place.`)).toBeVisible();
  await expect(approve).toBeDisabled();
  await sheet.getByRole('checkbox', { name: 'I understand, make it public' }).click();
  await approve.click();
  await expect(sheet).toHaveCount(0);
  await expect(his.getByText('Approved by you · Expires in 30 days')).toBeVisible();
  await expect(theirs.getByText('Approved by Luca · Expires in 30 days')).toBeVisible();

  const address = theirs.getByText(/\/public\//);
  const old = (await address.textContent()) ?? '';
  const [{ id }] = await door.as('luca', 'GET', '/api/files/file_ticket-fees-csv/public-links');
  // Making the address anew goes past the pages, and the card already in the room has to take up
  // the new one. The check retries until the text differs from the old.
  await door.as('luca', 'POST', `/api/public-links/${id}/regenerate`, {});
  await expect(address).not.toHaveText(old);
});

test('a private file closes for whoever has lost its room, once the server itself refuses it', async ({
  person,
  door,
}) => {
  const jonas = await person('jonas', '/files');
  await jonas.getByLabel('Search files').fill(FEES);
  await press(jonas, new RegExp(`^${FEES}`));
  const sheet = jonas.getByRole('dialog');
  await expect(sheet.getByText('Only the people in #leads')).toBeVisible();

  // Counts the requests so far whose path ends this way, to tell a fresh look at the server from a
  // view that merely stayed as it was.
  const calls = async (end: string) =>
    (await door.call('calls')).filter(({ path }: { path: string }) => path.endsWith(end)).length;
  const letIn = (room: string) =>
    door.as('ana', 'POST', `/api/rooms/${room}/members`, { memberIds: ['member_jonas'] });
  // A 404 with a web page as its body isn't the server's own word on the file, so it mustn't close
  // the sheet. The two prepared answers go to the checks after the removal and after the first new
  // room; the third check gets the real refusal.
  await door.next({ path: '/api/files/*/info', status: 404, html: '<h1>Back soon</h1>', times: 2 });
  await door.as('ana', 'DELETE', '/api/rooms/room_leads/members/member_jonas');
  await expect(sheet.getByText('Only the people in it')).toBeVisible();
  await expect.poll(() => calls('/info')).toBe(1);
  const loads = await calls('/api/members');
  // Joining a room that has nothing to do with the file makes the page ask about it again.
  await letIn('room_marketing');
  await expect.poll(() => calls('/info')).toBe(2);
  await expect(sheet).toBeVisible();
  expect(await calls('/api/members'), 'its place is looked for once').toBe(loads);

  // With both prepared answers used up, this check reaches the server, and its refusal closes the
  // sheet and takes the file off the list.
  await letIn('room_support');
  await expect(sheet).toHaveCount(0);
  await expect(jonas.getByText(`No files match “${FEES}”.`)).toBeVisible();
});
