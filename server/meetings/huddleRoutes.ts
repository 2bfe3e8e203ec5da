/*
 * Starts, joins and leaves huddles, and lists the live and past ones for a member. Starting and
 * joining are one request: it looks for a live huddle of the meeting or room, and makes one if
 * there is none. Either way the route then adds the member, so a new huddle is empty until that
 * step. When the last person leaves, the huddle ends and the cards of its meeting are brought up
 * to date.
 */
import { writable } from '../conversations/conversations';
import { conflict, found } from '../http/refusal';
import type { MemberCall, Router } from '../http/router';
import { post } from '../messages/posting';
import { newId } from '../state/ids';
import type { Conversation, Space } from '../state/space';
import { endHuddle, type Huddle, historyFor, huddlesIn, liveFor, liveOf } from './huddles';
import { meetingsIn, type Planned, tell, visible } from './meetings';

export function huddleRoutes(all: Router): void {
  const routes = all.needing('huddles');

  routes.member('GET /api/huddles', ({ space, me }) => ({ live: liveFor(space, me) }));

  routes.member('GET /api/huddles/history', ({ space, me, query }) =>
    historyFor(space, me, query.get('before')),
  );

  // Phones neither join huddles nor leave them: these two are for the desktop app.
  routes.member('POST /api/huddles', (call) => {
    const { space, me } = call;
    const huddle = live(call) ?? start(call);
    // Joining twice leaves one entry. Leaving shortens `present` but not `people`, from which the
    // history tells who missed it.
    huddle.present = [...new Set([...huddle.present, me.id])];
    huddle.people = [...new Set([...huddle.people, me.id])];
    return liveFor(space, me).find(({ id }) => id === huddle.id);
  });

  routes.member('POST /api/huddles/:huddleId/leave', ({ space, me, params }) => {
    const huddle = found(huddlesIn(space).get(params.huddleId), 'That huddle is over.');
    // An ended huddle stays in the map with nobody present, so a late or second leave stops here
    // instead of ending it again with a new endedAt.
    if (!huddle.present.includes(me.id)) return;
    huddle.present = huddle.present.filter((id) => id !== me.id);
    if (huddle.present.length > 0) return;
    endHuddle(space, huddle);
    tellMeeting(space, huddle);
  });
}

function live({ space, me, fields }: MemberCall<never>): Huddle | undefined {
  const meetingId = fields.optionalText('meetingId');
  if (meetingId) return liveOf(space, visible(space, meetingId, me).id);
  const place = writable(space, fields.text('roomId'), me).record.id;
  // A huddle held for a meeting in this room counts too, so asking by room joins it.
  return [...huddlesIn(space).values()].find(({ roomId, endedAt }) => roomId === place && !endedAt);
}

function start({ space, me, fields }: MemberCall<never>): Huddle {
  const meetingId = fields.optionalText('meetingId');
  const meeting = meetingId ? visible(space, meetingId, me) : null;
  if (meeting?.status === 'cancelled') throw conflict('That meeting was called off.');
  const conversation = writable(space, meeting?.roomId ?? fields.text('roomId'), me);
  // The id comes first because the message carries it, and the message comes before the huddle,
  // which keeps the message's id.
  const id = newId('huddle');
  const message = post(space, conversation, {
    authorMemberId: me.id,
    body: 'Started a huddle',
    huddle: { id },
  });
  const huddle: Huddle = {
    id,
    roomId: conversation.record.id,
    title: meeting?.title ?? null,
    meetingId,
    startedAt: space.now(),
    endedAt: null,
    startedBy: me.id,
    present: [],
    people: [],
    rang: rungBy(conversation, meeting).filter((one) => one !== me.id),
    guestNames: [],
    cardMessageId: message.id,
  };
  // It has to be in the map before tellMeeting runs, because the card looks there to find out
  // whether the meeting is live.
  huddlesIn(space).set(id, huddle);
  tellMeeting(space, huddle);
  return huddle;
}

/** A room is too many to ring. */
function rungBy({ record }: Conversation, meeting: Planned | null): string[] {
  if (!meeting) return record.kind === 'dm' ? record.memberIds : [];
  const coming = meeting.invitees.filter(({ response }) => response !== 'no');
  // Somebody who hasn't answered is rung too. With Ben as host, Ana at "none" and Cleo at "no",
  // this gives Ben and Ana; if Ben starts it, only Ana rings.
  return [meeting.hostId, ...coming.flatMap(({ memberId }) => memberId ?? [])];
}

function tellMeeting(space: Space, { meetingId }: Huddle): void {
  const meeting = meetingsIn(space).get(meetingId ?? '');
  if (meeting) tell(space, meeting);
}
