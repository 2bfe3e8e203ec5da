import { join } from 'node:path';
import type { Page } from '@playwright/test';
import { Door } from '../../e2e/test';
import { changed, post } from '../../server/messages/posting';
import type { Space } from '../../server/state/space';
import { withApp } from './app/browser';
import { takeStep, work } from './app/contents';

/** Which rows are drawn again for nothing: by what happens in other conversations, and by typing. */
const HERE = 'room_general';
const ELSEWHERE = 'room_design';

withApp(async ({ url, space, phone }) => {
  const page = await phone.newPage();
  await page.addInitScript({ path: join(import.meta.dirname, 'app', 'drawnRows.js') });

  await page.goto(`${url}/room/${HERE}`);
  const composer = page.getByRole('textbox');
  await composer.waitFor();
  const news = await rowsDrawnBy(page, () => say(space, HERE, 'Said here.'));
  // The day's first message brings its date along.
  const isNew = (text: string) => text.includes('Said here.') || text === 'Today';
  seen(news.filter(isNew));
  const others = await rowsDrawnBy(page, () => workElsewhere(space));
  const typing = await rowsDrawnBy(page, () => composer.pressSequentially('Good morning'));
  const reload = await rowsDrawnBy(page, async () => {
    await new Door(url).call('sockets', { drop: true });
    await page.waitForTimeout(2500);
  });
  report(
    'A message',
    news.filter((text) => !isNew(text)),
  );
  report('In a conversation, what happens in another one', others);
  report('Typing a message', typing);
  report('Coming back online', reload);

  // A run that has ended: the ticket of a working one is drawn every second, for its clock.
  work(space, say(space, HERE, 'Who else is at work?'), 'failed');
  const run = work(space, say(space, HERE, 'Read the tides.'));
  const isItsOwn = (text: string) => text.includes('Read the tides.');
  const steps = await rowsDrawnBy(page, () => takeStep(space, run, 'Running make'));
  seen(steps.filter(isItsOwn));
  report(
    'A step of an agent',
    steps.filter((text) => !isItsOwn(text)),
  );

  await page.goto(`${url}/home`);
  await page.getByText('project-').first().waitFor();
  const home = await rowsDrawnBy(page, () => workElsewhere(space));
  const isOther = (text: string) => !text.includes('design');
  seen(home.filter((text) => !isOther(text)));
  report('On the home screen, what happens in one conversation', home.filter(isOther));
});

/** Fails if none of these rows was drawn, as they must be: needless ones would then go unnoticed too. */
function seen(rows: string[]): void {
  if (rows.length === 0) throw new Error('Not even the row of a new message was seen to be drawn.');
}

/** Somebody writes, corrects it and types on, and an agent answers. */
function workElsewhere(space: Space): void {
  const message = say(space, ELSEWHERE, '@scout is the ferry in?');
  message.body = '@scout is the ferry in yet?';
  changed(space, message);
  const typing = { roomId: ELSEWHERE, parentId: null, memberId: 'member_ben', typing: true };
  space.push({ type: 'conversation.typing', ...typing });
}

function say(space: Space, roomId: string, body: string) {
  const conversation = space.conversations.get(roomId);
  if (!conversation) throw new Error(`There is no ${roomId}.`);
  return post(space, conversation, { body, authorMemberId: 'member_ben' });
}

async function rowsDrawnBy(page: Page, happen: () => unknown): Promise<string[]> {
  // Long enough for what follows from the last thing that happened.
  const settle = () => page.waitForTimeout(1000);
  await settle();
  await page.evaluate('takeDrawnRows()');
  await happen();
  await settle();
  return page.evaluate<string[]>('takeDrawnRows()');
}

function report(cause: string, rows: string[]): void {
  console.log(`${cause} draws ${rows.length} other rows again (at most 0).`);
  for (const text of rows) console.log(`  ${text.slice(0, 80)}`);
  if (rows.length > 0) process.exitCode = 1;
}
