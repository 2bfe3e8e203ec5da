/*
 * Drives the planning, editing, answering and calling off of huddles in the browser, while `door`
 * calls the API as a named member to prepare data or to interfere. Tests that need an existing
 * huddle post PLAN, partly with fields added or replaced, and put the returned id into the page
 * address or the API path. What `door` or a second page changes has to reach the open page without
 * a reload, so most steps wait for a text before the next one acts.
 */
import type { Page } from '@playwright/test';
import type { Meeting } from '#/core/records/meetings';
import { loseAnswer, press } from './steps';
import { expect, test } from './test';

/**
 * Exact, because Playwright otherwise also accepts a name that merely contains the text, in any
 * case.
 */
const pick = (page: Page, name: string) => page.getByRole('radio', { name, exact: true }).click();
const invite = (page: Page, name: string) => page.getByRole('checkbox', { name, exact: true }).click();

/** A huddle as the phone sends it to the server. */
const PLAN = {
  title: 'Lamp oil',
  description: '',
  startsAt: '2027-03-11T15:00:00.000Z',
  durationMinutes: 30,
  timeZone: 'Europe/Lisbon',
  repeat: null,
  repeatUntil: null,
  remindMinutes: 10,
  notify: false,
  roomId: 'room_general',
};

test('a weekly huddle is planned on the clocks of Tokyo', async ({ person }) => {
  const ana = await person('ana', '/meetings');
  await press(ana, 'Schedule a huddle');
  await ana.getByLabel('Name').fill('Harbour lights');
  await ana.getByText('Change', { exact: true }).click();
  await ana.getByPlaceholder('Search cities').fill('tokyo');
  await press(ana, 'Asia/Tokyo');
  // Half past eleven this morning, as it was in Lisbon, is over in Tokyo.
  await expect(ana.getByText('That time has passed.')).toBeVisible();
  await expect(ana.getByRole('button', { name: "Who's coming" })).toBeDisabled();
  await press(ana, 'Friday, March 12');
  await pick(ana, '6:00 PM');
  await pick(ana, 'Every Friday');
  await press(ana, "Who's coming");
  await ana.getByLabel('Search people').fill('okaf');
  await invite(ana, 'Ben Okafor');
  // The form counts in the chosen zone, so it says 6:00 PM. The list further down uses Ana's own
  // clock: 6:00 PM in Tokyo is 9:00 UTC, which is 9:00 AM in Lisbon in March.
  await expect(ana.getByText('Friday, 6:00 PM–6:30 PM · weekly on fridays')).toBeVisible();
  await press(ana, 'Schedule it');
  await expect(ana.getByText('Harbour lights is scheduled. Everyone invited has been told.')).toBeVisible();
  const row = ana.getByRole('button', { name: /Harbour lights/ });
  await expect(row).toContainText('9:00 AM');
  await expect(row).toContainText('Weekly on Fridays · 6:00 PM in Tokyo');

  await press(ana, 'Schedule a huddle');
  // A finished plan must not come back as a draft. The empty name is awaited first, since a count
  // of zero would also pass before the form is there.
  await expect(ana.getByLabel('Name')).toHaveValue('');
  await expect(ana.getByText('As you left it.')).toHaveCount(0);
});

test('who is invited answers in the conversation, and sees there that it is moved and called off', async ({
  person,
  door,
}) => {
  // PLAN starts on a Thursday, and day 4 is read as Thursday in the list below.
  await door.as('ana', 'POST', '/api/meetings', {
    ...PLAN,
    repeat: { kind: 'weekly', days: [4] },
    invite: { memberIds: ['member_ben'] },
  });
  const [ana, guest] = await Promise.all([person('ana', '/meetings'), person('ben', '/room/room_general')]);
  const row = ana.getByRole('button', { name: /Lamp oil/ });
  await expect(row).toContainText('Weekly on Thursdays');
  await guest.getByRole('radio', { name: 'Going' }).last().click();
  await expect(guest.getByText('Ana Lima is hosting · 1 going')).toBeVisible();

  await row.click();
  await press(ana, /^Edit/);
  // The repetition has to move along with the date: weekly on Thursdays becomes weekly on
  // Saturdays, which Ben's card shows after the save.
  await press(ana, 'Saturday, March 13');
  await press(ana, "Who's coming");
  await expect(ana.getByRole('checkbox', { name: /^Let everyone invited know/ })).toBeChecked();
  await press(ana, 'Save');
  await expect(ana.getByText('Saved Lamp oil. Everyone invited has been told.')).toBeVisible();
  await expect(guest.getByText(/^Sat Mar 13, .* · Weekly on Saturdays$/).last()).toBeVisible();

  await row.click();
  await press(ana, /^Cancel for everyone/);
  await expect(ana.getByText(/^It repeats: this one and all that follow are off/)).toBeVisible();
  await press(ana, 'Cancel it');
  await expect(ana.getByText('Cancelled Lamp oil.')).toBeVisible();
  await expect(row).toHaveCount(0);
  await expect(guest.getByText(/^Cancelled · Sat Mar 13/).last()).toBeVisible();
  // A huddle that is off takes no more answers, so the choice has to vanish from the card that Ben
  // has open.
  await expect(guest.getByRole('radio', { name: 'Going' })).toHaveCount(0);
});

test('a save that fails loses nothing, and the next one leaves alone what others changed', async ({
  person,
  door,
}) => {
  const { id }: Meeting = await door.as('ana', 'POST', '/api/meetings', {
    ...PLAN,
    invite: { memberIds: ['member_ben'] },
  });
  const path = `/api/meetings/${id}`;

  const ana = await person('ana', `/schedule-huddle?meetingId=${id}`);
  await press(ana, "Who's coming");
  await ana.getByLabel('Note', { exact: true }).fill('Bring a jar');
  const told = ana.getByRole('checkbox', { name: /^Let everyone invited know/ });
  // A new note alone leaves this box unticked. Further down the longer duration ticks it, as a
  // change of time concerns everyone invited.
  await expect(told).not.toBeChecked();
  // Refuses the page's next save. The note typed above must survive that, and is expected in the
  // stored huddle at the end.
  await door.next({ method: 'PATCH', path, status: 503, body: { error: 'Back in a minute.' } });
  await press(ana, 'Save');
  await expect(ana.getByText('Back in a minute.')).toBeVisible();

  await press(ana, 'Change when');
  await pick(ana, '1 hour');
  await press(ana, "Who's coming");
  await expect(told).toBeChecked();
  await invite(ana, 'Cleo Martin');
  await press(ana, 'Remove Ben Okafor');
  // Somebody changes the title while the form holds an unsaved note, duration and guest list. The
  // form has not touched the title, so it takes over the new one and must not send the old one
  // back.
  await door.as('ana', 'PATCH', path, { ...PLAN, title: 'Lamp oil and wicks' });
  await expect(ana.getByText('Lamp oil and wicks')).toBeVisible();

  const refusal = { status: 503, body: { error: 'Back in an hour.' } };
  // Only the call that adds invitees fails, so the save may be half done by then. The second press
  // has to finish it without losing or doubling anything.
  await door.next({ method: 'POST', path: `${path}/invitees`, ...refusal });
  await press(ana, 'Save');
  await expect(ana.getByText('Back in an hour.')).toBeVisible();
  await press(ana, 'Save');
  await expect(ana.getByText('Saved Lamp oil and wicks. Everyone invited has been told.')).toBeVisible();
  // Arrays in `toMatchObject` must agree in length, so the single entry also proves that Ben is no
  // longer invited.
  expect(await door.as('ana', 'GET', path)).toMatchObject({
    title: 'Lamp oil and wicks',
    description: 'Bring a jar',
    durationMinutes: 60,
    invitees: [{ memberId: 'member_cleo' }],
  });
});

test('of two people who change a huddle nobody wipes out what the other did', async ({ person, door }) => {
  const { id }: Meeting = await door.as('ben', 'POST', '/api/meetings', PLAN);
  const path = `/api/meetings/${id}`;
  const address = `/schedule-huddle?meetingId=${id}`;
  const both = await Promise.all([person('ana', address), person('ben', address)]);
  const [ana, ben] = both;
  // Ben changes the duration and the note, Ana only the note. So the duration can be merged, while
  // the note is a real conflict.
  await pick(ben, '45 min');
  for (const page of both) await press(page, "Who's coming");
  await ana.getByLabel('Note', { exact: true }).fill('Bring a jar');
  await ben.getByLabel('Note', { exact: true }).fill('Bring a funnel');
  await press(ben, 'Save');
  await expect(ben.getByText(/^Saved Lamp oil/)).toBeVisible();
  // Ana's untouched duration follows Ben's, 3:00 plus 45 minutes. Waiting for it also makes sure
  // that her form has heard of his save before she presses Save.
  await expect(ana.getByText('Thursday, 3:00 PM–3:45 PM')).toBeVisible();

  await press(ana, 'Save');
  await expect(ana.getByText(/^Somebody else has changed this meanwhile/)).toBeVisible();
  // The first press may only warn. A second's pause gives a wrongly sent write time to arrive,
  // before the check that Ben's note still stands.
  await ana.waitForTimeout(1000);
  expect(await door.as('ana', 'GET', path)).toMatchObject({ description: 'Bring a funnel' });
  // Having been warned, Ana may now replace the note. Ben's 45 minutes have to remain, as she
  // never changed them.
  await press(ana, 'Save');
  await expect(ana.getByText('Saved Lamp oil.')).toBeVisible();
  expect(await door.as('ana', 'GET', path)).toMatchObject({
    description: 'Bring a jar',
    durationMinutes: 45,
  });
});

test("a save whose answer got lost is nobody else's change", async ({ person, door }) => {
  const { id }: Meeting = await door.as('ana', 'POST', '/api/meetings', PLAN);
  const ana = await person('ana', `/schedule-huddle?meetingId=${id}`);
  await pick(ana, 'Pick days');
  // Only Tuesday is clicked. Thursday, the day PLAN starts on, has to be chosen already, as the
  // summary below names both days.
  await ana.getByRole('checkbox', { name: 'Tuesday' }).click();
  await pick(ana, 'For 4 weeks');
  await press(ana, "Who's coming");
  // The `$` limits this to the huddle's own address and leaves longer ones, such as those ending
  // in `/invitees`, alone.
  await loseAnswer(ana, new RegExp(`/api/meetings/${id}$`));
  await press(ana, 'Save');
  await expect(ana.getByText(/^Can't reach/)).toBeVisible();
  await expect(ana.getByText('weekly on tuesdays and thursdays')).toBeVisible();
  // If the form took its own stored change for somebody else's, this press would end in the
  // warning of the test above instead of a save.
  await press(ana, 'Save');
  await expect(ana.getByText(/^Saved Lamp oil/)).toBeVisible();
});

test('whoever has left the team is invited to nothing', async ({ person, door }) => {
  const ana = await person('ana', '/schedule-huddle');
  await press(ana, "Who's coming");
  await invite(ana, 'Ben Okafor');
  await invite(ana, 'Cleo Martin');
  await door.as('ana', 'DELETE', '/api/workspace/members/member_cleo');
  // Two were picked, and Cleo's removal brings the count down to one while the form is open. As no
  // name was typed, the title is made from whoever is left, here Ben.
  await expect(ana.getByText('1 invited')).toBeVisible();
  await press(ana, 'Schedule it');
  await expect(ana.getByText('Huddle with Ben is scheduled. Everyone invited has been told.')).toBeVisible();
});

test('the sheet of a huddle closes once that is called off, and stays when it begins', async ({
  person,
  door,
}) => {
  const { id }: Meeting = await door.as('ben', 'POST', '/api/meetings', PLAN);
  const ana = await person('ana', '/meetings');
  await ana.getByRole('button', { name: /Lamp oil/ }).click();
  const edit = ana.getByRole('button', { name: /^Edit/ });
  await edit.waitFor();
  await door.as('ben', 'POST', '/api/huddles', { meetingId: id });
  // The edit button was visible before, so checking it means something only after the page has
  // learnt that the huddle began.
  await expect(ana.getByText('Live now')).toBeVisible();
  await expect(edit).toBeVisible();
  await door.as('ben', 'POST', `/api/meetings/${id}/cancel`, { endLive: false });
  await expect(edit).toHaveCount(0);
});
