/*
 * Keeps the records that apps' pages store, and serves them to whoever holds a page's token. The
 * token decides the space, the app and the environment, so a request names only the kind of record
 * and perhaps an id. Every change goes straight into the stored list and is then announced to the
 * people in the app's room.
 */
import { found } from '../../http/refusal';
import type { Router } from '../../http/router';
import { newId } from '../../state/ids';
import { perSpace, type Space } from '../../state/space';
import { peopleOf, type StoredApp } from './apps';
import { admitted } from './pages';

export const LIVE = 'live';
export const DRAFT = 'draft';
/** The draft has its own test data. */
export const ENVIRONMENTS = [LIVE, DRAFT];

export interface AppRecord {
  id: string;
  [field: string]: unknown;
}

/**
 * The key holds app, environment and kind, as JSON.
 */
const stored = perSpace(() => new Map<string, AppRecord[]>());

/** The records of one kind that an app keeps in an environment. */
export function recordsIn(space: Space, appId: string, env: string, entity: string): AppRecord[] {
  // JSON keeps the three parts apart whatever characters a kind's name has, and lets countRecords
  // read the app's id back.
  const key = JSON.stringify([appId, env, entity]);
  const records = stored(space).get(key) ?? [];
  // A new list is stored even when it is empty, because callers push to and splice the very array
  // that they get.
  stored(space).set(key, records);
  return records;
}

/** How much data goes along when an app moves. */
export function countRecords(space: Space, appId: string): number {
  // Counts the draft's test data along with the live records: 3 live and 2 in the draft make 5.
  const mine = [...stored(space)].filter(([key]) => JSON.parse(key)[0] === appId);
  return mine.reduce((sum, [, records]) => sum + records.length, 0);
}

/** What an app's page reads and writes with its token. */
export function recordRoutes(routes: Router): void {
  routes.open('GET /api/app-records/:entity', ({ world, request, params }) => {
    const { space, appId, env } = admitted(world, request);
    return recordsIn(space, appId, env, params.entity);
  });

  routes.open('POST /api/app-records/:entity', ({ world, request, params, fields }) => {
    const { space, app, env } = admitted(world, request);
    // The id comes last, so one sent by the page can't take its place.
    const record = { ...fields.values, id: newId('record') };
    recordsIn(space, app.id, env, params.entity).push(record);
    tell(space, app, env, params.entity, record.id, 'created');
    return record;
  });

  routes.open('PATCH /api/app-records/:entity/:id', ({ world, request, params, fields }) => {
    const { space, app, env } = admitted(world, request);
    const records = recordsIn(space, app.id, env, params.entity);
    const record = found(
      records.find(({ id }) => id === params.id),
      'Somebody removed that.',
    );
    // Fields that weren't sent stay as they are, and the record keeps its id even if the page
    // sends another.
    Object.assign(record, fields.values, { id: record.id });
    tell(space, app, env, params.entity, record.id, 'updated');
    return record;
  });

  routes.open('DELETE /api/app-records/:entity/:id', ({ world, request, params }) => {
    const { space, app, env } = admitted(world, request);
    const records = recordsIn(space, app.id, env, params.entity);
    const at = records.findIndex(({ id }) => id === params.id);
    // Removing what is already gone is no error, and nobody is told, since nothing changed.
    if (at < 0) return;
    records.splice(at, 1);
    tell(space, app, env, params.entity, params.id, 'deleted');
  });
}

/**
 * Says which records changed but not what is in them, so listeners have to load them again.
 */
function tell(space: Space, app: StoredApp, env: string, entity: string, id: string, change: string): void {
  space.push(
    { type: 'app.records.changed', appId: app.id, env, entity, ids: [id], change },
    peopleOf(space, app.roomId),
  );
}
