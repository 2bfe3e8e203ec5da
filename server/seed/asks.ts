/*
 * Lets one agent receive three requests from people and take them up through the same takeUp
 * function that the asks routes export. For each request it inserts the message, stores a running
 * run that points to it and hands that run over. What is then said in the room is decided by
 * takeUp and written through the callback.
 */
import type { Run } from '#/core/records/runs';
import { workOf } from '../agents/runs';
import { takeUp } from '../asks/routes';
import type { Space } from '../state/space';
import { insert, insertEvent, momentOf } from './talkScript';

/** What Scout was asked for today and can't do by itself: each waits for Ana. */
const REQUESTS: [room: string, by: string, time: string, body: string][] = [
  [
    'room_support',
    'greta',
    '-1h5',
    '@scout compare the letters in ~/post/letters with https://harbours.example and run `make letters`, please.',
  ],
  ['room_marketing', 'ana', '-55m', '@scout ask Mira whether Norvik sends us a picture of the new boat'],
  [
    'room_marketing',
    'ana',
    '-50m',
    '@scout post in #general: The poster for the release is done. Have a look at it in the kitchen!',
  ],
];

export function seedAsks(space: Space): void {
  // Without this agent nobody could take up the requests, so not even the messages are inserted.
  const scout = space.byHandle('scout');
  if (!scout) return;
  for (const [index, [roomId, by, time, body]] of REQUESTS.entries()) {
    const createdAt = momentOf(space.world.clock.now(), 0, time);
    const requestedBy = `member_${by}`;
    const message = insert(space, roomId, {
      id: `msg_ask-${index + 1}`,
      createdAt,
      body,
      authorMemberId: requestedBy,
    });
    // The run counts as started at the moment of the message. Its thread begins at that message,
    // which is also its trigger.
    const run: Run = {
      id: `run_ask-${index + 1}`,
      roomId,
      status: 'running',
      agentMemberId: scout.id,
      requestedBy,
      gatewayId: scout.agent?.gatewayId,
      threadRootId: message.id,
      triggerMessageId: message.id,
      createdAt,
      startedAt: createdAt,
      activity: [],
      permissions: [],
    };
    workOf(space).runs.set(run.id, run);
    // Events are dated 20 seconds after the request and not by the current clock, so a request of
    // 10:00:00 is followed by its event at 10:00:20.
    const moment = new Date(Date.parse(createdAt) + 20_000).toISOString();
    // The callback receives the event data before the words, while insertEvent wants the words
    // first.
    takeUp(space, scout, run, (system, words) => insertEvent(space, roomId, moment, words, system));
  }
}
