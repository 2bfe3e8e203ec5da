/*
 * Covers making, finding and editing rooms, with the server's refusals and other people's changes
 * coming in between. What the page shows is checked first, and then often what the server holds
 * for another person, to tell a message on screen from a real result. Failures are prepared
 * through the door or loseAnswer right before the press that should meet them. In each case what
 * was entered has to last until it is accepted.
 */
import { loseAnswer } from './steps';
import { expect, test } from './test';

test('a room is created once its name passes every check, and nothing typed is lost until then', async ({
  person,
  door,
}) => {
  const page = await person('ana', '/home');
  await page.getByRole('button', { name: 'New', exact: true }).first().click();
  const sheet = page.getByRole('dialog', { name: 'Create a room' });
  const name = sheet.getByRole('textbox', { name: 'Room name' });
  const problem = sheet.getByRole('alert');
  const create = sheet.getByRole('button', { name: 'Create room' });
  await expect(name).toBeFocused();
  // No complaint greets the empty form. The first comes with the press on the button, and after
  // that it follows what is typed.
  await expect(problem).toBeHidden();

  await create.click();
  await expect(problem).toHaveText('Give it a name.');
  await name.fill('Launch -');
  await expect(problem).toHaveText('End it with a letter or number.');
  // The leading sign and the capital make no difference, so this is the same name as the existing
  // general room.
  await name.fill('#General');
  await expect(problem).toHaveText('#general is taken. Try another.');
  // A public room that she isn't in.
  await name.fill('cycling');
  await expect(problem).toHaveText('#cycling is taken. Try another.');

  // Only the server knows of other people's private rooms.
  await door.as('ben', 'POST', '/api/rooms', { name: 'surprise', private: true });
  await name.fill('Surprise');
  // The page finds nothing wrong with this name and shows it in small letters; the refusal comes
  // only after sending.
  await expect(sheet.getByText('People and agents mention it as #surprise')).toBeVisible();
  await sheet.getByRole('textbox', { name: 'Topic' }).fill('For Friday');
  await sheet.getByRole('checkbox', { name: 'Farid Haddad' }).click();
  await create.click();
  await expect(problem).toHaveText('#surprise is taken. Try another.');
  // The list of people lies further down the sheet, so the form has to bring the refusal back into
  // view.
  await expect(problem, 'the refusal stands above what is shown').toBeInViewport();

  await name.fill('Surprise 2');
  // The refusal belonged to the old name, and a new one clears it.
  await expect(problem).toBeHidden();
  await door.next({ method: 'POST', path: '/api/rooms', status: 500, body: { error: 'Out of order.' } });
  await create.click();
  await expect(problem).toHaveText('Out of order.');
  // Changed after the failed try, so the topic checked at the end shows that the latest entries
  // were sent.
  await sheet.getByRole('textbox', { name: 'Topic' }).fill('For Saturday');
  await loseAnswer(page, /\/api\/rooms$/);
  await create.click();
  // One press is enough although its first answer is lost, and the space in the name has become a
  // hyphen.
  await expect(page.getByText('Created #surprise-2')).toBeVisible();
  await expect(page.getByLabel('Message #surprise-2')).toBeVisible();
  // Ben looks through the public rooms, so finding it there shows that the room exists for others
  // too.
  const rooms = await door.as('ben', 'GET', '/api/rooms/browse');
  expect(rooms).toContainEqual(expect.objectContaining({ name: 'surprise-2', topic: 'For Saturday' }));
});

test('agents are added to a private room only', async ({ person, door }) => {
  const page = await person('ana', '/home');
  await page.getByRole('button', { name: 'New', exact: true }).first().click();
  const sheet = page.getByRole('dialog', { name: 'Create a room' });
  await sheet.getByRole('textbox', { name: 'Room name' }).fill('budget');
  await sheet.getByRole('radio', { name: 'Private' }).click();
  const find = sheet.getByPlaceholder('Find people or agents');
  // The search takes a name with the sign for a mention in front of it.
  await find.fill('@ledger');
  await sheet.getByRole('checkbox', { name: 'Ledger' }).click();
  await find.fill('luca');
  await sheet.getByRole('checkbox', { name: 'Luca Rossi' }).click();
  await expect(sheet.getByText('You, Luca and Ledger')).toBeVisible();

  await sheet.getByRole('radio', { name: 'Public' }).click();
  // Going public drops Ledger from the summary, since agents can be added to a private room only.
  await expect(sheet.getByText('You and Luca')).toBeVisible();
  await expect(sheet.getByRole('button', { name: 'Take out Ledger' })).toBeHidden();
  // Ledger isn't picked a second time: the choice is only set aside and counts again once the room
  // is private.
  await sheet.getByRole('radio', { name: 'Private' }).click();
  await sheet.getByRole('button', { name: 'Create private room' }).click();
  await expect(page.getByText('Created #budget. Only the people and agents in it can see it.')).toBeVisible();

  // Asking as Luca proves two things at once: he is in the private room, and Ledger is its only
  // agent.
  const luca = await door.as('luca', 'GET', '/api/conversations');
  const budget = luca.find((conversation: { name?: string }) => conversation.name === 'budget');
  expect(budget.agents).toEqual([expect.objectContaining({ memberId: 'agent_ledger' })]);
});

test('a public room is found by its topic and joined', async ({ person, door }) => {
  const page = await person('ana', '/home');
  await page.getByText('Browse rooms').click();
  const sheet = page.getByRole('dialog', { name: 'Browse rooms' });
  await expect(sheet.getByText('11 public rooms in Harbor Studio')).toBeVisible();
  // The words stand in the topic and not in the name, so the search has to look at both.
  await sheet.getByPlaceholder('Find a room by name or topic').fill('no hills');
  const join = sheet.getByRole('button', { name: 'Join cycling' });

  await door.next({
    path: '/api/rooms/room_cycling/join',
    status: 503,
    body: { error: 'Back in a minute.' },
  });
  await join.click();
  await expect(page.getByText('Back in a minute.')).toBeVisible();
  // After the failure the button is still there to be pressed again.
  await join.click();
  await expect(page.getByText('You joined #cycling')).toBeVisible();
  await expect(page.getByLabel('Message #cycling')).toBeVisible();
});

test('a new topic leaves the name that somebody else gave the room meanwhile', async ({ person, door }) => {
  const page = await person('ana', '/room/room_design');
  await page.getByRole('button', { name: 'Members' }).click();
  await page.getByRole('tab', { name: 'Settings' }).click();
  await page.getByRole('button', { name: 'Edit name and topic' }).click();
  await page.getByRole('textbox', { name: 'Topic' }).fill('Signs and timetables');
  // Cleo changes both fields while Ana has touched only the topic. The open form takes over the
  // new name, and her own topic stays in its field.
  await door.as('cleo', 'PATCH', '/api/rooms/room_design', { name: 'drawings', topic: 'Drawings' });
  await expect(page.getByRole('textbox', { name: 'Room name' })).toHaveValue('drawings');
  const save = page.getByRole('button', { name: 'Save' });
  // A double tap mustn't overwrite what Cleo has changed.
  await save.dblclick();
  await expect(page.getByText(/^Somebody else has changed this/)).toBeVisible();
  // Gives a save from the second tap time to reach the server before looking at what it holds.
  await page.waitForTimeout(1000);
  const kept = await door.as('cleo', 'GET', '/api/conversations');
  expect(kept).toContainEqual(expect.objectContaining({ name: 'drawings', topic: 'Drawings' }));
  // Ana has now been told of the change, so a further press counts as her decision and replaces
  // the topic.
  await save.click();
  await expect(page.getByText('Saved')).toBeVisible();
  const rooms = await door.as('cleo', 'GET', '/api/conversations');
  // Cleo's name and Ana's topic end up side by side.
  expect(rooms).toContainEqual(expect.objectContaining({ name: 'drawings', topic: 'Signs and timetables' }));
});
