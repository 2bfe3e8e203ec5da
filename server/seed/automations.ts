/*
 * Seeds automations together with the history of their runs, from one that works to others that
 * are paused, failing or have never run. Everything goes through add, which fills in the defaults,
 * stores the automation, passes it to keepTime and then writes one stored run for each past entry.
 * Counters, pauses and labels are not derived from the history, so whoever changes the past runs
 * must adjust them by hand.
 */
import type { AutomationRun } from '#/core/records/integrations';
import {
  automationsOf,
  type StoredAutomation,
  type StoredRun,
} from '../integrations/automations/automations';
import { keepTime } from '../integrations/automations/running';
import { dayIn, instantAt } from '../meetings/series';
import type { Space } from '../state/space';
import { insert, insertEvent, momentOf } from './talkScript';

/**
 * Monday to Friday, with Sunday being 0. This is the default for schedules that name no days.
 */
const WEEKDAYS = [1, 2, 3, 4, 5];

/**
 * What a caller of add must or may give. The schedule can't be given, because add builds it from
 * first and days.
 */
type Fields = Pick<StoredAutomation, 'agentId' | 'answer'> &
  Partial<Omit<StoredAutomation, 'record' | 'schedule'>> & {
    /** When it ran first, and the days on which it has run since, Sunday being 0. */
    first?: string;
    /**
     * Has an effect only together with first; without a first time there is no schedule.
     */
    days?: number[];
    /**
     * Name, room, creator and instructions have no sensible default and are required; add supplies
     * the rest.
     */
    record: Pick<StoredAutomation['record'], 'name' | 'roomId' | 'createdBy' | 'instructions'> &
      Partial<StoredAutomation['record']>;
  };

/**
 * A run with only the fields that differ from an ordinary completed one. Its at becomes createdAt.
 */
type Past = Partial<AutomationRun> & { at: string };
type At = (workdaysAgo: number, time: string) => string;

/** Schedules and what ran by them go by the clocks of one zone. */
const ZONE = 'Europe/Lisbon';

/** What the team's agents do by themselves: one that works, and one in each kind of trouble. */
export function seedAutomations(space: Space): void {
  // Gives the instant at which clocks in ZONE show the time on that workday. Asking for noon keeps
  // clear of midnight, where the zone of the server and ZONE could disagree about the day. The Z
  // only lets the wall time be parsed as a number, which instantAt then shifts: 07:30 on a summer
  // day in Lisbon is 06:30 in UTC.
  const at: At = (workdaysAgo, time) => {
    const day = dayIn(ZONE, momentOf(space.world.clock.now(), workdaysAgo, '12:00'));
    return new Date(instantAt(ZONE, Date.parse(`${day}T${time}:00Z`))).toISOString();
  };

  // Twenty-six runs, oldest first, from 27 down to 2 workdays ago. The wind goes round from 2 to
  // 6, and the water is choppy on every third run, starting with the first.
  const morning = Array.from(
    { length: 26 },
    (_, i): Past => ({
      at: at(27 - i, '07:30'),
      output: `Wind ${2 + (i % 5)}, water ${i % 3 ? 'calm' : 'choppy'}. All boats leave on time.`,
      costUsd: 0.02,
    }),
  );
  add(space, 'water', morning, {
    agentId: 'agent_scout',
    first: at(60, '07:30'),
    answer: 'Wind 3 from the west, water calm. All boats leave on time.',
    record: {
      name: 'Morning water report',
      roomId: 'room_log',
      createdBy: 'member_jonas',
      instructions: 'Read the harbours’ weather. Say in one line whether a boat might be late, and which.',
      scheduleLabel: 'Weekdays at 7:30 AM',
      revision: 3,
      keepSession: true,
    },
  });

  // Spread into three runs below, so that they fail for the same reason. They make up the
  // consecutiveFailures of 3, which equals the default failureLimit, and the pause is dated one
  // minute after the last of them.
  const closed = { status: 'failed', error: 'Yesterday’s books aren’t closed yet.', costUsd: 0.01 } as const;
  add(
    space,
    'sales',
    [
      { at: at(6, '08:00'), output: 'Yesterday: **€4,210** from 1,140 tickets. Norvik sold most.' },
      { at: at(5, '08:00'), ...closed },
      { at: at(4, '08:00'), ...closed },
      { at: at(3, '08:00'), ...closed },
    ],
    {
      agentId: 'agent_ledger',
      first: at(60, '08:00'),
      pause: { reason: 'failures', by: null, at: at(3, '08:01') },
      answer: 'Yesterday: **€4,480** from 1,212 tickets. Saltholm sold most.',
      record: {
        name: 'Sales of yesterday',
        roomId: 'room_leads',
        createdBy: 'member_ana',
        instructions: 'Sum up yesterday’s ticket sales: euros, tickets, and the line that sold most.',
        scheduleLabel: 'Weekdays at 8:00 AM',
        consecutiveFailures: 3,
        destination: 'history',
      },
    },
  );

  // Runs on Fridays only, which is day 5. The scheduleLabel is plain text and has to be kept in
  // step with the days and the time by hand. The pause comes from a person here and not from
  // failures.
  add(space, 'letters', [{ at: at(7, '16:00'), output: 'Dogs, refunds, and one poem.' }], {
    agentId: 'agent_scout',
    first: at(60, '16:00'),
    days: [5],
    pause: { reason: 'manual', by: 'member_greta', at: at(5, '09:10') },
    answer: 'Dogs lead again: nine letters. Two passengers thanked the captain of the 7:10 boat.',
    record: {
      name: 'Letters before the weekend',
      roomId: 'room_support',
      createdBy: 'member_greta',
      instructions: 'What did passengers write about this week? Three lines, the kindest letter last.',
      scheduleLabel: 'Fridays at 4:00 PM',
    },
  });

  seedKiosks(space, at);

  // One run a minute, from twelve minutes ago to one minute ago. These twelve are two more than
  // the budget of 10 allows, and that budget's action is to warn.
  const reviews = Array.from(
    { length: 12 },
    (_, i): Past => ({
      at: new Date(space.world.clock.now() - (12 - i) * 60_000).toISOString(),
      trigger: 'webhook',
      output: 'Nothing to add.',
      durationMs: 95_000,
    }),
  );
  // No first time is given, so the schedule is null, and a hookKey is set to fit runs that were
  // triggered by a webhook.
  add(space, 'merged', reviews, {
    agentId: 'agent_proof',
    hookKey: 'demo-merged',
    answer: 'Nothing to add.',
    record: {
      name: 'Second look at what was merged',
      roomId: 'room_engineering',
      createdBy: 'member_kemi',
      instructions: 'Read what was merged. Speak up only about bugs that passengers would notice.',
      destination: 'history',
      budget: { period: 'month', runs: 10, action: 'warn' },
    },
  });

  // The same text serves as the error of both failed runs and as the automation's trouble. Two
  // failures in a row are one short of the default limit of 3, so there is no pause.
  const gone = { status: 'failed', error: 'The canteen’s page is gone.' } as const;
  add(
    space,
    'soup',
    [
      { at: at(3, '11:30'), output: 'Leek and potato.' },
      { at: at(2, '11:30'), ...gone },
      { at: at(1, '11:30'), ...gone },
    ],
    {
      agentId: 'agent_scout',
      first: at(60, '11:30'),
      answer: '',
      trouble: gone.error,
      record: {
        name: 'Soup of the day',
        roomId: 'room_random',
        createdBy: 'member_hugo',
        instructions: 'Look up the soup. If it is leek, say so twice.',
        scheduleLabel: 'Weekdays at 11:30 AM',
        consecutiveFailures: 2,
      },
    },
  );

  // Has no schedule, no hook, no app and no past runs, so it shows an automation that nothing has
  // set off yet.
  add(space, 'posters', [], {
    agentId: 'agent_brush',
    answer: '',
    record: {
      name: 'Where a poster is missing',
      roomId: 'room_marketing',
      createdBy: 'member_ines',
      instructions: 'Compare the list of quays with the photos that people sent.',
    },
  });
  // Bound to an app by the id that the app seed gives it. It has no schedule, and its one run came
  // from an event.
  add(space, 'topics', [{ at: at(8, '17:00'), output: 'Wrong day, dogs, refunds.', trigger: 'event' }], {
    agentId: 'agent_scout',
    appId: 'app_letters',
    answer: 'Wrong day, dogs, refunds.',
    record: {
      name: 'Topics for the next drawing',
      roomId: 'room_design',
      createdBy: 'member_cleo',
      instructions: 'When a topic in Letters of the week passes ten letters, say which screen it is about.',
    },
  });
  add(space, 'countdown', [{ at: at(42, '09:00'), output: 'Two days until Saltholm.' }], {
    agentId: 'agent_scout',
    first: at(60, '09:00'),
    answer: 'It was lovely.',
    record: {
      name: 'Days until Saltholm',
      roomId: 'room_offsite',
      createdBy: 'member_ana',
      instructions: 'Count the days until we leave. One line, no exclamation marks.',
      scheduleLabel: 'Weekdays at 9:00 AM',
    },
  });
}

/** Its runs are threads in the room. The last one found nobody at home. */
function seedKiosks(space: Space, at: At): void {
  const roomId = 'room_incidents';
  const output = 'All six kiosks answer. The one at **Gull Rock** took four seconds, which is new.';
  const system = { event: 'automation_run', agentId: 'agent_pilot' } as const;
  // The event opens the thread and the reply hangs below it. Both must exist before add is called,
  // because the first past run refers to their ids.
  const head = insertEvent(space, roomId, at(6, '12:00'), 'Kiosks at noon ran', system);
  const reply = insert(space, roomId, {
    id: 'msg_kiosks-fine',
    createdAt: at(6, '12:02'),
    body: output,
    authorMemberId: 'agent_pilot',
    parentId: head.id,
  });
  // Runs are listed by time, so the webhook run of 09:20 stands before the failed noon run of the
  // same day. That failure is the last entry and follows a completed run, which is why
  // consecutiveFailures is 1.
  add(
    space,
    'kiosks',
    [
      { at: at(6, '12:00'), output, replyMessageId: reply.id, threadRootId: head.id, durationMs: 118_000 },
      { at: at(5, '12:00'), status: 'skipped', skipReason: 'the server was off at that time.' },
      {
        at: at(4, '09:20'),
        trigger: 'webhook',
        payload: { kiosk: 'Gull Rock', seconds: 4.2, door: 'open' },
        output: 'Somebody held the door of the kiosk open with a boot. It is closed now.',
      },
      { at: at(4, '12:00'), status: 'failed', error: 'Jonas’s ThinkPad was offline for an hour.' },
    ],
    {
      agentId: 'agent_pilot',
      first: at(60, '12:00'),
      hookKey: 'demo-kiosks',
      answer: output,
      record: {
        name: 'Kiosks at noon',
        roomId,
        createdBy: 'member_jonas',
        instructions: 'Ask every kiosk for the time. Name those that are slow, and call nobody.',
        scheduleLabel: 'Weekdays at 12:00 PM',
        destination: 'thread',
        consecutiveFailures: 1,
        budget: { period: 'week', runs: 20, minutes: 60, action: 'pause' },
      },
    },
  );
}

/**
 * Stores one automation and its history under ids built from the short id: water gives
 * automation_water and automation_run_water-1 onwards.
 */
function add(
  space: Space,
  id: string,
  past: Past[],
  { first, days = WEEKDAYS, record, ...fields }: Fields,
): void {
  // Defaults come first and the given fields after them, once for the automation and once for its
  // record. The record is merged on its own, since spreading it with the other fields would lose
  // its defaults.
  const automation: StoredAutomation = {
    schedule: first ? { firstStartsAt: first, repeat: { kind: 'weekly', days } } : null,
    hookKey: null,
    appId: null,
    pause: null,
    held: [],
    steps: ['Reading what is new'],
    ...fields,
    record: {
      id: `automation_${id}`,
      revision: 1,
      timeZone: ZONE,
      destination: 'main',
      keepSession: false,
      failureLimit: 3,
      consecutiveFailures: 0,
      ...record,
    },
  };
  const { automations, runs: all } = automationsOf(space);
  automations.set(automation.record.id, automation);
  // Called once the automation is complete and stored.
  keepTime(space, automation);
  for (const [i, { at, ...run }] of past.entries()) {
    const status = run.status ?? 'completed';
    // A skipped run did no work, so its duration and cost are null; others get 42 seconds and 0.03
    // unless the entry says otherwise. The entry is spread last, which is how the water report
    // gets its cost of 0.02. Each run takes the automation's present revision, so all water runs
    // carry 3.
    all.push({
      id: `automation_run_${id}-${i + 1}`,
      automationId: automation.record.id,
      status,
      trigger: 'schedule',
      createdAt: at,
      durationMs: status === 'skipped' ? null : 42_000,
      costUsd: status === 'skipped' ? null : 0.03,
      revision: automation.record.revision,
      roomId: automation.record.roomId,
      ...run,
    } satisfies StoredRun);
  }
}
