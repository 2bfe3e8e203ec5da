/*
 * Keeps the automations of a space together with the log of their runs, and works out what one
 * member gets to see of them. Little is stored: whether an automation is paused, when it runs next
 * and how much of its budget is gone are computed from rooms, apps, runs and the clock whenever
 * somebody asks. Callers look an automation up through visible or changeable, which refuse by
 * throwing, and then change the stored object in place. viewOf turns that object into the record
 * that is sent out.
 */
import type { Automation, AutomationRun } from '#/core/records/integrations';
import type { Meeting } from '#/core/records/meetings';
import type { Member } from '#/core/records/workspace';
import { isAt } from '../../conversations/conversations';
import { forbidden, found } from '../../http/refusal';
import { startAfter } from '../../meetings/series';
import { perSpace, type Space } from '../../state/space';
import { appsOf } from '../apps/apps';
import { mayChange } from '../rights';
import { budgetUse } from './budget';

type Kept = Pick<
  Automation,
  | 'id'
  | 'name'
  | 'roomId'
  | 'createdBy'
  | 'revision'
  | 'instructions'
  | 'scheduleLabel'
  | 'timeZone'
  | 'destination'
  | 'keepSession'
  | 'failureLimit'
  | 'consecutiveFailures'
  | 'budget'
>;

export interface StoredAutomation {
  /** What everybody in its room reads. */
  record: Kept;
  /**
   * Kept outside the record because viewOf sends null instead once this member is gone.
   */
  agentId: string;
  /** When it runs by itself, in its own zone. */
  schedule: Pick<Meeting, 'firstStartsAt' | 'repeat'> | null;
  /** The part of its webhook's address that nobody can guess. */
  hookKey: string | null;
  /** The app that it reads. */
  appId: string | null;
  /** Set by a person, or after too many failures; every other pause follows from what it depends on. */
  pause: { reason: 'manual' | 'failures'; by: string | null; at: string } | null;
  /** What webhook calls sent during a pause. */
  held: unknown[];
  /** What its agent does and answers. */
  steps: string[];
  answer: string;
  /** Why there is no answer after all. */
  trouble?: string;
}

export type StoredRun = AutomationRun & { automationId: string };

export const automationsOf = perSpace(() => ({
  automations: new Map<string, StoredAutomation>(),
  /** Oldest first. */
  runs: [] as StoredRun[],
}));

/**
 * Filtering keeps the order of the log, so at(-1) on the result is the newest run.
 */
export function runsOf(space: Space, { record }: StoredAutomation): StoredRun[] {
  return automationsOf(space).runs.filter(({ automationId }) => automationId === record.id);
}

type Pause = Pick<Automation, 'pausedReason' | 'pausedBy' | 'pausedAt'>;

/**
 * Gives the first reason that holds: a stored pause, an archived room, a moved app, a spent
 * budget. Only the first kind is saved in the automation. The others end when their cause does, so
 * nothing has to clear them.
 */
export function pauseOf(space: Space, automation: StoredAutomation): Pause | null {
  const { pause, appId } = automation;
  const { roomId, budget } = automation.record;
  if (pause) return { pausedReason: pause.reason, pausedBy: pause.by, pausedAt: pause.at };
  const archivedAt = space.conversations.get(roomId)?.record.archivedAt;
  if (archivedAt) return { pausedReason: 'room_archived', pausedAt: archivedAt };
  const app = appsOf(space).apps.get(appId ?? '');
  if (app && app.roomId !== roomId) return { pausedReason: 'app_moved', pausedAt: app.updatedAt };
  // With a limit of 10 runs, 8 counted ones make a share of 0.8, which is 'near' and pauses
  // nothing; the tenth makes it 1, which is 'over'. Skipped runs don't count.
  if (budget?.action === 'pause' && usedBy(space, automation)?.state === 'over') {
    return { pausedReason: 'budget', pausedAt: runsOf(space, automation).at(-1)?.createdAt };
  }
  return null;
}

export function nextRunOf(space: Space, { schedule, record }: StoredAutomation): string | null {
  const { timeZone } = record;
  // Without a schedule this is null, and the automation runs only when something else starts it.
  return schedule && startAfter({ ...schedule, timeZone, repeatUntil: null }, space.world.clock.now());
}

function usedBy(space: Space, automation: StoredAutomation): Automation['budgetUse'] {
  const { budget, timeZone } = automation.record;
  return budget ? budgetUse(budget, runsOf(space, automation), timeZone, space.now()) : null;
}

export function viewOf(space: Space, automation: StoredAutomation, me: Member): Automation {
  const { record, agentId, hookKey } = automation;
  const paused = pauseOf(space, automation);
  const last = runsOf(space, automation).at(-1);
  // Spreading paused adds its reason, person and time, and adds nothing when it is null.
  return {
    ...record,
    agentId: space.members.has(agentId) ? agentId : null,
    canEdit: mayChange(space, record, me),
    webhook: hookKey !== null,
    nextRunAt: paused ? null : nextRunOf(space, automation),
    paused: paused !== null,
    ...paused,
    lastRun: last && { id: last.id, status: last.status, runId: last.runId, createdAt: last.createdAt },
    budgetUse: usedBy(space, automation),
  };
}

/** An automation that the member sees, as everybody in its room does. */
export function visible(space: Space, id: string, me: Member): StoredAutomation {
  const automation = automationsOf(space).automations.get(id);
  const seen = automation && isAt(space, automation.record.roomId, me);
  return found(seen ? automation : null, "That automation was deleted, or you're not in its room.");
}

/**
 * Asks visible first, so whoever isn't in the room gets the same answer as for a deleted
 * automation, and only those who see it learn that they lack the right.
 */
export function changeable(space: Space, id: string, me: Member): StoredAutomation {
  const automation = visible(space, id, me);
  if (mayChange(space, automation.record, me)) return automation;
  throw forbidden(
    'Only its maker, the room’s creator and workspace owners in the room can change or run it.',
  );
}
