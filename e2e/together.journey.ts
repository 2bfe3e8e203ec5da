/*
 * Puts two people in front of the same message, with a checklist and an approval in a room, then
 * with a survey in a thread. Most steps are taken on one page and checked on the other without a
 * reload, so they pass only if the change travels through the server. Each test also makes one
 * post fail, to show that a refused answer is not counted.
 */
import { press } from './steps';
import { expect, test } from './test';

test('two people tick off a list and decide together, each seeing at once what the other did', async ({
  person,
  door,
}) => {
  const room = '/room/room_incidents';
  const [ana, greta] = [await person('ana', room), await person('greta', room)];
  const item = { name: /Both harbours know/ };
  await ana.getByRole('checkbox', item).click();
  // The pattern asks for Ana's name after the item's text, so it also checks that Greta sees who
  // ticked it.
  await expect(greta.getByRole('checkbox', { name: /Both harbours know.*Ana Lima/ })).toBeChecked();
  await expect(greta.getByText('3 of 4 done')).toBeVisible();
  await greta.getByRole('checkbox', item).click();
  await expect(ana.getByRole('checkbox', item)).not.toBeChecked();

  await press(greta, 'Reject…');
  await expect(greta.getByRole('button', { name: 'Reject' })).toBeDisabled();
  await greta.getByLabel('Why reject?').fill('Norvik has a festival');
  const path = '/api/messages/msg_last-kiosks/blocks/restart';
  // The failure is used up by Ana's press. The count stays at 1 approved, and Greta's rejection,
  // whose reason was typed before, still goes through.
  await door.next({ method: 'POST', path, status: 500, body: { error: 'The list is full.' } });
  await press(ana, 'Approve');
  await expect(ana.getByText('The list is full.')).toBeVisible();
  await expect(greta.getByText('Needs 2 · 1 approved')).toBeVisible();
  await press(greta, 'Reject');
  await expect(ana.getByText('✕ Rejected · “Norvik has a festival”')).toBeVisible();
  await expect(ana.getByRole('button', { name: 'Approve' })).toHaveCount(0);
});

test('a survey keeps what was filled in until it has arrived, and tells everybody how many answered', async ({
  person,
  door,
}) => {
  const thread = '/thread/msg_cold-boat?room=room_support';
  const [ana, greta] = [await person('ana', thread), await person('greta', thread)];
  const answer = ana.getByLabel('What did you look for and not find?');
  await answer.fill('The soup');
  const path = '/api/messages/msg_cold-boat/blocks/after';
  await door.next({ method: 'POST', path, status: 500, body: { error: 'The kitchen is closed.' } });
  const send = ana.getByRole('button', { name: 'Send', exact: true }).first();
  await send.click();
  await expect(ana.getByText('The kitchen is closed.')).toBeVisible();
  await expect(answer).toHaveValue('The soup');
  await expect(greta.getByText('3 answered')).toBeVisible();
  // The same text goes out again, now without a failure: the box empties, and 3 answered becomes
  // 4.
  await send.click();
  await expect(answer).toHaveValue('');
  await expect(greta.getByText('4 answered')).toBeVisible();
});
