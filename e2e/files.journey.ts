/*
 * Fills rooms with small text files through the server's own upload address, then checks the list
 * of files, its search and the sheet of a single file. The list is read by scrolling and
 * collecting names until enough were seen. Other tests have the server refuse or hold an answer,
 * to see that a sheet stays open and up to date whatever happens to the list behind it.
 */
import type { Page } from '@playwright/test';
import { press, pressAgain } from './steps';
import { accountsOf, expect, test } from './test';

/**
 * The numbers have two digits, from 01 to 60, so that sorting by text keeps them in order.
 */
const LOGS = Array.from({ length: 60 }, (_, index) => `quay-log-${String(index + 1).padStart(2, '0')}.txt`);
const BUDGET = 'quay-log-budget.txt';

/** Shares files as a phone does, all with one message. */
async function share(team: string, handle: string, room: string, names: string[]) {
  // The sender needs no page: the token and the workspace of the account go straight into the
  // upload's headers.
  const { accounts, active } = await accountsOf(team, handle);
  const form = new FormData();
  // Each file contains its own name, so its size is the length of that name: “quay-log-budget.txt”
  // has 19 characters and is listed as 19 B.
  for (const name of names) form.append('file', new Blob([name], { type: 'text/plain' }), name);
  const answer = await fetch(`${team}/api/rooms/${room}/files`, {
    method: 'POST',
    headers: { Authorization: `Bearer ${accounts[0]?.token}`, 'X-Workspace-Id': active.workspaceId },
    body: form,
  });
  expect(answer.ok).toBe(true);
}

/** The names of the files that are listed, from the first to the last. */
async function readToTheEnd(page: Page, count: number) {
  // Rows may leave the page as the list scrolls on, so names are gathered over many looks, and the
  // set drops those seen twice.
  const seen = new Set<string>();
  await page
    .getByRole('button', { name: /^quay-log/ })
    .first()
    .hover();
  // Each round notes the rows present, scrolls 300 pixels and fails until enough names are known;
  // `toPass` then starts the next one after 50 ms.
  await expect(async () => {
    const rows = page.getByRole('button', { name: /^quay-log/ });
    for (const label of await rows.evaluateAll((all) => all.map((row) => row.getAttribute('aria-label')))) {
      // A label such as “quay-log-01.txt, 15 B, #general” is cut at its first comma, which leaves
      // the name.
      seen.add(label?.split(',', 1)[0] ?? '');
    }
    await page.mouse.wheel(0, 300);
    expect(seen.size).toBeGreaterThanOrEqual(count);
  }).toPass({ intervals: [50] });
  return [...seen].sort();
}

test('files of all places are read to the last page', async ({ person, door, server }) => {
  await share(server.url, 'ben', 'room_general', LOGS.slice(0, 30));
  // The file of the private room is shared between the two halves, so it isn't at either end by
  // age.
  await share(server.url, 'ana', 'room_leads', [BUDGET]);
  await share(server.url, 'ben', 'room_general', LOGS.slice(30));

  const page = await person('ana', '/files');
  await page.getByLabel('Search files').fill(' quay-log ');
  await expect(page.getByRole('button', { name: 'Documents 61' })).toBeVisible();
  // Digits sort before letters, so the budget file comes after the 60 logs.
  expect(await readToTheEnd(page, 61)).toEqual([...LOGS, BUDGET]);
  const calls: { path: string; query: Record<string, string> }[] = await door.call('calls');
  const further = calls.filter(({ path, query }) => path === '/api/files' && query.cursor);
  // One entry means that 61 files took exactly one further page, and that page was asked for with
  // the same search, without the spaces typed around it.
  expect(further.map(({ query }) => query.q)).toEqual(['quay-log']);
});

test("a private room's file says who reads it, and goes for everyone after a refusal", async ({
  person,
  door,
  server,
}) => {
  await share(server.url, 'ana', 'room_leads', [BUDGET]);
  const ana = await person('ana', '/files');
  const jonas = await person('jonas', '/files');
  const row = jonas.getByRole('button', { name: `${BUDGET}, 19 B, #leads` });
  await expect(row.getByLabel('Not opened yet')).toBeVisible();
  const total = await jonas.getByText(/^\d+ you can open/).textContent();

  await press(ana, `${BUDGET}, 19 B, #leads`);
  await expect(ana.getByText('Only the people in #leads')).toBeVisible();
  await expect(ana.getByText(/^Ledger can read it, only when asked in this room\./)).toBeVisible();

  await press(ana, /^Discussion/);
  await ana.getByLabel('Add a comment').fill('Luca, is the second bollard in here?');
  await press(ana, 'Post');
  await press(ana, 'Back to the file');
  await expect(ana.getByRole('button', { name: /^Discussion/ })).toContainText('1 comment');

  // Jonas opens the file before it is deleted, so that a refused deletion can be seen to leave his
  // sheet alone.
  await row.click();
  const shelf = { method: 'DELETE', path: '/api/files/*', status: 503 };
  await door.next({ ...shelf, body: { error: 'The shelf is locked.' } });
  await press(ana, 'Delete file');
  await pressAgain(ana);
  await expect(ana.getByText('The shelf is locked.')).toBeVisible();
  await expect(jonas.getByRole('dialog')).toBeVisible();

  // After the refusal the button is still waiting for its second tap, so one press is enough to
  // try again.
  await press(ana, "Tap again: it's deleted for everyone");
  await expect(ana.getByText('File deleted for everyone')).toBeVisible();
  for (const page of [ana, jonas]) await expect(page.getByText(BUDGET)).toHaveCount(0);
  await expect(jonas.getByText(total ?? '')).toBeVisible();
});

test('a file that a new search leaves out is still up to date in its sheet', async ({
  person,
  door,
  server,
}) => {
  await share(server.url, 'ana', 'room_leads', [BUDGET]);
  const ana = await person('ana', '/files');
  const row = ana.getByRole('button', { name: `${BUDGET}, 19 B, #leads` });
  await expect(row).toBeVisible();
  // With the search held back, the old list stays in place long enough to open a row that the
  // result will leave out.
  await door.next({ method: 'GET', path: '/api/files', hold: 'search', times: 9 });
  await ana.getByLabel('Search files').fill('bollard');
  await row.click();
  // Typing may send more than one search, and a release frees only those already waiting. The
  // short timeout makes room for another release if the result hasn't come yet.
  await expect(async () => {
    await door.call('release', { hold: 'search' });
    await expect(ana.getByText('No files match “bollard”.')).toBeVisible({ timeout: 300 });
  }).toPass();

  await press(ana, /^Discussion/);
  await ana.getByLabel('Add a comment').fill('Is the second bollard in here?');
  await press(ana, 'Post');
  await press(ana, 'Back to the file');
  // The file is no longer among the results, so the sheet can't rely on the list for its count of
  // comments.
  await expect(ana.getByRole('button', { name: /^Discussion/ })).toContainText('1 comment');
});
