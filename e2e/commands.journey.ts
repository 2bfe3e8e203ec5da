/*
 * Tests of the commands that start with a slash in the message box. `type` writes a line and sends
 * it, and the checks then look at the answer, at what is left in the box and at what the command
 * changed. A refused line stays in the box to be corrected, while an accepted one leaves it empty.
 * Both kinds of result are checked where they matter, since an answer on the screen alone doesn't
 * show that the change was made.
 */
import type { Page } from '@playwright/test';
import { loseAnswer } from './steps';
import { expect, test } from './test';

const GENERAL = '/room/room_general';

/**
 * The label depends on the place: it starts with "Message" in rooms, and with "Reply" or "Ask" in
 * threads and with agents.
 */
const box = (page: Page) => page.getByRole('textbox', { name: /^(Message|Reply|Ask)/ });
/**
 * `exact` counts for plain strings and is ignored for patterns. It keeps "Scout" from also finding
 * "Scout: sum up the night shift".
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });

async function type(page: Page, line: string) {
  await box(page).fill(line);
  // The full stop belongs to the name and keeps this from matching "Send as text", which can be on
  // the screen at the same time.
  await button(page, /^Send\./).click();
}

test('a reminder without a time is refused, corrected in the box and set', async ({ person }) => {
  const page = await person('ana', GENERAL);
  await type(page, '/remind me to call the harbour');
  await expect(page.getByRole('alert')).toContainText('When?');
  await expect(box(page)).toHaveValue('/remind me to call the harbour');

  // `fill` would replace the line. Going to the end and typing there corrects it as a person
  // would, giving "/remind me to call the harbour tomorrow at 9".
  await box(page).press('End');
  await page.keyboard.type(' tomorrow at 9');
  // The complaint has to go as soon as the line is changed, before it is sent again.
  await expect(page.getByText('When?')).toHaveCount(0);
  await button(page, /^Send\./).click();
  // The line is taken apart into its time and its text: "tomorrow at 9" becomes "tomorrow 09:00",
  // and "call the harbour" is what remains.
  await expect(page.getByText("I'll remind you tomorrow 09:00: “call the harbour”.")).toBeVisible();
  await expect(box(page)).toHaveValue('');

  await button(page, 'Open').click();
  // The confirmation contains the same words, so the last match is taken.
  await expect(page.getByText('call the harbour').last()).toBeVisible();
});

test('a line that is no command is sent as the text that it was', async ({ person }) => {
  const page = await person('ana', GENERAL);
  await type(page, '/shrug whatever');
  await button(page, 'Send as text').click();
  // The button doesn't send yet. It puts a second slash in front, which marks the line as text,
  // and the line then goes out with a single slash.
  await expect(box(page)).toHaveValue('//shrug whatever');
  await button(page, /^Send\./).click();
  await expect(page.getByText('/shrug whatever', { exact: true })).toBeVisible();
});

test('a command that needs a room is neither offered in a direct message nor carried out there', async ({
  person,
}) => {
  const page = await person('ana', '/room/dm_ana-greta');
  // "/le" is the beginning of "/leave", so the menu would offer it here if the place allowed it.
  await box(page).fill('/le');
  await expect(button(page, '/leave')).toHaveCount(0);
  await type(page, '/leave');
  await expect(page.getByRole('alert')).toHaveText("/leave doesn't work here.");
  // This is a known command in the wrong place, so unlike an unknown one such as "/shrug" it is
  // not offered as text.
  await expect(button(page, 'Send as text')).toHaveCount(0);
});

test('a poll is written from the attach sheet and posted', async ({ person }) => {
  const page = await person('ana', GENERAL);
  await button(page, 'Add to your message').click();
  await button(page, /^Create a poll/).click();
  await page.getByRole('textbox', { name: 'Question' }).fill('Which day?');
  await page.getByRole('textbox', { name: 'Answer 1' }).fill('Monday');
  await page.getByRole('textbox', { name: 'Answer 2' }).fill('Friday');
  await button(page, 'Post poll').click();
  // The form has to be gone before the vote, so that the answers found next are those of the
  // posted poll.
  await expect(page.getByRole('textbox', { name: 'Question' })).toHaveCount(0);
  await page.getByRole('radio', { name: /Friday/ }).click();
  await expect(page.getByRole('radio', { name: /Friday/ })).toBeChecked();
});

test('an answer that only its asker sees outlasts a sent message and goes into the box', async ({
  person,
}) => {
  // Greta's page is the witness for what others in the room get to see.
  const [page, other] = await Promise.all([person('ana', GENERAL), person('greta', GENERAL)]);
  await type(page, '/translate French');
  await button(page, 'Scout').click();
  // An ordinary message is sent while the translation is on the screen, and must not sweep it
  // away.
  await type(page, 'One moment');
  await expect(page.getByText("Scout's translation (French)")).toBeVisible();
  // Greta has to receive this message first. It shows that her page is up to date, and gives the
  // absence checked next its meaning.
  await expect(other.getByText('One moment', { exact: true })).toBeVisible();
  await expect(other.getByText(/la photo du journal/)).toHaveCount(0);

  await box(page).fill('In French:');
  await button(page, 'Put in the box').click();
  // The translation is added on a new line below what was already typed instead of replacing it,
  // and then leaves the conversation.
  await expect(box(page)).toHaveValue(/^In French:\n@ana la photo du journal/);
  await expect(page.getByText("Scout's translation (French)")).toHaveCount(0);
});

test('a recurring job is made, listed, stopped and brought back', async ({ person }) => {
  const page = await person('ana', GENERAL);
  await type(page, '/every weekday 8:30 @scout sum up the night shift');
  await expect(page.getByText(/^Scout will do it every weekday at 08:30/)).toBeVisible();

  // The button's name is made of the agent and the job. The schedule is looked for in its text.
  const job = button(page, 'Scout: sum up the night shift');
  await type(page, '/every list');
  await expect(job).toContainText('every weekday');
  await button(page, 'Cancel').click();

  // Part of the job's text is enough to find it: "night shift" stops "sum up the night shift".
  await type(page, '/every stop night shift');
  await expect(page.getByText('Stopped “sum up the night shift”.')).toBeVisible();
  await button(page, 'Undo').click();
  await expect(page.getByText('Stopped “sum up the night shift”.')).toHaveCount(0);
  // The list may be asked for before the undo has taken effect, and it doesn't have to correct
  // itself later. So the command is repeated, with a short wait inside, until the job is back.
  await expect(async () => {
    await type(page, '/every list');
    await expect(job).toBeVisible({ timeout: 1000 });
  }).toPass();
});

test('a room reads as muted although the answer to the command got lost', async ({ person }) => {
  const page = await person('ana', GENERAL);
  // The server carries out the command, but the page isn't told so.
  await loseAnswer(page, /\/notify$/);
  await type(page, '/mute');
  await expect(page.getByRole('alert')).toBeVisible();
  await page.getByRole('button', { name: 'Members' }).last().click();
  await page.getByRole('tab', { name: 'Settings' }).click();
  // Despite the alert, the settings have to show what the server now holds: muted, which is the
  // choice "Nothing".
  await expect(page.getByRole('radio', { name: /^Nothing/ })).toBeChecked();
});
