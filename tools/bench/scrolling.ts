import { join } from 'node:path';
import type { BrowserContext, CDPSession, Page } from '@playwright/test';
import { createConversation } from '../../server/conversations/conversations';
import type { Conversation } from '../../server/state/space';
import { withApp } from './app/browser';
import { showContents } from './app/contents';
import { talk } from './app/largeTeam';
import { planTasks } from './app/tasks';

/**
 * Scrolling through a long conversation on a slow phone: how many frames it keeps, against those of a list at
 * rest, and whether the way scrolled stays in memory. One full of cards, polls and agents' work keeps as many, and
 * so does a long list of tasks.
 */
const MESSAGES = 5000;
const CONTENTS = 500;
const TASKS = 2000;
const SLOWDOWN = 4;
/** Three screens a second. */
const SPEED = 2500;
const FRAMES = 0.8;
/** The middle one counts: a single run may be off by a quarter. */
const RUNS = 7;
const MEMORY = 1.1;

withApp(async ({ url, space, phone }) => {
  const room = (name: string) => {
    const memberIds = ['member_ana', 'member_ben', 'member_cleo', 'member_emi'];
    return createConversation(space, { kind: 'room', name, memberIds });
  };
  const visit = async (path: string) => {
    const page = await phone.newPage();
    await page.addInitScript({ path: join(import.meta.dirname, 'app', 'scroller.js') });
    await page.goto(url + path);
    return page;
  };
  const open = async ({ record }: Conversation) => {
    const page = await visit(`/room/${record.id}`);
    await page.getByRole('textbox').first().waitFor();
    await page.evaluate('loadAll()');
    return page;
  };

  const long = room('long');
  talk(space, long, MESSAGES);
  const page = await open(long);
  reportFrames('messages', await framesKept(phone, page));

  const browser = await phone.newCDPSession(page);
  const before = await memoryOf(browser);
  await page.evaluate('scrollThrough()');
  const growth = (await memoryOf(browser)) / before;
  console.log(
    `Scrolling past ${MESSAGES} messages takes ${growth.toFixed(2)} times the memory (at most ${MEMORY}).`,
  );
  if (growth > MEMORY) process.exitCode = 1;
  await page.close();

  const full = room('full');
  showContents(space, full, CONTENTS);
  const contents = await open(full);
  reportFrames("cards, polls and agents' work", await framesKept(phone, contents));
  await contents.close();

  planTasks(space, TASKS);
  const tasks = await visit('/work?scope=you');
  await tasks.getByRole('checkbox').first().waitFor();
  reportFrames('tasks', await framesKept(phone, tasks));
});

/** The share of frames that are still drawn while the list moves, against those at rest. */
async function framesKept(phone: BrowserContext, page: Page): Promise<number> {
  const browser = await phone.newCDPSession(page);
  await browser.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
  const framesAt = (speed: number) => page.evaluate<number>(`framesAt(${speed})`);
  const runs: number[] = [];
  for (let run = 0; run < RUNS; run++) {
    const atRest = await framesAt(0);
    runs.push(Math.min(await framesAt(SPEED), await framesAt(-SPEED)) / atRest);
  }
  await browser.detach();
  return runs.sort((a, b) => a - b)[Math.floor(RUNS / 2)] ?? 0;
}

function reportFrames(what: string, kept: number): void {
  console.log(
    `Scrolling through ${what} on a slow phone keeps ${percent(kept)} of the frames (at least ${percent(FRAMES)}).`,
  );
  if (kept < FRAMES) process.exitCode = 1;
}

const percent = (share: number) => `${Math.round(share * 100)} %`;

/** The bytes that scripts use once garbage has been collected. */
async function memoryOf(browser: CDPSession): Promise<number> {
  await browser.send('HeapProfiler.collectGarbage');
  const { usedSize } = await browser.send('Runtime.getHeapUsage');
  return usedSize;
}
