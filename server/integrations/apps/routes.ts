/*
 * Brings the routes of apps together and adds those for listing, opening, pinning and launching.
 * Opening a page takes two steps: launch gives its address and the environment it belongs to, and
 * the token route then gives a token for that environment, with which the page reaches its
 * records.
 */
import type { AppLaunch, AppToken } from '#/core/records/integrations';
import { isAt } from '../../conversations/conversations';
import { badRequest, conflict, forbidden, found } from '../../http/refusal';
import type { Router } from '../../http/router';
import { appChanged, appsOf, liveOf, openable, viewOf } from './apps';
import { buildingRoutes } from './building';
import { decisionRoutes } from './decisions';
import { addressOf, newToken } from './pages';
import { DRAFT, ENVIRONMENTS, LIVE, recordRoutes } from './records';

/** The small web apps that agents build in conversations. */
export function appRoutes(all: Router): void {
  const routes = all.needing('apps');
  buildingRoutes(routes);
  decisionRoutes(routes);
  // These are open routes that check the page's own token, and they go on the whole router, not on
  // the one that needs 'apps'.
  recordRoutes(all);

  routes.member('GET /api/apps', ({ space, me, query }) => {
    const [roomId, archived] = [query.get('roomId'), query.get('archived') === '1'];
    // Either archived apps or the others, never both. openable would refuse archived ones, so
    // membership is checked here directly.
    return [...appsOf(space).apps.values()]
      .filter((app) => isAt(space, app.roomId, me) && (!roomId || app.roomId === roomId))
      .filter(({ archivedAt }) => Boolean(archivedAt) === archived)
      .map((app) => viewOf(space, app, me));
  });

  routes.member('GET /api/apps/:appId', ({ space, me, params }) =>
    viewOf(space, openable(space, params.appId, me), me),
  );

  for (const [method, pinned] of [['PUT', true] as const, ['DELETE', false] as const]) {
    routes.member(`${method} /api/apps/:appId/pin`, ({ space, me, params }) => {
      const app = openable(space, params.appId, me);
      if (!viewOf(space, app, me).canManage) throw forbidden('Only those who manage an app can pin it.');
      app.pinned = pinned;
      appChanged(space, app);
      return viewOf(space, app, me);
    });
  }

  routes.member('POST /api/apps/:appId/launch', ({ space, me, params, fields, request }): AppLaunch => {
    const app = openable(space, params.appId, me);
    const asked = fields.optionalText('versionId');
    // A version that is asked for wins over the draft flag. The draft has no version, so it is
    // launched with number 0.
    const version = asked ? app.versions.find(({ id }) => id === asked) : liveOf(app);
    if (fields.flag('draft') && !asked) {
      return { url: addressOf(space, request, app.draft), env: DRAFT, number: 0 };
    }
    if (!asked && !version) throw conflict(`${app.name} isn't published yet. Open its draft.`);
    const { id, number, page } = found(version, 'That version is gone.');
    // Only the live version works on live records. With version 2 live, launching version 1 gets
    // the draft's data, so trying an old page leaves the real records alone.
    return { url: addressOf(space, request, page), env: id === app.liveId ? LIVE : DRAFT, number };
  });

  routes.member('POST /api/apps/:appId/token', ({ space, me, params, fields }): AppToken => {
    const app = openable(space, params.appId, me);
    const env = fields.text('env');
    if (!ENVIRONMENTS.includes(env)) throw badRequest('This app has no such environment.');
    return newToken(space, { appId: app.id, env, memberId: me.id });
  });
}
