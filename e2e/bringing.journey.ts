/*
 * Browser tests of what happens when a message mentions a person or an agent who is not yet in the
 * conversation: the app asks first, and the typed text stays in the box until the bringing in has
 * worked. `person` opens a page for a named user, and `door` talks to the server directly, to
 * write messages or to make a request fail. Failures are set up before the click that sends the
 * request. Several tests also look at a second person's page, to see what really reached the
 * others.
 */
import { loseAnswer, press } from './steps';
import { expect, test } from './test';

test('a message to somebody outside a private room waits until they are let in', async ({ person, door }) => {
  const page = await person('ana', '/room/room_leads');
  const box = page.getByLabel('Message #leads');
  // The text mentions Cleo and Jonas, but the question expected here names Cleo alone.
  const question = page.getByText("Cleo isn't in #leads. Add them?");
  const text = '@cleo and @jonas, which colour has the budget?';
  await box.fill(text);

  // A pattern matches anywhere in a button's name, so without the `^` this would find "Add and
  // send" as well while the question is open.
  const send = page.getByRole('button', { name: /^Send/ });
  await send.click();
  await expect(question).toBeVisible();
  // Escape answers the question with no: it has to close, and the whole text with both mentions
  // has to stay in the box.
  await page.keyboard.press('Escape');
  await expect(question).toBeHidden();
  await expect(box).toHaveValue(text);

  // The refusal has to be in place before the click that asks for it. It holds for one request,
  // which is why the second attempt below succeeds without anything being reset.
  await door.next({ path: '/api/rooms/room_leads/members', status: 403, body: { error: 'Not today.' } });
  await send.click();
  await page.getByRole('button', { name: 'Add and send' }).click();
  await expect(page.getByText('Not today.')).toBeVisible();
  await expect(box).toHaveValue(text);

  // After a refusal the attempt starts over: the message is sent again and the same question is
  // answered again.
  await send.click();
  await page.getByRole('button', { name: 'Add and send' }).click();
  await expect(box).toHaveValue('');
  // Cleo opens the private room only now. Finding the text there proves both that she was let in
  // and that the message was sent after that.
  const cleo = await person('cleo', '/room/room_leads');
  await expect(cleo.getByText('which colour has the budget?')).toBeVisible();
});

test('an agent mentioned in a direct message is brought in with the text as its task, and sees what was chosen last', async ({
  person,
}) => {
  // Ben's page is open from the start, since the last two checks ask what he was told while Ana
  // tried twice.
  const ben = await person('ben', '/room/dm_ana-ben');
  const page = await person('ana', '/room/dm_ana-ben');
  const box = page.getByLabel('Message Ben');
  await box.fill('@Scout compare the hosts, please');
  await page.getByRole('button', { name: /^(Send|Start)/ }).click();

  const sheet = page.getByRole('dialog');
  await expect(sheet.getByRole('radio', { name: /@scout/ })).toBeChecked();
  await expect(sheet.getByLabel('What should it do', { exact: true })).toHaveValue(
    'compare the hosts, please',
  );
  const bring = sheet.getByRole('button', { name: 'Bring in Scout' });
  await sheet.getByRole('radio', { name: /^The whole conversation/ }).click();
  // The server brings Scout in, but nothing tells the phone of it.
  await loseAnswer(page, /\/api\/dms\/dm_ana-ben\/agents$/);
  // With the list cut off as well, the page can't find out by loading it that Scout is already
  // there, so it has to report a failure.
  await page.route(/\/api\/conversations$/, (route) => route.abort());
  await bring.click();
  await expect(page.getByText(/^Can't reach/)).toBeVisible();
  // The list must load again before the second attempt, or that attempt would be cut off in the
  // same way.
  await page.unroute(/\/api\/conversations$/);

  // The second attempt picks a different choice than the first, so that the lines Ben sees below
  // can be told apart.
  await sheet.getByRole('radio', { name: /^Only what you write below/ }).click();
  await expect(
    sheet.getByText("Scout can see messages from now on and can't see your other conversations."),
  ).toBeVisible();
  await bring.click();
  await expect(page.getByText('Scout joined and is on it')).toBeVisible();
  await expect(box, 'it is asked once').toHaveValue('');

  // Ben gets one line for each choice. The first shows that the lost attempt did reach the server,
  // the second that the later choice took its place. `toBeVisible` fails on two matches, so
  // neither line may be doubled.
  await expect(ben.getByText('Sees the whole conversation')).toBeVisible();
  await expect(ben.getByText('Sees messages from now on')).toBeVisible();
});

test('how much of a room an agent may read is asked anew each time, and its task stays as it was typed', async ({
  person,
}) => {
  const ana = await person('ana', '/room/room_leads');
  // Locators look for their element at each use, so these serve both openings of the sheet
  // although it isn't open yet.
  const sheet = ana.getByRole('dialog');
  const task = sheet.getByLabel('What should it do', { exact: true });
  const recent = sheet.getByRole('radio', { name: /^The last 20 messages/ });
  await ana.getByLabel('Message #leads').fill('@Scout compare the hosts');
  await press(ana, /^(Send|Start)/);
  // The task now differs from the message in the box, so the later check can tell a kept edit from
  // a task that was filled in anew.
  await task.fill('Compare the hosts by price');
  await sheet.getByRole('radio', { name: /^The whole conversation/ }).click();
  await expect(recent).not.toBeChecked();
  await ana.keyboard.press('Escape');
  // Wait until the sheet is gone, otherwise the checks after the next press could still read the
  // old one.
  await expect(sheet).toHaveCount(0);

  await press(ana, /^(Send|Start)/);
  // Closing the sheet treats the two fields differently: the edited task comes back, while the
  // choice falls back from the whole conversation to the last 20 messages.
  await expect(task).toHaveValue('Compare the hosts by price');
  await expect(recent).toBeChecked();
});

test('an agent that is asked in a thread is brought in first, and then asked there', async ({
  person,
  door,
}) => {
  // The first message that the server lists becomes the root of the thread which both people open.
  const [root] = await door.as('ana', 'GET', '/api/rooms/dm_ana-ben/messages');
  const ben = await person('ben', `/thread/${root.id}?room=dm_ana-ben`);
  const page = await person('ana', `/thread/${root.id}?room=dm_ana-ben`);
  const box = page.getByLabel('Reply in thread');
  const text = '@Scout what is this about?';
  const send = page.getByRole('button', { name: /^(Send|Start)/ });
  await box.fill(text);
  await send.click();
  // In a thread the sheet has a choice of its own, which covers just the message being written.
  await expect(page.getByRole('radio', { name: /^Only your message/ })).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(box).toHaveValue(text);

  await send.click();
  await page.getByRole('button', { name: 'Bring in Scout' }).click();
  await expect(box).toHaveValue('');
  // Ben looks at the thread and not at the room, so this shows that the question was asked in the
  // thread.
  await expect(ben.getByText('what is this about?')).toBeVisible();
});

test('how long a conversation is that an agent may read is only said once all of it has come', async ({
  person,
  door,
}) => {
  const { id: room } = await door.as('ana', 'POST', '/api/rooms', { name: 'boats', private: true });
  // Each message is awaited before the next is written, which keeps them in order.
  for (let boat = 1; boat <= 59; boat += 1) await door.write('ana', room, `Boat ${boat}`);
  const page = await person('ana', `/room/${room}`);
  const whole = page.getByRole('radio', { name: /^The whole conversation/ });
  // Fills the box anew on each call, so it works both on the first page and after the reload.
  const open = async () => {
    await page.getByLabel('Message #boats').fill('@Scout count them');
    await press(page, /^(Send|Start)/);
    await whole.click();
  };
  await open();
  await expect(page.getByText(/^Scout can see all 59 messages and can't/)).toBeVisible();

  // These 11 messages arrive while the page is open: 59 + 11 = 70. The sentence has to count along
  // without the sheet being opened again.
  for (let boat = 60; boat <= 70; boat += 1) await door.write('ana', room, `Boat ${boat}`);
  await expect(page.getByText(/^Scout can see all 70 messages and can't/)).toBeVisible();
  await page.reload();
  await open();
  // The room still holds the same 70 messages, but the reloaded page hasn't got all of them, so
  // the sentence must do without a number.
  await expect(page.getByText(/^Scout can see everything said here and can't/)).toBeVisible();
  // The lookahead rejects a name that goes on with " (", so a count in brackets after "The whole
  // conversation" would fail here.
  await expect(whole).toHaveAccessibleName(/^The whole conversation\b(?! \()/);
});
