/*
 * Answers the calls that list, run, pause, resume and delete automations, and takes in their
 * webhook calls. A member's call first passes visible or changeable, or a filter on the rooms they
 * are in; a webhook call has only its key. Runs are handed to start, and whether one may start now
 * is asked of pauseOf. Payloads that arrive during a pause wait in the automation's held list
 * until a resume replays them.
 */
import type { AutomationRunsPage } from '#/core/records/integrations';
import { isAt } from '../../conversations/conversations';
import { conflict, found } from '../../http/refusal';
import type { Router } from '../../http/router';
import type { Space } from '../../state/space';
import {
  automationsOf,
  changeable,
  pauseOf,
  type StoredAutomation,
  type StoredRun,
  viewOf,
  visible,
} from './automations';
import { followRuns, start } from './running';

const PAGE = 20;
const PAGE_MAX = 100;

/**
 * Reasons that resuming can't lift, because they follow from something outside the automation. The
 * keys have to match the values of pausedReason, since the resume call looks them up here.
 */
const STILL_PAUSED = {
  room_archived: 'Its room is archived. It resumes when the room is restored.',
  app_moved: 'The app it reads moved to another conversation.',
  budget: 'It used its budget. It resumes when the next period starts, or raise its budget on the desktop.',
};

/** What agents do by themselves: on a schedule, when their webhook is called, or when somebody runs it. */
export function automationRoutes(all: Router): void {
  const routes = all.needing('automations');
  // Registers the listeners that carry a run's outcome back into the log; without them runs would
  // stay pending.
  followRuns();

  routes.member('GET /api/automations', ({ space, me }) =>
    [...automationsOf(space).automations.values()]
      .filter(({ record }) => isAt(space, record.roomId, me))
      .map((automation) => viewOf(space, automation, me)),
  );

  routes.member('GET /api/automations/runs', ({ space, me, query }): AutomationRunsPage => {
    const [id, before] = [query.get('automationId'), query.get('before')];
    // A limit that is absent, zero or not a number becomes 20, and 500 becomes 100.
    const limit = Math.min(Number(query.get('limit')) || PAGE, PAGE_MAX);
    if (id) visible(space, id, me);
    // The filter makes a new array, so sorting newest first leaves the stored log oldest first, as
    // runsOf needs it. To get the next page, pass the createdAt of the last run as before; the
    // comparison is strict, so that run isn't repeated.
    const runs = automationsOf(space)
      .runs.filter(
        (run) =>
          (id ? run.automationId === id : isAt(space, run.roomId, me)) && (!before || run.createdAt < before),
      )
      .sort((a, b) => b.createdAt.localeCompare(a.createdAt));
    return { runs: runs.slice(0, limit).map(shown), more: runs.length > limit };
  });

  routes.member('GET /api/automations/:id', ({ space, me, params }) =>
    viewOf(space, visible(space, params.id, me), me),
  );

  routes.member('DELETE /api/automations/:id', ({ space, me, params }) => {
    // Only the automation goes. Its runs stay in the log.
    automationsOf(space).automations.delete(changeable(space, params.id, me).record.id);
  });

  routes.member('POST /api/automations/:id/run', ({ space, me, params, fields }) => {
    const automation = changeable(space, params.id, me);
    const trial = fields.flag('tryOnce');
    const pause = pauseOf(space, automation);
    // A trial gets past the other pauses, but not past an archived room.
    if (pause?.pausedReason === 'room_archived') throw conflict(STILL_PAUSED.room_archived);
    if (pause && !trial) throw conflict("It's paused. Resume it first, or try it once.");
    return shown(start(space, automation, { trigger: trial ? 'trial' : 'manual', triggeredBy: me.id }));
  });

  routes.member('POST /api/automations/:id/pause', ({ space, me, params }) => {
    const automation = changeable(space, params.id, me);
    // A pause that is already there stays, with its own reason and time.
    automation.pause ??= { reason: 'manual', by: me.id, at: space.now() };
    return viewOf(space, automation, me);
  });

  routes.member('POST /api/automations/:id/resume', ({ space, me, params }) => {
    const automation = changeable(space, params.id, me);
    automation.pause = null;
    automation.record.consecutiveFailures = 0;
    // With the stored pause cleared, pauseOf can only name a reason that follows from something
    // else. The held payloads then stay where they are.
    const reason = pauseOf(space, automation)?.pausedReason;
    if (reason && reason in STILL_PAUSED) throw conflict(STILL_PAUSED[reason as keyof typeof STILL_PAUSED]);
    // splice empties the list and hands over its payloads in the order they came.
    for (const payload of automation.held.splice(0)) start(space, automation, { trigger: 'replay', payload });
    return viewOf(space, automation, me);
  });

  all.open('POST /api/hooks/automations/:key', ({ world, params, fields }) => {
    for (const space of world.spaces.values()) {
      const automation = withKey(space, params.key);
      if (!automation) continue;
      if (pauseOf(space, automation)) automation.held.push(fields.values);
      else start(space, automation, { trigger: 'webhook', payload: fields.values });
      return;
    }
    found(null, 'This webhook was replaced or removed.');
  });
}

/**
 * An automation without a webhook has null here, which equals no key from an address.
 */
function withKey(space: Space, key: string): StoredAutomation | undefined {
  return [...automationsOf(space).automations.values()].find(({ hookKey }) => hookKey === key);
}

const shown = ({ automationId: _, ...run }: StoredRun) => run;
