/*
 * Takes one relay through changes made by two people, then through being turned off and deleted.
 * Ana works on the list of relays while Mira has the relay's own page open, and Jonas changes it
 * through the server.
 */
import { expect, test } from './test';

test('a relay hears what two people chose at once, is turned off, and deleted', async ({ person, door }) => {
  const [ana, mira] = await Promise.all([person('ana', '/bots'), person('mira', '/relay/relay_tides')]);
  const heard = ana.getByRole('group', { name: 'What it hears' });
  await expect(heard.getByRole('button', { name: 'Mentions' })).toHaveAttribute('aria-pressed', 'true');
  const eventUrl = 'https://tides.harbor.example/wickloft';
  // Ana's page was opened with Mentions on. Jonas now replaces the whole list with replies alone,
  // just before she adds reactions.
  await door.as('jonas', 'PUT', '/api/workspace/bots/relay_tides/events', { eventUrl, events: ['reply'] });
  await heard.getByRole('button', { name: 'Reactions' }).click();
  // Her tap must add to what Jonas chose rather than send back the list she started with: replies
  // and reactions are on, and Mentions stays off.
  for (const [event, on] of Object.entries({ 'Thread replies': true, Reactions: true, Mentions: false })) {
    await expect(heard.getByRole('button', { name: event })).toHaveAttribute('aria-pressed', String(on));
  }

  await expect(mira.getByText('Made by Jonas Weber')).toBeVisible();
  const on = ana.getByRole('switch', { name: 'Tides is on' });
  await on.click();
  await expect(ana.getByText('Tides is off')).toBeVisible();
  await expect(on).not.toBeChecked();
  // Mira loads the page again and gets a notice in place of the relay.
  await mira.reload();
  await expect(mira.getByText("This relay is turned off, or isn't in Harbor Studio anymore.")).toBeVisible();

  await ana.getByRole('button', { name: 'Delete' }).first().click();
  await ana.getByRole('alertdialog').getByRole('button', { name: 'Delete relay' }).click();
  await expect(ana.getByText('Deleted Tides')).toBeVisible();
  await expect(on).toHaveCount(0);
});
