/*
 * Gives the space a past of agent use, and its budgets. The figures of runs that exist come first;
 * then longAgo makes up earlier ones from HABITS by counting, without chance, so the same clock
 * gives the same past. Members, messages and runs have to be seeded before.
 */
import { queueRun, workOf } from '../agents/runs';
import type { Space } from '../state/space';
import { budgetsIn } from '../usage/budgets';
import { figuresFor, spentBy, spentIn } from '../usage/spent';
import { momentOf } from './talkScript';

interface Habit {
  agent: string;
  name: string;
  /** The model of the time. */
  model: string;
  /** On which days of the week it was asked, Monday first, and how often. */
  week: [number, number, number, number, number];
  /**
   * Handles parted by spaces, taken in turn. One written twice gets twice the turns.
   */
  people: string;
  /** Rooms, or "chat" for the people's private chats, which are gone by now. */
  places: string;
  /**
   * The average length of a run. longAgo stretches it by 0.4 to 1.6: a 190 becomes 209 at count 1
   * and 304 at count 11.
   */
  seconds: number;
}

/** How the team worked with its agents before the last week. Of those runs only their figures are left. */
const HABITS: Habit[] = [
  {
    agent: 'scout',
    name: 'Scout',
    model: 'haiku',
    week: [2, 1, 1, 1, 2],
    people: 'greta ana mira cleo greta farid',
    places: 'support support marketing general',
    seconds: 75,
  },
  {
    agent: 'mason',
    name: 'Mason',
    model: 'sonnet',
    week: [1, 1, 2, 1, 0],
    people: 'ben emi hugo ben jonas',
    places: 'engineering release engineering',
    seconds: 190,
  },
  {
    agent: 'proof',
    name: 'Proof',
    model: 'sonnet',
    week: [0, 1, 0, 1, 1],
    people: 'ben kemi emi',
    places: 'engineering release',
    seconds: 150,
  },
  {
    agent: 'ledger',
    name: 'Ledger',
    model: 'opus',
    week: [1, 0, 0, 0, 0],
    people: 'luca ana',
    places: 'leads',
    seconds: 110,
  },
  {
    agent: 'harold',
    name: 'Harold',
    model: 'gpt-5.5-codex',
    week: [0, 0, 1, 0, 0],
    people: 'hugo ines',
    places: 'marketing',
    seconds: 60,
  },
];

/**
 * Weeks of five workdays: longAgo goes from day 70 down to day 6 and leaves the last five days
 * alone.
 */
const WEEKS = 14;

export function seedUsage(space: Space): void {
  const spent = spentIn(space);
  // Has to come before seedBudgets, which queues one more run. Runs without figures are passed
  // over.
  for (const run of workOf(space).runs.values()) {
    const figures = spentBy(space, run);
    if (figures) spent.push(figures);
  }
  for (const habit of HABITS) longAgo(space, habit);
  seedBudgets(space);
}

function longAgo(space: Space, { agent, name, model, week, people, places, seconds }: Habit): void {
  const now = space.world.clock.now();
  // Goes round the list. Counting starts at 1, so scout's first run falls to the second name, ana,
  // and its sixth to greta.
  const turn = (list: string, at: number) => list.split(' ').at(at % list.split(' ').length) ?? '';
  let count = 0;
  for (let day = WEEKS * 5; day > 5; day--) {
    // getDay gives 1 for Monday, which is week[0]. Saturday and Sunday would miss the array and
    // count as 0.
    const weekday = new Date(momentOf(now, day, '12:00')).getDay();
    for (let left = week[weekday - 1] ?? 0; left > 0; left--) {
      count += 1;
      const person = turn(people, count);
      // Hours stay within 9 to 17 and minutes within 10 to 59, so minutes need no padding. Count 1
      // gives 14:27, count 2 gives 10:44.
      const startedAt = momentOf(now, day, `${9 + ((count * 5) % 9)}:${10 + ((count * 17) % 50)}`);
      spentIn(space).push({
        runId: `run_${agent}-before-${count}`,
        agentId: `agent_${agent}`,
        agentName: name,
        requestedBy: `member_${person}`,
        personName: space.byHandle(person)?.displayName ?? '',
        roomId: `room_${turn(places, count)}`,
        startedAt,
        status: count % 19 === 0 ? 'failed' : 'succeeded',
        toolCalls: 2 + (count % 7),
        ...figuresFor(model, Math.round(seconds * (0.4 + ((count * 7) % 13) / 10))),
      });
    }
  }
}

function seedBudgets(space: Space): void {
  const usual = { memberId: null, timeZone: 'Europe/Lisbon' };
  const budgets = [
    {
      id: 'budget_workspace',
      agentId: null,
      appliesTo: 'all',
      metric: 'usd',
      limit: 40,
      period: 'month',
      onExceed: 'warn',
    },
    {
      id: 'budget_tally',
      agentId: 'agent_tally',
      appliesTo: 'each',
      metric: 'runs',
      limit: 3,
      period: 'week',
      onExceed: 'pause',
    },
    {
      id: 'budget_mason',
      agentId: 'agent_mason',
      appliesTo: 'all',
      metric: 'minutes',
      limit: 120,
      period: 'week',
      onExceed: 'pause',
    },
  ] as const;
  for (const budget of budgets) budgetsIn(space).set(budget.id, { ...usual, ...budget });

  // Farid has asked too often how Ben's work is going.
  const asked = space.messages.get('msg_export-started');
  const tally = space.byHandle('tally');
  // Without the message, its author or tally, the budgets stand and no run is queued.
  if (!asked?.authorMemberId || !tally) return;
  const { id, roomId, authorMemberId: requestedBy } = asked;
  queueRun(space, { agent: tally, requestedBy, roomId, triggerMessageId: id, threadRootId: id });
}
