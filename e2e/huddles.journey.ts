/*
 * Browser tests of meetings, on their card in a room and on their own screen. They answer, start
 * and cancel meetings, and follow the counts that the screens show afterwards. Several of them
 * leave the meetings screen for a room and come back, because the return is what loads the lists
 * again. Failures are arranged just before that return, so that the old rows and the error can be
 * checked side by side.
 */
import type { Page } from '@playwright/test';
import { press, pull } from './steps';
import { expect, test } from './test';

/** Rows are drawn only when they come near. */
async function scroll(page: Page, by: number) {
  await page.mouse.move(195, 500);
  await page.mouse.wheel(0, by);
}

test('a meeting is answered on its card', async ({ person }) => {
  const ben = await person('ben', '/room/room_support?message=msg_harbour-master');
  const card = ben.getByRole('radiogroup', { name: 'Are you going?' });
  await expect(
    ben.getByText("Greta Holm is hosting · 2 going · 1 maybe · 1 can't · 1 hasn't answered", { exact: true }),
  ).toBeVisible();
  await card.getByRole('radio', { name: "Can't" }).click();
  await expect(card.getByRole('radio', { name: "Can't" })).toBeChecked();
  // Ben moves from maybe to can't. The counts go from 2, 1, 1 and 1 to 2, 0, 2 and 1, still five
  // people, and the part that has fallen to zero is left out of the line.
  await expect(ben.getByText("2 going · 2 can't · 1 hasn't answered")).toBeVisible();
});

test('a meeting is answered on its screen, held, and called off', async ({ person, door }) => {
  const ana = await person('ana', '/meetings?focus=meeting_harbour-master');
  const harbour = ana.getByRole('radiogroup', { name: 'Are you going?' }).first();
  await expect(ana.getByText(/^4 coming up/)).toBeVisible();

  const rsvp = '/api/meetings/meeting_harbour-master/rsvp';
  await door.next({ method: 'POST', path: rsvp, status: 409, body: { error: 'The harbour is closed.' } });
  await harbour.getByRole('radio', { name: 'Going' }).click();
  await expect(ana.getByText('The harbour is closed.')).toBeVisible();
  // A refused answer has to be taken back on screen too: no option may stay chosen.
  await expect(harbour.getByRole('radio', { checked: true })).toHaveCount(0);
  await harbour.getByRole('radio', { name: 'Going' }).click();
  await expect(harbour.getByRole('radio', { name: 'Going' })).toBeChecked();

  // What others did meanwhile shows when the screen comes back to the front.
  await door.as('greta', 'POST', '/api/huddles', { meetingId: 'meeting_harbour-master' });
  await scroll(ana, 400);
  await ana.getByText('Lemon cake, and why').click();
  await press(ana, 'Open #random');
  // The room has to be on screen before Back is pressed, or the key could act on the screen that
  // is being left.
  await ana.getByText('Roberto report: two new leaves.').waitFor();
  await press(ana, 'Back');
  // The huddle that Greta started takes its meeting out of those to come, so 4 becomes 3.
  await expect(ana.getByText(/^3 coming up/)).toBeVisible();
  // Exactly one match is asked for: the started meeting may neither vanish nor stand in two places
  // at once.
  await expect(ana.getByText('Norvik’s harbour master calls')).toHaveCount(1);

  await ana.getByText('Lemon cake, and why').click();
  await press(ana, 'Cancel for everyone');
  await ana.getByRole('alertdialog').getByRole('button', { name: 'Cancel it' }).click();
  await expect(ana.getByText('Cancelled Lemon cake, and why.')).toBeVisible();
  await expect(ana.getByText(/^2 coming up/)).toBeVisible();
});

test('what was shown stays when the server fails, and an error is no empty calendar', async ({
  person,
  door,
}) => {
  const failing = (path: string) =>
    door.next({ method: 'GET', path, status: 500, body: { error: 'The harbour is in fog.' }, times: 1 });
  const ana = await person('ana', '/home');
  const meetings = '**/api/meetings';
  // The route needs an existing page, so Ana starts on the home screen and goes to the meetings by
  // a full load only after it is set.
  await ana.route(meetings, (route) => route.fulfill({ status: 500, json: { error: 'Fog everywhere.' } }));
  await ana.goto(new URL('/meetings', ana.url()).href);
  await expect(ana.getByText('Fog everywhere.')).toBeVisible();
  await expect(ana.getByText('Nothing on the calendar')).toHaveCount(0);

  await ana.unroute(meetings);
  await ana.reload();
  await expect(ana.getByText('Lemon cake, and why')).toBeVisible();

  await press(ana, 'Show older');
  // The button goes away once there is nothing older to show. The check after the failed reload
  // counts on that.
  await expect(ana.getByRole('button', { name: 'Show older' })).toHaveCount(0);
  await expect(ana.getByText('MONDAY, DECEMBER 28', { exact: false }).last()).toBeVisible();

  // Both lists fail on the same return, and the rows of both have to stay.
  await failing('/api/meetings');
  await failing('/api/huddles/history');
  await scroll(ana, -9000);
  await ana.getByText('Lemon cake, and why').click();
  await press(ana, 'Open #random');
  await ana.getByText('Roberto report: two new leaves.').waitFor();
  await press(ana, 'Back');
  const fog = ana.getByText('The harbour is in fog.');
  await expect(fog).toBeVisible();
  await expect(ana.getByText('Lemon cake, and why')).toBeVisible();
  // If the failed reload had thrown the older rows away, the button would be back.
  await expect(ana.getByRole('button', { name: 'Show older' })).toHaveCount(0);

  // A person who loads the list again is told again that it failed.
  await expect(fog).toHaveCount(0);
  await failing('/api/meetings');
  await scroll(ana, -9000);
  await pull(ana);
  // The earlier message was seen to disappear, so this one can only belong to the pull.
  await expect(fog).toBeVisible();

  await scroll(ana, 700);
  await ana.getByRole('tab', { name: 'Missed' }).click();
  await expect(ana.getByText('You missed it: Mira rang you')).toBeVisible();
});
