import { join } from 'node:path';
import type { CDPSession } from '@playwright/test';
import { createConversation } from '../../server/conversations/conversations';
import { withApp } from './app/browser';
import { talk } from './app/largeTeam';

/**
 * Scrolling through a long conversation on a slow phone: how many frames it keeps, against those of a list at
 * rest, and whether the way scrolled stays in memory.
 */
const MESSAGES = 5000;
const SLOWDOWN = 4;
/** Three screens a second. */
const SPEED = 2500;
const FRAMES = 0.8;
/** The middle one counts: a single run may be off by a quarter. */
const RUNS = 7;
const MEMORY = 1.1;

withApp(async ({ url, space, phone }) => {
  const memberIds = ['member_ana', 'member_ben', 'member_cleo', 'member_emi'];
  const room = createConversation(space, { kind: 'room', name: 'long', memberIds });
  talk(space, room, MESSAGES);

  const page = await phone.newPage();
  await page.addInitScript({ path: join(import.meta.dirname, 'app', 'scroller.js') });
  await page.goto(`${url}/room/${room.record.id}`);
  await page.getByRole('textbox').waitFor();
  await page.evaluate('loadAll()');
  const browser = await phone.newCDPSession(page);

  await browser.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
  const framesAt = (speed: number) => page.evaluate<number>(`framesAt(${speed})`);
  const runs: number[] = [];
  for (let run = 0; run < RUNS; run++) {
    const atRest = await framesAt(0);
    runs.push(Math.min(await framesAt(SPEED), await framesAt(-SPEED)) / atRest);
  }
  const kept = runs.sort((a, b) => a - b)[Math.floor(RUNS / 2)] ?? 0;
  await browser.send('Emulation.setCPUThrottlingRate', { rate: 1 });

  const before = await memoryOf(browser);
  await page.evaluate('scrollThrough()');
  const growth = (await memoryOf(browser)) / before;

  console.log(
    `Scrolling on a slow phone keeps ${percent(kept)} of the frames (at least ${percent(FRAMES)}).`,
  );
  console.log(
    `Scrolling past ${MESSAGES} messages takes ${growth.toFixed(2)} times the memory (at most ${MEMORY}).`,
  );
  if (kept < FRAMES || growth > MEMORY) process.exitCode = 1;
});

const percent = (share: number) => `${Math.round(share * 100)} %`;

/** Bytes in use by scripts, without what nobody holds any more. */
async function memoryOf(browser: CDPSession): Promise<number> {
  await browser.send('HeapProfiler.collectGarbage');
  const { usedSize } = await browser.send('Runtime.getHeapUsage');
  return usedSize;
}
