/*
 * Times the workspace store alone, without server or browser. Each measurement opens a fresh store
 * of one size, attaches the same twenty readers, and sends it a prepared series of message events.
 * The best time per event of the large store is then divided by that of the small one, and the
 * process fails when the ratio is over the limit. Records are built from plain indexes, so the
 * same numbers give the same ids.
 */
import type { ConversationRecord } from '#/core/records/conversations';
import type { WorkspaceEvent } from '#/core/records/events';
import type { MessageRecord } from '#/core/records/messages';
import type { Member } from '#/core/records/workspace';
import type { Api } from '#/core/server/api';
import type { Operations } from '#/core/workspace/operations';
import { mapById, mapOf } from '#/core/workspace/recordMap';
import { initialState, PAGE_SIZE } from '#/core/workspace/state';
import { createStore } from '#/core/workspace/store';
import { createView } from '#/core/workspace/view';

/**
 * What one event costs in a large workspace, against a small one: whoever works in a big team must not
 * feel each message of everybody else.
 */
const LARGE = { members: 2000, conversations: 500, loaded: 100 };
const SMALL = { members: 20, conversations: 10, loaded: 5 };
const LIMIT = 3;
const EVENTS = 2000;
const ROUNDS = 15;

const workspace = { id: 'w', name: 'Bench' };
const time = (second: number) => new Date(Date.UTC(2025, 0, 1) + second * 1000).toISOString();

const member = (index: number): Member => ({
  id: `member-${index}`,
  kind: 'human',
  handle: `person-${index}`,
  displayName: `Person ${index}`,
});

const conversation = (index: number): ConversationRecord => ({
  id: `room-${index}`,
  kind: 'room',
  name: `room-${index}`,
  memberIds: ['member-0', 'member-1'],
  unread: 0,
  mentions: 0,
  notify: 'mentions',
});

/**
 * The id follows from room and second alone, so an event can name a message again without keeping
 * it.
 */
const message = (room: number, second: number): MessageRecord => ({
  id: `message-${room}-${second}`,
  roomId: `room-${room}`,
  parentId: null,
  kind: 'message',
  authorMemberId: 'member-1',
  body: 'The build is green again, thanks @person-0.',
  createdAt: time(second),
});

function open(size: typeof LARGE) {
  const many = <T>(count: number, make: (index: number) => T) =>
    Array.from({ length: count }, (_, index) => make(index));
  const self = member(0);
  const store = createStore({
    state: {
      ...initialState(workspace, self),
      members: mapById(many(size.members, member)),
      conversations: mapById(many(size.conversations, conversation)),
      messages: mapOf(
        many(size.loaded, (room) => [`room-${room}`, many(PAGE_SIZE, (second) => message(room, second))]),
      ),
    },
    connection: 'online',
    retryIn: null,
    openRooms: [],
    account: { server: '', token: '', userId: '', name: '', email: '' },
    user: { id: '', name: '', email: '' },
  });
  const current = createView(store, {} as Api, self, {} as Operations);
  // A screen and some rows, each reading its part.
  for (let row = 0; row < 20; row++) {
    // Both sizes get twenty readers, so their number doesn't affect the ratio. The small workspace
    // has ten rooms, and rows 10 to 19 find none there.
    store.subscribe(() => {
      const { state, displayName, people } = current();
      return [state.conversations.get(`room-${row}`)?.unread, displayName('member-1'), people.length];
    });
  }
  return store;
}

/** Somebody writes, edits it and takes it back, in one room after the other: no list grows. */
function eventAt(step: number, { loaded }: typeof LARGE): WorkspaceEvent {
  const turn = Math.floor(step / 3);
  // Seconds from PAGE_SIZE on lie past the loaded page, so a new message never shares an id with a
  // loaded one. Steps 6, 7 and 8 are all turn 2: they write, edit and delete one message in room
  // 2.
  const written = message(turn % loaded, PAGE_SIZE + turn);
  if (step % 3 === 0) return { type: 'message.created', message: written };
  if (step % 3 === 1) return { type: 'message.updated', message: { ...written, body: 'Red again.' } };
  return { type: 'message.deleted', messageId: written.id, ...written };
}

/** Microseconds for one event. */
function measure(size: typeof LARGE): number {
  const store = open(size);
  // The events are made before the clock starts, so that only the dispatching is timed.
  const events = Array.from({ length: EVENTS }, (_, step) => eventAt(step, size));
  const start = performance.now();
  for (const event of events) {
    store.dispatch({ type: 'event', event, meId: 'member-0', meHandle: 'person-0', focused: true });
  }
  // Milliseconds become microseconds: 40 ms for 2000 events are 20 µs each.
  return ((performance.now() - start) * 1000) / EVENTS;
}

function compare(): void {
  // By turns, so that whatever else the machine does slows both down. The best round of each counts.
  const best = { large: Number.POSITIVE_INFINITY, small: Number.POSITIVE_INFINITY };
  for (let round = 0; round < ROUNDS; round++) {
    best.small = Math.min(best.small, measure(SMALL));
    best.large = Math.min(best.large, measure(LARGE));
  }
  // At 30 µs against 12 µs the ratio is 2.5, which passes. Exactly 3 would still pass.
  const ratio = best.large / best.small;
  const costs = `${best.large.toFixed(1)} µs against ${best.small.toFixed(1)} µs`;
  console.log(
    `One event in a large workspace costs ${ratio.toFixed(2)} times that in a small one (${costs}; at most ${LIMIT}).`,
  );
  if (ratio > LIMIT) process.exitCode = 1;
}

compare();
