/*
 * Works the sheets for messages, rooms and group conversations as a finger would, and checks the
 * outcome on the same page or on that of somebody else who is looking on. `hold` opens the sheet
 * of a message and `openDesign` the settings of a room, after which the tests press buttons by
 * name. A failure is prepared just before the press that is to meet it. Where a room is left or
 * deleted, the test ends by checking that the app went back exactly one screen.
 */
import type { Page } from '@playwright/test';
import { loseAnswer, press, pressAgain, putFinger } from './steps';
import { type Door, expect, test } from './test';

/** Holds a message with a finger, which is lifted over the sheet that has opened by then. */
async function hold(page: Page, text: string) {
  const message = page.getByText(text, { exact: true });
  await message.scrollIntoViewIfNeeded();
  // A list that was scrolled may still find its place.
  await page.waitForTimeout(300);
  // A trial runs the checks of a click without clicking. It returns once the message is visible,
  // at rest and uncovered, so the box measured next is where the finger will land.
  await message.click({ trial: true });
  const { x = 0, y = 0 } = (await message.boundingBox()) ?? {};
  const touch = await putFinger(page);
  // Just inside the upper left corner: a box at 20, 300 is touched at 29, 309.
  await touch('touchStart', { x: x + 9, y: y + 9 });
  await page.waitForTimeout(700);
  // Were the lifting taken for a tap, it would press whatever part of the sheet lies under the
  // finger.
  await touch('touchEnd');
}

/** Opens the settings of #design from a message in #general, so that a step back too many would show. */
async function openDesign(page: Page, door: Door) {
  await door.write('ben', 'room_general', 'More in #design');
  await press(page, /^# general/);
  await page.getByRole('link', { name: 'Room design' }).click();
  await expect(page).toHaveURL(/room_design/);
  await page.getByRole('button', { name: 'Members' }).last().click();
  await page.getByRole('tab', { name: 'Settings' }).click();
}

/** The screen that the room was opened from. */
async function expectBackInGeneral(page: Page) {
  await expect(page).toHaveURL(/room_general/);
  // A step back too many may come late. The first check can pass on the way through, so the
  // address is read again after half a second.
  await page.waitForTimeout(500);
  await expect(page).toHaveURL(/room_general/);
}

test('a message is edited, reacted to, pinned and deleted, and somebody else sees it all', async ({
  person,
  door,
}) => {
  const room = '/room/room_general';
  const ana = await person('ana', room);
  const ben = await person('ben', room);
  await door.write('ana', 'room_general', 'The boat leaves at nnine');

  await hold(ana, 'The boat leaves at nnine');
  await press(ana, 'Edit message');
  // Nothing has changed yet, so there is nothing to save.
  await expect(ana.getByRole('button', { name: 'Save' })).toBeDisabled();
  const words = ana.getByLabel('Message text');
  await expect(words).toBeFocused();
  // What one types goes on behind the text.
  await ana.keyboard.type(' sharp');
  await expect(words).toHaveValue('The boat leaves at nnine sharp');
  await words.fill('The boat leaves at nine');
  await press(ana, 'Save');
  await expect(ben.getByText('The boat leaves at nine')).toBeVisible();
  await expect(ben.getByText('edited', { exact: true })).toBeVisible();

  await hold(ana, 'The boat leaves at nine');
  await press(ana, 'React with 👀');
  await expect(ben.getByRole('button', { name: /👀/ })).toBeVisible();

  // One pin is there from the start. Seeing it first makes the "Pinned, 2" below a change that
  // reached Ben while he was looking.
  await expect(ben.getByRole('button', { name: 'Pinned, 1' })).toBeVisible();
  await hold(ana, 'The boat leaves at nine');
  await press(ana, 'Pin to this conversation');
  await press(ben, 'Pinned, 2');
  const pinned = ben
    .getByRole('dialog')
    .getByRole('button', { name: /The boat leaves at nine.*Pinned by Ana/ });
  await expect(pinned).toBeVisible();

  // Another pin shows while the list is open.
  await door.as('ana', 'POST', '/api/messages/msg_general-2/pin', {});
  // The pin from the start, the boat message and msg_general-2 make three.
  await expect(ben.getByRole('dialog').getByRole('button', { name: /Pinned by Ana/ })).toHaveCount(3);
  await pinned.click();
  await expect(ben.getByRole('dialog')).toHaveCount(0);

  await hold(ana, 'The boat leaves at nine');
  await press(ana, /^Delete message/);
  await expect(ana.getByText("It's deleted for everyone. This can't be undone.")).toBeVisible();
  await press(ana, 'Delete');
  await expect(ben.getByText('The boat leaves at nine')).toHaveCount(0);
  await expect(ana.getByText('The boat leaves at nine')).toHaveCount(0);
});

test("only one's own messages can be edited or deleted, and a refusal is said", async ({ person, door }) => {
  const page = await person('ana', '/room/room_general');
  await hold(page, 'I knew it.');
  const sheet = page.getByRole('dialog');
  // Shows that the sheet is open. Otherwise the missing Edit and Delete could merely mean that
  // there is no sheet yet.
  await expect(sheet.getByRole('button', { name: 'Copy text' })).toBeVisible();
  await expect(sheet.getByRole('button', { name: /Edit|Delete/ })).toHaveCount(0);
  // The reason given here has to appear word for word on the page.
  await door.next({
    method: 'POST',
    path: '/api/messages/*/reactions',
    status: 409,
    body: { error: 'Not today.' },
  });
  await press(page, 'React with 👀');
  await expect(page.getByText('Not today.')).toBeVisible();
});

test('a room is left with a second press, and a failure leaves nothing behind', async ({ person, door }) => {
  const page = await person('cleo', '/home');
  await openDesign(page, door);
  await press(page, 'Leave #design');
  const again = page.getByRole('button', { name: 'Tap again: you can join again from Browse rooms' });
  // Prepared after the first press, which must only change the button's name and send nothing.
  await door.next({ method: 'POST', path: '/api/rooms/room_design/leave', status: 503 });
  await pressAgain(page);
  await expect(page.getByRole('alert')).toBeVisible();
  // The failure leaves the button in its "Tap again" state, so a single click now suffices.
  await again.click();
  await expect(page.getByText('You left #design')).toBeVisible();
  await expectBackInGeneral(page);
});

test('a room is archived, and deleted once its name is typed', async ({ person, door }) => {
  const page = await person('ana', '/home');
  await openDesign(page, door);
  await press(page, /^Archive room/);
  await expect(page.getByText('Agents and automations stop working in it.')).toBeVisible();
  // The first button was matched by the start of its name. The one that confirms is named exactly
  // this.
  await page.getByRole('button', { name: 'Archive room', exact: true }).click();
  await expect(page.getByText('Archived #design')).toBeVisible();
  // The confirmation is gone and the settings are still open beneath it, which is why they have to
  // be closed next.
  await expect(page.getByRole('dialog')).toHaveCount(1);
  await press(page, 'Close');
  await expect(page.getByText('This room is archived. Restore it to post.')).toBeVisible();

  await press(page, 'Delete');
  const remove = page.getByRole('button', { name: 'Delete room' });
  // The capital letter keeps the button disabled, while " #design " below is accepted in spite of
  // its # and the spaces around it.
  await page.getByLabel('Room name').fill('Design');
  await expect(remove).toBeDisabled();
  await page.getByLabel('Room name').fill(' #design ');
  await remove.click();
  await expect(page.getByText('Deleted #design')).toBeVisible();
  await expectBackInGeneral(page);
});

test('a group message is archived or deleted by whoever started it, and one step leads back', async ({
  person,
  door,
}) => {
  // Started by Ana, who may therefore delete it. The id lets Ben open the same conversation
  // further down.
  const { id } = await door.as('ana', 'POST', '/api/dms', { memberIds: ['member_ben', 'member_cleo'] });
  const page = await person('ana', '/home');
  const openSettings = async (name: RegExp) => {
    await press(page, name);
    await press(page, /Group · private/);
    await page.getByRole('tab', { name: 'Settings' }).click();
  };
  // Scroll down first: the list draws only rows near the screen.
  await expect(page.getByRole('button', { name: /Ben and Cleo/ })).toBeVisible();
  // The wheel scrolls what lies under the pointer, so the pointer has to be over the list first.
  await page.mouse.move(195, 500);
  await page.mouse.wheel(0, 700);
  // A ratio of 1 asks for the whole row to be in view and not just an edge of it.
  await expect(page.getByRole('button', { name: /Emi and Kemi/ })).toBeInViewport({ ratio: 1 });
  await openSettings(/Emi and Kemi/);
  await press(page, /^Archive conversation/);
  await expect(page.getByText('Archived Emi and Kemi. Restore it from Archived.')).toBeVisible();
  await expect(page).toHaveURL(/\/home$/);

  const ben = await person('ben', `/room/${id}`);
  // Ben must have the conversation open before it is deleted, or the notice at the end wouldn't
  // show that his page followed the change.
  await expect(ben.getByText('Group · private')).toBeVisible();
  await openSettings(/Ben and Cleo/);
  await press(page, /^Delete conversation/);
  await press(page, 'Delete for everyone');
  await expect(page.getByText('Deleted Ben and Cleo for everyone.')).toBeVisible();
  await expect(page).toHaveURL(/\/home$/);
  await expect(ben.getByText("You're no longer in this conversation")).toBeVisible();
});

test("an agent's private answer is shared in a room once, though the first try's answer got lost", async ({
  person,
}) => {
  const page = await person('ana', '/room/agent_ana-scout');
  await hold(page, 'The café is the fastest, by the way.');
  await press(page, 'Share to a room…');
  // The share reaches the server but the page doesn't learn of it. Nothing is pressed again
  // afterwards, so the app has to repeat the request by itself.
  await loseAnswer(page, /\/share$/);
  await press(page, /#random/);
  await expect(page.getByText('Shared in #random')).toBeVisible();
  await page.getByRole('alert').getByRole('button', { name: 'Open' }).click();
  await expect(page).toHaveURL(/room_random/);
  await expect(page.getByText('The café is the fastest, by the way.').last()).toBeVisible();
  // Two would mean that the repeated request had shared the answer a second time. The line before
  // makes sure that the room's messages are there to be counted.
  await expect(page.getByText('Scout told me:')).toHaveCount(1);
});

test('people are added to a room and taken out of it', async ({ person }) => {
  const page = await person('ana', '/room/room_leads');
  await press(page, 'Members');
  await press(page, 'Add people to #leads');
  await page.getByRole('checkbox', { name: /Ben Okafor/ }).click();
  await press(page, 'Add 1 person');
  await expect(page.getByText('Added 1 person')).toBeVisible();
  await press(page, 'Remove Ben Okafor');
  await expect(page.getByText('Someone in it would have to add them back.')).toBeVisible();
  // Without `exact` the name would also match "Remove Ben Okafor", and a click on two matches
  // fails.
  await page.getByRole('button', { name: 'Remove', exact: true }).click();
  await expect(page.getByText('Removed Ben from #leads')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Remove Ben Okafor' })).toHaveCount(0);
});
