import { post } from '../../server/messages/posting';
import { withApp } from './app/browser';
import { grown, SAYINGS } from './app/largeTeam';
import { bestOf, compare, scriptTime } from './app/scriptTime';

/**
 * How long a phone works on the longest message that somebody can write: one full of signs that begin
 * something and never end it, against one of words.
 */
const LENGTH = 40_000;
const ODD = ['[', '_', '*a ', '`a ', '<', '@a ', '> ', '|a'];
const LIMIT = 3;
const ROUNDS = 3;

withApp(async ({ url, space, phone }) => {
  const [room] = grown(space);
  if (!room) throw new Error('There is no room.');
  const page = await phone.newPage();
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await page.goto(`${url}/room/${room.record.id}`);
  await page.getByRole('textbox').waitFor();
  await page.waitForTimeout(3000);

  const [, authorMemberId] = room.record.memberIds;
  let written = 0;
  /** Somebody writes it. No two messages are the same. */
  const reading = (part: string) => async () => {
    written += 1;
    const body = `${written} ${part.repeat(LENGTH / part.length)}`.slice(0, LENGTH);
    return scriptTime(phone, page, async () => post(space, room, { body, authorMemberId }));
  };
  const cost = await bestOf(ROUNDS, {
    words: reading(`${SAYINGS.join(' ')} `),
    ...Object.fromEntries(ODD.map((sign) => [sign, reading(sign)])),
  });
  for (const sign of ODD) {
    compare(
      `A message full of "${sign}"`,
      cost[sign as keyof typeof cost],
      'one full of words',
      cost.words,
      LIMIT,
    );
  }
});
