/*
 * A paused automation is tried, resumed and finally deleted, seen by somebody who may change it
 * and by somebody who may not. The first test goes from the list into the automation and back, so
 * the row in the list has to follow what was done inside. The second keeps a page open on the
 * automation while another person deletes it.
 */
import { press } from './steps';
import { expect, test } from './test';

test('an automation that failed three times is tried once, read, and resumed', async ({ person, door }) => {
  const page = await person('ana', '/automations');
  const row = page.getByRole('button', { name: /Sales of yesterday/ });
  await expect(row).toContainText('Paused: failing');
  await row.click();
  await expect(page.getByText(/^Paused after 3 failed runs in a row\. Check its last run/)).toBeVisible();
  await expect(page.getByRole('button', { name: 'Run now', exact: true })).toBeDisabled();
  const failed = page.getByRole('button', { name: /^Failed/ });
  await failed.first().click();
  await expect(page.getByText('Yesterday’s books aren’t closed yet.')).toBeVisible();

  // The trial has begun, even if what is loaded after it fails.
  await door.next({ path: '/api/automations/runs', status: 500, body: { error: 'Out of order.' } });
  await door.next({ path: '/api/automations/automation_sales', drop: true });
  await press(page, 'Try it once');
  await expect(page.getByText('Trying it once: its answer stays in its history')).toBeVisible();
  // The three earlier failures are still listed and no fourth has joined them. The trial appears
  // as a row of its own, under the name of who started it.
  await expect(failed).toHaveCount(3);
  const trial = page.getByRole('button', { name: /Try it once · Ana Lima/ });
  await expect(trial).toContainText('Done');
  await trial.click();
  await expect(page.getByText('€4,480')).toBeVisible();
  await expect(page.getByText('A trial: its answer is kept here only.')).toBeVisible();

  await press(page, 'Resume');
  await expect(page.getByText('Resumed')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Pause', exact: true })).toBeVisible();
  await press(page, 'Back');
  // Resuming has to reach the list too: the row names the next run again in place of the pause.
  await expect(row).toContainText('Next Thu, Mar 11, 08:00 AM');
  await expect(row).not.toContainText('Paused');
});

test('who may not change an automation reads who may, until it is deleted', async ({ person }) => {
  const [ana, luca] = await Promise.all([
    person('ana', '/automations'),
    person('luca', '/automations/automation_sales'),
  ]);
  await expect(luca.getByText(/^Ana Lima, the room's creator and workspace owners/)).toBeVisible();
  // Luca's page has loaded by now, as the sentence above shows, so the missing buttons are really
  // withheld from him.
  await expect(luca.getByRole('button', { name: /^(Try it once|Resume|Delete)$/ })).toHaveCount(0);

  const row = ana.getByRole('button', { name: /Sales of yesterday/ });
  await row.click();
  await press(ana, 'Delete');
  await ana.getByRole('alertdialog').getByRole('button', { name: 'Delete it' }).click();
  await expect(ana.getByText('Deleted Sales of yesterday')).toBeVisible();
  await expect(ana.getByText('Everything else')).toBeVisible();
  await expect(row).toHaveCount(0);

  // Luca's page still points to the deleted automation. Loading it again has to say that it was
  // deleted, and not fail or stay empty.
  await luca.reload();
  await expect(luca.getByText(/^That automation was deleted/)).toBeVisible();
});
