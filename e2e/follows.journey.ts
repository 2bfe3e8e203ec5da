/*
 * Opens the sheet where a room is set to follow repositories and Linear teams, and changes it from
 * the pages of two people. One test compares what both see, one saves while earlier answers are
 * held back and then asks the server what it kept, and one refuses the lists. `openFollows` hands
 * back the sheet, and the checks stay within it.
 */
import type { Page } from '@playwright/test';
import { press } from './steps';
import { expect, test } from './test';

const ROOM = '/api/rooms/room_engineering';

async function openFollows(page: Page) {
  await press(page, 'Members');
  const sheet = page.getByRole('dialog');
  // Exact, because other texts in the sheet could contain the word.
  await sheet.getByText('Follows', { exact: true }).click();
  return sheet;
}

test('what one person has a room follow, another sees there and ends', async ({ person }) => {
  const [ana, ben] = await Promise.all([
    person('ana', '/room/room_engineering'),
    person('ben', '/room/room_engineering'),
  ]);
  const sheet = await openFollows(ana);
  const team = sheet.getByLabel('Linear team to follow');
  // The space and the small letters are put right on the way: the team appears as ENG further
  // down.
  await team.fill(' eng');
  await team.press('Enter');
  await expect(sheet.getByText('issues, comments, projects')).toBeVisible();
  await expect(team).toHaveValue('');

  const repository = sheet.getByLabel('Repository to follow');
  // A name without its owner isn't accepted. The text stays in the field for correction, and the
  // full name is offered to press instead.
  await repository.fill('machines');
  await repository.press('Enter');
  await expect(sheet.getByText('Write it as owner/repo.')).toBeVisible();
  await expect(repository).toHaveValue('machines');
  await press(ana, 'Follow harbor-studio/machines');
  await expect(sheet.getByRole('group', { name: 'harbor-studio/machines' })).toBeVisible();
  await expect(repository).toHaveValue('');

  // Ben's page was loaded before the changes, so what he finds in the sheet includes what Ana has
  // just added.
  const same = await openFollows(ben);
  const card = same.getByRole('group', { name: 'harbor-studio/machines' });
  await card.getByRole('button', { name: 'Unfollow' }).click();
  await ben.getByRole('alertdialog').getByRole('button', { name: 'Unfollow' }).click();
  await expect(card).toHaveCount(0);
  await press(ben, 'Stop following ENG on Linear');
  await expect(same.getByText("This room doesn't follow any Linear team yet.")).toBeVisible();
});

test('quick changes of a followed repository are all kept, and so is what was being typed', async ({
  person,
  door,
}) => {
  const page = await person('ben', '/room/room_engineering');
  const sheet = await openFollows(page);
  const reviews = sheet.getByRole('checkbox', { name: 'Reviews' });
  const actions = sheet.getByRole('checkbox', { name: 'Actions' });
  // Holding the first answer makes the second click happen while the first change is still being
  // saved.
  await door.next({ method: 'PUT', path: `${ROOM}/github/*`, hold: 'reviews' });
  await reviews.click();
  await actions.click();
  await expect(reviews).not.toBeChecked();
  await door.call('release', { hold: 'reviews' });
  await expect(actions).toBeChecked();
  await expect(reviews).toBeChecked();
  await sheet.getByRole('radio', { name: /^Failures only/ }).click();
  await expect(sheet.getByRole('switch', { name: "Show the end of a failed job's log" })).toBeDisabled();

  // Closing the sheet doesn't end editing, and whoever opens it again meanwhile finds what was typed.
  const branches = sheet.getByLabel('Branches for commits and workflow runs');
  await door.next({ method: 'PUT', path: `${ROOM}/github/*`, hold: 'branches' });
  await branches.fill('main, release/*');
  await page.keyboard.press('Escape');
  // The old sheet has to be gone before the next one is opened, or the checks below could look at
  // the one that is closing.
  await expect(sheet).toHaveCount(0);
  await openFollows(page);
  // Waits until the sheet is filled again while the save is still held, so the text found there
  // can't come from a finished save.
  await expect(sheet.getByLabel('Linear team to follow')).toBeVisible();
  await door.call('release', { hold: 'branches' });
  await expect(branches).toHaveValue('main, release/*');
  // Asks the server itself, as somebody else. The text is split at the comma into two branches
  // without spaces, and the mode chosen earlier must have survived this later save.
  await expect
    .poll(async () => (await door.as('ana', 'GET', `${ROOM}/github`))[0])
    .toMatchObject({ branches: ['main', 'release/*'], workflowMode: 'failures' });
});

test('a room is said to follow nothing only when the server has told so', async ({ person }) => {
  const ana = await person('ana', '/room/room_engineering');
  const json = { error: 'The list is being moved.' };
  // Caught in Ana's browser and set up before the sheet opens, since opening it is what shows the
  // lists. The `$` confines it to addresses that end in one of the two lists.
  await ana.route(/room_engineering\/(feeds|github)$/, (route) => route.fulfill({ status: 403, json }));
  const sheet = await openFollows(ana);
  // Two lists are refused, and each has to say so in its own place.
  await expect(sheet.getByText(json.error)).toHaveCount(2);
  // A refused list isn't an empty one, so the sentence for an empty room mustn't appear beside the
  // error.
  await expect(sheet.getByText(/^This room doesn't follow/)).toHaveCount(0);
  await expect(sheet.getByLabel('Repository to follow')).toBeVisible();
});
