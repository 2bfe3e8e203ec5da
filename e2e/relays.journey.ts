import type { Page } from '@playwright/test';
import { press } from './steps';
import { expect, test } from './test';

const ROOM = '/room/room_support';
const LETTER = /^Somebody at Norvik sees/;

/** Sends a message to a relay from the message's own sheet. */
async function ask(page: Page, action: string) {
  await page.getByText(LETTER).last().click({ delay: 700 });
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
  await expect(sheet.getByRole('alert')).toHaveText("That's no mail address.");
  await expect(sheet.getByLabel('Letter', { exact: true })).toHaveValue('Thank you for waiting.');
  await sheet.getByLabel('To', { exact: true }).fill('ottilie@mail.example');
  await send.click();
  await expect(page.getByText('Sent, signed Ana.')).toBeVisible();
  await expect(sheet).toHaveCount(0);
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
  await expect(ben.getByText(LETTER)).toBeVisible();
  await expect(ben.getByText(answer)).toHaveCount(0);
  await press(ana, 'Back');
  await ana.getByText('support', { exact: true }).click();
  await expect(ana.getByText(answer)).toBeVisible();
  await press(ana, 'Back');
  await ana.getByText('general', { exact: true }).click();
  await press(ana, 'Back');
  await ana.getByText('support', { exact: true }).click();
  await expect(ana.getByText(LETTER)).toBeVisible();
  await expect(ana.getByText(answer)).toHaveCount(0);
});
