/*
 * Tries what a relay offers on a message: a form that it checks, entries that arrive late in the
 * message's sheet, and answers meant for one person. Each journey starts from the same letter in
 * the support room, and ask opens its sheet and picks an entry. Held answers let a test decide
 * what happens between a request and its reply, such as a tap or a change of room.
 */
import type { Page } from '@playwright/test';
import { press } from './steps';
import { expect, test } from './test';

const ROOM = '/room/room_support';
const LETTER = /^Somebody at Norvik sees/;

/** Sends a message to a relay from the message's own sheet. */
async function ask(page: Page, action: string) {
  // Holding the press for 700 milliseconds makes it a long press, which opens the message's sheet.
  await page.getByText(LETTER).last().click({ delay: 700 });
  // Only the start of the name is matched, so an entry may carry more text after it.
  await press(page, new RegExp(`^${action}`));
}

test("a relay's form says under each field what is wrong, and keeps what was entered", async ({ person }) => {
  const page = await person('ana', ROOM);
  await ask(page, 'Write to a passenger');
  const sheet = page.getByRole('dialog');
  await expect(sheet.getByText('Asked by Helpdesk. What you enter is sent to it.')).toBeVisible();
  const send = sheet.getByRole('button', { name: 'Send the letter' });
  await expect(send).toBeDisabled();
  await sheet.getByLabel('To', { exact: true }).fill('ottilie');
  await sheet.getByLabel('Letter', { exact: true }).fill('Thank you for waiting.');
  await send.click();
  // The relay refuses the address after sending, and the form stays open with the letter intact so
  // that only the wrong field needs changing.
  await expect(sheet.getByRole('alert')).toHaveText("That's no mail address.");
  await expect(sheet.getByLabel('Letter', { exact: true })).toHaveValue('Thank you for waiting.');
  await sheet.getByLabel('To', { exact: true }).fill('ottilie@mail.example');
  await send.click();
  await expect(page.getByText('Sent, signed Ana.')).toBeVisible();
  await expect(sheet).toHaveCount(0);
});

test("relays' actions take no tap that was meant for what stood there before they came", async ({
  person,
  door,
}) => {
  const page = await person('ana', ROOM);
  // The relays' entries are held back, so the sheet first opens without them.
  await door.next({ method: 'GET', path: '/api/rooms/*/message-actions', hold: 'relays' });
  await page.getByText(LETTER).last().click({ delay: 700 });
  const entry = page.getByRole('button', { name: 'Copy text' });
  // Wait until the sheet stands still.
  await entry.click({ trial: true });
  // The place is measured before the entries come, because it is the place that the finger was
  // aiming at. The fallback only satisfies the type for an entry that isn't drawn.
  const { x, y, width, height } = (await entry.boundingBox()) ?? { x: 0, y: 0, width: 0, height: 0 };
  const relays = page.getByRole('dialog').getByText('From relays');
  await expect(relays).toHaveCount(0);
  await door.call('release', { hold: 'relays' });
  await relays.waitFor();
  // Clicks the bare coordinates. A click on the button itself would follow it to wherever the new
  // entries have pushed it.
  await page.mouse.click(x + width / 2, y + height / 2);
  // Longer than a sheet takes to close.
  await page.waitForTimeout(600);
  // Still seeing the entries means that the sheet is open and the tap set nothing off.
  await expect(relays).toBeVisible();
});

test("a relay's form waits until its conversation is in front again", async ({ person, door }) => {
  const page = await person('ana', ROOM);
  await ask(page, 'Write to a passenger');
  const sheet = page.getByRole('dialog');
  const to = sheet.getByLabel('To', { exact: true });
  await to.fill('ottilie@mail.example');
  await sheet.getByLabel('Letter', { exact: true }).fill('Thank you for waiting.');
  // Ana is taken to another room by pressing the message that mentions her, with the form still
  // open. The form must leave the screen there, since it belongs to the support room.
  const goTo = async (text: string) => {
    await door.write('ben', 'room_general', text);
    await page.getByText(text).click();
    await expect(page.getByLabel('Message #general')).toBeVisible();
    await expect(sheet).toHaveCount(0);
  };
  await goTo('@ana look here');
  await press(page, 'Back');
  // Coming back brings the form up again with what was entered.
  await expect(to).toHaveValue('ottilie@mail.example');

  // The submission is held, so the relay's answer comes while another room is in front.
  await door.next({ path: '/api/messages/*/message-actions/*/submit', hold: 'letter' });
  await press(page, 'Send the letter');
  await goTo('@ana look once more');
  await door.call('release', { hold: 'letter' });
  await expect(page.getByText('Sent, signed Ana.')).toBeVisible();
  await press(page, 'Back');
  // The letter has to show first; a form that is missing before the room is drawn would prove
  // nothing.
  await expect(page.getByText(LETTER).last()).toBeVisible();
  await expect(sheet, 'what was sent is closed').toHaveCount(0);
});

test('what a relay answers late is seen only by whoever asked, until they go to another room', async ({
  person,
}) => {
  const ana = await person('ana', '/home');
  const ben = await person('ben', ROOM);
  await ana.getByText('support', { exact: true }).click();
  await ask(ana, 'Who else wrote about this');
  const answer = 'Three letters since Monday say much the same:';
  await expect(ana.getByText(answer)).toBeVisible();
  await expect(ana.getByText('no bars, no ticket')).toBeVisible();
  // Ben's page is known to show the room before the answer is looked for, and not found, on it.
  await expect(ben.getByText(LETTER)).toBeVisible();
  await expect(ben.getByText(answer)).toHaveCount(0);
  await press(ana, 'Back');
  await ana.getByText('support', { exact: true }).click();
  // Going home and back keeps the answer, because no other room was opened in between.
  await expect(ana.getByText(answer)).toBeVisible();
  await press(ana, 'Back');
  await ana.getByText('general', { exact: true }).click();
  await press(ana, 'Back');
  await ana.getByText('support', { exact: true }).click();
  await expect(ana.getByText(LETTER)).toBeVisible();
  // Visiting the general room in between is what clears it, while the letter itself stays.
  await expect(ana.getByText(answer)).toHaveCount(0);
});
