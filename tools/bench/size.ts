import type { Page } from '@playwright/test';
import { post } from '../../server/messages/posting';
import { type App, withApp } from './app/browser';
import { grown, SAYINGS } from './app/largeTeam';
import { bestOf, compare, scriptTime } from './app/scriptTime';
import { planTasks } from './app/tasks';

/**
 * How much longer a phone works in a large workspace than in a small one, for what goes on all day: nobody
 * should feel how many others there are.
 */
const SMALL = { members: 50, conversations: 50, inRoom: 20 };
const TASKS = { large: 2000, small: 100 };
const LIMIT = 2;
/** The limit for coming back to the app: the phone loads everything again, and most of it is the same. */
const RETURN_LIMIT = 1.5;
const ROUNDS = 3;
/** If the same is opened again sooner, the app takes that for a double tap. */
const REST = 500;
/** Time enough for everything to load that the app asks for on the way back. */
const AWAY = 2500;

interface Deed {
  name: string;
  /** The home screen, or a room with as many people as rooms have there. */
  from: 'home' | 'room';
  prepare?(page: Page): Promise<unknown>;
  times: number;
  /** At most so many times as long as in a small workspace. */
  limit?: number;
  /** How long to wait after each, when something follows from it a moment later. */
  pause?: number;
  once(page: Page, time: number, app: App): unknown;
}

const deeds: Deed[] = [
  { name: 'A message elsewhere, on the home screen,', from: 'home', times: 10, once: sayElsewhere },
  { name: 'A message elsewhere, in a conversation,', from: 'room', times: 10, once: sayElsewhere },
  { name: 'A message in the conversation on screen', from: 'room', times: 10, pause: 200, once: sayHere },
  {
    name: 'Returning to the app with nothing new',
    from: 'home',
    times: 3,
    pause: AWAY,
    limit: RETURN_LIMIT,
    once: (page) => leave(page),
  },
  {
    name: 'Returning to the app after a message',
    from: 'home',
    times: 3,
    pause: AWAY,
    limit: RETURN_LIMIT,
    once: (page, time, app) => leave(page, () => sayElsewhere(page, time, app)),
  },
  {
    name: 'Opening a conversation',
    from: 'home',
    times: 5,
    pause: REST,
    async once(page) {
      await page.getByText('project-').first().click();
      await page.getByRole('textbox').waitFor();
      await page.waitForTimeout(300);
      await page.goBack();
    },
  },
  {
    name: 'A key after "@"',
    from: 'room',
    prepare: (page) => page.getByRole('textbox').click(),
    times: 12,
    once: (page, time) => page.keyboard.press('@per'[time % 8] ?? 'Backspace'),
  },
  {
    name: 'A key in the search',
    from: 'home',
    async prepare(page) {
      await page.getByRole('search').first().click();
      await page.getByRole('textbox').click();
    },
    times: 6,
    pause: 600,
    once: (page, time) => page.keyboard.press('per'[time % 6] ?? 'Backspace'),
  },
  {
    name: 'Opening the tasks',
    from: 'home',
    times: 5,
    pause: REST,
    async once(page) {
      await openTasks(page);
      await page.goBack();
    },
  },
  {
    name: 'Filtering the tasks',
    from: 'home',
    prepare: openTasks,
    times: 6,
    pause: 300,
    once: (page) => page.getByRole('button', { name: 'Assigned to me' }).click(),
  },
  {
    name: 'Laying the tasks out anew',
    from: 'home',
    async prepare(page) {
      await openTasks(page);
      await page.getByRole('tab', { name: 'Team' }).click();
    },
    times: 6,
    pause: 500,
    once: (page, time) =>
      page.getByRole('button', { name: ['Board', 'Calendar', 'List'][time % 3], exact: true }).click(),
  },
];

async function openTasks(page: Page): Promise<void> {
  await page.getByText('Work', { exact: true }).first().click();
  await page.getByRole('checkbox').first().waitFor();
  await page.waitForTimeout(300);
}

/** In one conversation after the other, as in a busy team. */
function sayElsewhere(_: Page, time: number, { space }: App): void {
  const others = grown(space).slice(1);
  const conversation = others[(time * 7) % others.length];
  if (!conversation) throw new Error('Nobody talks elsewhere.');
  // What others say in direct messages brings a notice, which costs more than all the rest.
  const { kind, memberIds } = conversation.record;
  const authorMemberId = kind === 'dm' ? 'member_ana' : memberIds[1];
  post(space, conversation, { body: 'The build is green again.', authorMemberId });
}

/** Members write by turns into the conversation on screen. */
function sayHere(_: Page, time: number, { space }: App): void {
  const [conversation] = grown(space);
  if (!conversation) throw new Error('Nobody talks here.');
  const authorMemberId = conversation.record.memberIds[1 + (Math.floor(time / 2) % 10)];
  post(space, conversation, { body: `${SAYINGS[time % SAYINGS.length]}`, authorMemberId });
}

/** To another app and back. */
async function leave(page: Page, meanwhile?: () => unknown): Promise<void> {
  const show = (state: string) =>
    page.evaluate((now) => {
      Object.defineProperty(document, 'visibilityState', { value: now, configurable: true });
      document.dispatchEvent(new Event('visibilitychange'));
    }, state);
  await show('hidden');
  await page.waitForTimeout(300);
  await meanwhile?.();
  await show('visible');
}

withApp((large) =>
  withApp(async (small) => {
    planTasks(large.space, TASKS.large);
    planTasks(small.space, TASKS.small);
    for (const deed of deeds) {
      const [inLarge, inSmall] = [await begin(large, deed), await begin(small, deed)];
      const cost = await bestOf(ROUNDS, { large: inLarge.measure, small: inSmall.measure });
      compare(deed.name, cost.large, 'in a small workspace', cost.small, deed.limit ?? LIMIT);
      await Promise.all([inLarge.page.close(), inSmall.page.close()]);
    }
  }, SMALL),
);

async function begin(app: App, { from, prepare, times, pause = 50, once }: Deed) {
  const { phone, url, space } = app;
  const page = await phone.newPage();
  // Endless animations would count too.
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await page.goto(`${url}/${from === 'home' ? 'home' : `room/${grown(space)[0]?.record.id}`}`);
  await page.getByText('project-').first().waitFor();
  // The app goes on loading after its screen shows.
  await page.waitForTimeout(3000);
  await prepare?.(page);

  async function repeat() {
    for (let time = 0; time < times; time++) {
      await once(page, time, app);
      await page.waitForTimeout(pause);
    }
  }
  return { page, measure: async () => (await scriptTime(phone, page, repeat)) / times };
}
