import type { Page } from '@playwright/test';
import type { Meeting } from '#/core/records/meetings';
import { press } from './steps';
import { expect, test } from './test';

const pick = (page: Page, name: string) => page.getByRole('radio', { name, exact: true }).click();
const invite = (page: Page, name: string) => page.getByRole('checkbox', { name, exact: true }).click();

test('a weekly huddle is planned on the clocks of Tokyo, answered elsewhere, moved and called off', async ({
  person,
}) => {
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
  await expect(ana.getByText('Friday, 6:00 PM–6:30 PM · weekly on fridays')).toBeVisible();
  await press(ana, 'Schedule it');
  await expect(ana.getByText('Harbour lights is scheduled. Everyone invited has been told.')).toBeVisible();

  const ben = await person('ben', '/meetings');
  const row = ben.getByRole('button', { name: /Harbour lights/ });
  await expect(row).toContainText('9:00 AM');
  await expect(row).toContainText('Weekly on Fridays · 6:00 PM in Tokyo');
  await ben.getByRole('radio', { name: 'Going' }).last().click();

  await ana.getByRole('button', { name: /Harbour lights/ }).click();
  await press(ana, /^Edit/);
  await press(ana, 'Saturday, March 13');
  await press(ana, "Who's coming");
  await expect(ana.getByRole('checkbox', { name: /^Let everyone invited know/ })).toBeChecked();
  await press(ana, 'Save');
  await expect(ana.getByText('Saved Harbour lights. Everyone invited has been told.')).toBeVisible();
  await ben.reload();
  await expect(row).toContainText('Weekly on Saturdays');

  await ana.getByRole('button', { name: /Harbour lights/ }).click();
  await press(ana, /^Cancel for everyone/);
  await press(ana, 'Cancel it');
  await expect(ana.getByText('Cancelled Harbour lights.')).toBeVisible();
  await ben.reload();
  await expect(ben.getByText(/coming up/)).toBeVisible();
  await expect(row).toHaveCount(0);
});

test('a save that fails loses nothing, and the next one leaves alone what others changed', async ({
  person,
  door,
}) => {
  const members: { id: string; handle: string }[] = await door.as('ana', 'GET', '/api/members');
  const [ben, cleo] = ['ben', 'cleo'].map((name) => members.find(({ handle }) => handle === name)?.id);
  const body = {
    title: 'Lamp oil',
    description: '',
    startsAt: '2027-03-11T15:00:00.000Z',
    durationMinutes: 30,
    timeZone: 'Europe/Lisbon',
    repeat: null,
    repeatUntil: null,
    remindMinutes: 10,
    notify: false,
  };
  const { id }: Meeting = await door.as('ana', 'POST', '/api/meetings', {
    ...body,
    roomId: 'room_general',
    invite: { memberIds: [ben] },
  });
  const path = `/api/meetings/${id}`;

  const ana = await person('ana', `/schedule-huddle?meetingId=${id}`);
  await pick(ana, '1 hour');
  await press(ana, "Who's coming");
  await ana.getByLabel('Note', { exact: true }).fill('Bring a jar');
  await invite(ana, 'Cleo Martin');
  await press(ana, 'Remove Ben Okafor');
  await door.as('ana', 'PATCH', path, { ...body, title: 'Lamp oil and wicks' });
  await expect(ana.getByText('Lamp oil and wicks')).toBeVisible();

  const refusal = { status: 503, body: { error: 'Back in a minute.' } };
  await door.next({ method: 'POST', path: `${path}/invitees`, ...refusal });
  await press(ana, 'Save');
  await expect(ana.getByText('Back in a minute.')).toBeVisible();
  await press(ana, 'Save');
  await expect(ana.getByText('Saved Lamp oil and wicks. Everyone invited has been told.')).toBeVisible();
  expect(await door.as('ana', 'GET', path)).toMatchObject({
    title: 'Lamp oil and wicks',
    description: 'Bring a jar',
    durationMinutes: 60,
    invitees: [{ memberId: cleo }],
  });
});
