/*
 * Carries out what people answer to the cards of publish and move requests. Each route looks up
 * the request, checks that the person may open the app and decide, and only then changes the app,
 * the card and what others are told. Publish requests keep their outcome as a status, while move
 * requests are deleted once decided, so a second answer is a conflict either way.
 */
import { isAt } from '../../conversations/conversations';
import { conflict, forbidden, found } from '../../http/refusal';
import type { Router } from '../../http/router';
import type { Space } from '../../state/space';
import { appChanged, appsOf, openable, peopleOf, type StoredApp, viewOf } from './apps';
import { updateCard } from './cards';

const DAY_MS = 24 * 3600_000;
const GONE = 'That request is gone.';
const DECIDED = 'That was decided already, or a newer request took its place.';

/** What people answer when an agent asks to publish, move or archive an app. */
export function decisionRoutes(routes: Router): void {
  routes.member('POST /api/app-publish-requests/:requestId/decide', ({ space, me, params, fields }) => {
    const request = found(appsOf(space).publishing.get(params.requestId), GONE);
    const app = openable(space, request.appId, me);
    if (!viewOf(space, app, me).canManage) throw forbidden('Only those who manage this app decide that.');
    const publishes = fields.oneOf('action', ['publish', 'decline']) === 'publish';
    // A null standing counts as none given, so a page may send the field empty-handed. Both
    // answers are read before anything changes, and a bad value leaves the request open.
    const standing = fields.has('standing') && fields.values.standing !== null;
    const lasts = standing && fields.oneOf('standing', ['24h', 'always']);
    if (request.status !== 'open') throw conflict(DECIDED);
    request.status = publishes ? 'published' : 'declined';
    if (publishes) {
      // The version that was asked about goes live, even if the agent has changed the draft since.
      app.liveId = request.versionId;
      if (lasts) {
        // "always" is stored as an end 100 years of 365 days ahead, so publishing has just one
        // date to compare.
        const until = space.world.clock.now() + (lasts === '24h' ? DAY_MS : 100 * 365 * DAY_MS);
        app.standingUntil = new Date(until).toISOString();
      }
    }
    updateCard(space, request.messageId, () => ({ status: request.status, decidedBy: me.id }));
    appChanged(space, app);
    return viewOf(space, app, me);
  });

  routes.member('POST /api/app-move-requests/:requestId/decide', ({ space, me, params, fields }) => {
    const request = appsOf(space).moving.get(params.requestId);
    if (!request) throw conflict(DECIDED);
    const { id, appId, messageId, toRoomId } = request;
    const app = openable(space, appId, me);
    // Who asked for the move is kept on the card alone, so the message has to be there still for
    // anybody to decide.
    const move = found(space.messages.get(messageId)?.app?.move, GONE);
    if (move.requesterId !== me.id) throw forbidden('Only the person who asked for it decides that.');
    const confirmed = fields.oneOf('action', ['confirm', 'cancel']) === 'confirm';
    // The person may have left the target room since asking. The check comes before the request is
    // deleted, so it can still be cancelled.
    if (confirmed && toRoomId && !isAt(space, toRoomId, me)) {
      throw forbidden(`You're not in ${move.toLabel} any more.`);
    }
    appsOf(space).moving.delete(id);
    updateCard(space, messageId, () => ({ move: { ...move, status: confirmed ? 'done' : 'cancelled' } }));
    if (!confirmed) return;
    if (toRoomId) moveTo(space, app, toRoomId, move.toLabel);
    else archive(space, app);
  });
}

function moveTo(space: Space, app: StoredApp, toRoomId: string, label: string): void {
  // People and messages of the old room are read before roomId changes, because afterwards the app
  // no longer points there.
  const [before, after] = [app.roomId, toRoomId].map((id) => peopleOf(space, id));
  const left = space.conversations.get(app.roomId)?.messages ?? [];
  app.roomId = toRoomId;
  // Those in both rooms keep the app and get only the change; those left behind are told that it
  // was removed.
  const lost = before?.filter((id) => !after?.includes(id));
  space.push({ type: 'app.removed', appId: app.id }, lost);
  appChanged(space, app);
  // Cards left in the old room say where the app went. Move cards are passed over, since they show
  // their own outcome.
  for (const { id, app: card } of left) {
    if (card?.appId === app.id && !card.move) updateCard(space, id, () => ({ movedTo: { label } }));
  }
}

/**
 * The app stays in the map with its date set, which openable refuses and the list of archived apps
 * still finds.
 */
function archive(space: Space, app: StoredApp): void {
  app.archivedAt = space.now();
  space.push({ type: 'app.removed', appId: app.id }, peopleOf(space, app.roomId));
}
