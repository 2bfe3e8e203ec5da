/*
 * Asks an agent a question from the sheet behind the agents tab and follows it into the private
 * chat. One journey has the chat fail to open at first and then looks at what the sheet remembers
 * the next time; the other lets the failure arrive after the sheet was closed. In both, what was
 * typed has to survive the failure.
 */
import type { Locator, Page } from '@playwright/test';
import { press } from './steps';
import { expect, test } from './test';

/** Opens the question from the agents tab. */
async function quickAsk(page: Page) {
  await page.getByRole('tab', { name: 'Agents' }).click();
  // A locator is looked up anew at each use, so a test can keep this one while the sheet closes
  // and opens again.
  return page.getByRole('dialog', { name: 'Ask an agent' });
}

/** Picks an agent, again if needed: the test may scroll to its row, and a press on a moving row is lost. */
async function pick(sheet: Locator, name: string) {
  const agent = sheet.getByRole('radio', { name });
  await expect(async () => {
    // Pressing a radio that is already chosen leaves it chosen, so repeating the press does no
    // harm.
    await agent.click();
    await expect(agent).toBeChecked({ timeout: 500 });
  }).toPass();
}

test('a quick question opens the private chat that it went to, and is at hand the next time', async ({
  person,
  door,
}) => {
  const page = await person('hugo', '/agents');
  const sheet = await quickAsk(page);
  await pick(sheet, 'Pilot');
  await expect(sheet.getByText("Pilot's computer is offline · it starts when it's back")).toBeVisible();
  const send = sheet.getByRole('button', { name: 'Send privately' });
  const field = sheet.getByRole('textbox', { name: 'Ask Pilot anything' });
  // Spaces alone don't count as a question.
  await field.fill('  ');
  await expect(send).toBeDisabled();

  // The chat has to be made first.
  await door.next({
    path: '/api/agents/agent_pilot/chat',
    status: 503,
    body: { error: 'The harbour is closed.' },
  });
  await field.fill(' Is the night ferry out? ');
  await send.click();
  await expect(page.getByText('The harbour is closed.')).toBeVisible();
  // The field keeps the text as typed, spaces included, and the chat below shows it without them.
  await expect(field).toHaveValue(' Is the night ferry out? ');
  await send.click();
  await expect(page).toHaveURL(/\/room\//);
  await expect(page.getByRole('textbox', { name: 'Ask Pilot anything' })).toBeVisible();
  await expect(page.getByText('Is the night ferry out?', { exact: true })).toBeVisible();

  await press(page, 'Back');
  await quickAsk(page);
  // The agent chosen last is chosen again, and the earlier question is offered as a button that
  // fills the field.
  await expect(sheet.getByRole('radio', { name: 'Pilot' })).toBeChecked();
  await sheet.getByRole('button', { name: 'Is the night ferry out?' }).click();
  await expect(field).toHaveValue('Is the night ferry out?');
});

test('a question that fails after its sheet was closed is there again', async ({ person, door }) => {
  const page = await person('hugo', '/agents');
  const sheet = await quickAsk(page);
  await pick(sheet, 'Scout');
  await door.next({
    path: '/api/agents/agent_scout/chat',
    hold: 'chat',
    status: 503,
    body: { error: 'Too late.' },
  });
  await sheet.getByRole('textbox').fill('Who sells paper tickets?');
  await press(page, 'Send privately');
  // The answer is still held back here, so the sheet closes before anyone knows that sending
  // failed.
  await press(page, 'Not now');
  await expect(sheet).toBeHidden();
  // The request may not have reached the server yet, and then there is nothing to release; asking
  // again until one was released makes sure that the failure is really on its way.
  await expect.poll(() => door.call('release', { hold: 'chat' })).toEqual({ released: 1 });
  await expect(page.getByText('Too late.')).toBeVisible();
  await quickAsk(page);
  await expect(sheet.getByRole('textbox')).toHaveValue('Who sells paper tickets?');
});
