/*
 * Turns the stored list of spent runs into usage reports for one caller. The request's fields
 * first become an `Asked`, and that is where rights and dates are checked; what follows takes it
 * as it is and checks neither again. Runs are then sorted into day buckets, grouped under headings
 * and added up. Nothing is kept between calls, so a report shows the runs and the member names of
 * the moment.
 */
import type { CostlyRun, UsageLine, UsageReport, UsageTotals } from '#/core/records/usage';
import type { Member } from '#/core/records/workspace';
import { joinNames } from '#/core/text/format';
import { ownersOnly } from '../account/access';
import { manages } from '../agents/runs';
import { isAt, isIn } from '../conversations/conversations';
import type { Fields } from '../http/fields';
import { badRequest, forbidden } from '../http/refusal';
import type { Space } from '../state/space';
import { addDays, daysBetween, daysIn } from './days';
import { type SpentRun, spentIn } from './spent';

const DAY = /^\d{4}-\d\d-\d\d$/;
const TOP = 8;

export interface Asked {
  scope: 'workspace' | 'mine' | 'agent';
  /**
   * Null unless the scope is "agent"; `runsOn` reads null as every agent.
   */
  agentId: string | null;
  /**
   * In order, without gaps, and at least one.
   */
  days: string[];
  dayOf: (moment: string) => string;
}

/** Which runs a call is about, as far as the caller may know of them. */
export function askedIn(space: Space, me: Member, fields: Fields): Asked {
  const scope = fields.oneOf('scope', ['workspace', 'mine', 'agent']);
  const agentId = scope === 'agent' ? fields.text('agentId') : null;
  // "mine" needs no check here, because `runsOn` then takes only runs that the caller asked for.
  if (scope === 'workspace') ownersOnly({ me });
  if (agentId && !manages(space, agentId, me)) throw forbidden('Only people who manage it see its usage.');
  const from = fields.text('from');
  const to = fields.text('to');
  // The pattern checks the shape, and `Date.parse` turns down what has the shape but is no date,
  // such as month 13. Days of this fixed width sort as text, so `from > to` compares them rightly.
  if (![from, to].every((day) => DAY.test(day) && Date.parse(day)) || from > to) {
    throw badRequest('Which days?');
  }
  if (addDays(from, 400) < to) throw badRequest('A report covers at most 400 days.');
  const dayOf = daysIn(fields.optionalText('tz') || 'UTC');
  return { scope, agentId, days: daysBetween(from, to), dayOf };
}

/** The runs of some days, by day. */
function runsOn(space: Space, me: Member, { scope, agentId, dayOf }: Asked, days: string[]) {
  // Each day gets its list beforehand, so a day without runs still shows up, and in order.
  const runs = new Map(days.map((day): [string, SpentRun[]] => [day, []]));
  for (const run of spentIn(space)) {
    const isMeant = scope === 'mine' ? run.requestedBy === me.id : !agentId || run.agentId === agentId;
    // A run on a day that wasn't asked for has no list, and `?.` drops it.
    if (isMeant) runs.get(dayOf(run.startedAt))?.push(run);
  }
  return runs;
}

export function runsAsked(space: Space, me: Member, asked: Asked): SpentRun[] {
  return [...runsOn(space, me, asked, asked.days).values()].flat();
}

export function reportFor(space: Space, me: Member, asked: Asked): Omit<UsageReport, 'budgets' | 'notices'> {
  const { days } = asked;
  const byDay = runsOn(space, me, asked, days);
  const runs = [...byDay.values()].flat();
  const [first = ''] = days;
  // As many days again, right before the first: for 8 to 10 May that is 5 to 7 May.
  const before = daysBetween(addDays(first, -days.length), addDays(first, -1));
  // A member's present name wins over the one stored with the run. The stored one serves once the
  // member is gone, and the line is then marked as removed.
  const nameOf = (id: string | null, former: string) => ({
    id,
    label: space.members.get(id ?? '')?.displayName ?? former,
    removed: Boolean(id && !space.members.has(id)),
  });
  // The sort for `top` reorders `runs` in place. That array is a copy made by `flat`, so neither
  // the day lists nor the stored runs change.
  return {
    days: [...byDay].map(([day, some]) => ({ day, costUsd: sum(some).costUsd, runs: some.length })),
    totals: sum(runs),
    previous: { costUsd: sum([...runsOn(space, me, asked, before).values()].flat()).costUsd },
    priced: false,
    agents: linesOf(runs, ({ agentId, agentName }) => nameOf(agentId, agentName)),
    people: linesOf(runs, ({ requestedBy, personName }) => nameOf(requestedBy, personName || 'Nobody')),
    places: linesOf(runs, ({ roomId }) => placeFor(space, roomId, me)),
    models: linesOf(runs, ({ model }) => ({ id: model, label: model ?? 'Unknown', removed: false })),
    top: runs
      .sort((a, b) => (b.costUsd ?? 0) - (a.costUsd ?? 0))
      .slice(0, TOP)
      .map((run) => costly(space, run, me)),
  };
}

/**
 * The room's id goes out only if `isAt` lets the caller have it; the label has its own check in
 * `placeFor`.
 */
function costly(space: Space, { toolCalls: _, ...run }: SpentRun, me: Member): CostlyRun {
  const { agentId, agentName, personName: __, ...figures } = run;
  return {
    ...figures,
    agentLabel: space.members.get(agentId)?.displayName ?? agentName,
    place: placeFor(space, run.roomId, me).label,
    roomId: isAt(space, run.roomId, me) ? run.roomId : null,
  };
}

type Heading = Pick<UsageLine, 'id' | 'label' | 'removed'>;

/** A private place is named only to the people in it. */
export function placeFor(space: Space, roomId: string | null, me: Member): Heading {
  const conversation = space.conversations.get(roomId ?? '');
  if (!conversation) return { id: null, label: 'A deleted conversation', removed: true };
  const { id, kind, name, private: isPrivate, agentId, memberIds } = conversation.record;
  const isOpen = kind === 'room' && !isPrivate;
  // Without an id, `linesOf` groups by label, so all hidden rooms melt into one line and even
  // their number stays untold.
  if (!isOpen && !isIn(conversation, me.id)) {
    return { id: null, label: HIDDEN[kind] ?? 'Direct messages', removed: false };
  }
  const nameOf = (memberId: string) => space.members.get(memberId)?.displayName ?? 'someone';
  const people = joinNames(memberIds.map((memberId) => nameOf(memberId).split(' ')[0] ?? ''));
  const label = { room: `#${name}`, agent: `Private chat with ${nameOf(agentId ?? '')}` } as Labels;
  return { id, label: label[kind] ?? people, removed: false };
}

type Labels = Record<string, string | undefined>;

const HIDDEN: Labels = { room: 'Private rooms', agent: 'Private chats' };

/** One line for each heading, the dearest first. */
function linesOf(runs: SpentRun[], headingOf: (run: SpentRun) => Heading): UsageLine[] {
  const groups = new Map<string, { heading: Heading; runs: SpentRun[] }>();
  for (const run of runs) {
    const heading = headingOf(run);
    // The first run of a group gives the line its heading.
    const key = heading.id ?? heading.label;
    const group = groups.get(key) ?? { heading, runs: [] };
    group.runs.push(run);
    groups.set(key, group);
  }
  return [...groups.values()]
    .map(({ heading, runs: some }) => {
      const { failed: _, toolCalls: __, ...figures } = sum(some);
      return { ...heading, ...figures };
    })
    .sort((a, b) => b.costUsd - a.costUsd || b.runs - a.runs);
}

/**
 * A run without a price adds nothing to the cost and is counted in `unpriced` instead. Rounding to
 * four places removes the noise of adding fractions: 0.1 + 0.2 becomes 0.3.
 */
function sum(runs: SpentRun[]): UsageTotals {
  const total = (of: (run: SpentRun) => number | null) => runs.reduce((all, run) => all + (of(run) ?? 0), 0);
  return {
    costUsd: Math.round(total(({ costUsd }) => costUsd) * 10_000) / 10_000,
    runs: runs.length,
    failed: runs.filter(({ status }) => status !== 'succeeded').length,
    seconds: total(({ seconds }) => seconds),
    toolCalls: total(({ toolCalls }) => toolCalls),
    inputTokens: total(({ inputTokens }) => inputTokens),
    outputTokens: total(({ outputTokens }) => outputTokens),
    unpriced: runs.filter(({ costUsd }) => costUsd === null).length,
  };
}
