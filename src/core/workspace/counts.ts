import type { ConversationRecord } from '#/core/records/conversations';
import type { Api } from '#/core/server/api';
import { isForeground } from '#/platform/appState';
import { subjectOf } from './events';
import { isMessageChange } from './messageLists';
import { noteReadPosition } from './messages';
import { createReadMarks } from './readMarks';
import { isSame } from './reuse';
import { settleCounters } from './settleCounters';
import type { Asked, WorkspaceAction } from './state';
import type { WorkspaceStore } from './store';
import type { createTurns } from './turns';
import { countersOf, isReading } from './unread';

/** For how long an event may still come that an answer had counted already: it takes another way. */
const OVERTAKEN = 2000;
/** How long after a doubt the counters are looked up: what caused one often causes more. */
const CALM = 1000;
const LONGEST_CALM = 15_000;

export type Counts = ReturnType<typeof createCounts>;

/**
 * Keeps the counters of conversations right. As long as no event is missed, counting along is exact, and an
 * answer that crossed with an event is not: nobody can tell whether the server had counted that. So the own
 * counters stand wherever something moved while the server answered. Where they can't be trusted either, they
 * are looked up once things have calmed.
 */
export function createCounts(
  store: WorkspaceStore,
  api: Pick<Api, 'markRead' | 'readThread'>,
  lookUp: () => unknown,
  turns: Pick<ReturnType<typeof createTurns>, 'take'>,
) {
  /** Conversations whose counters may be wrong; all of them before the first answer. */
  let doubtful: Set<string> | 'all' = 'all';
  /** When an answer changed a conversation's counters. */
  const corrected = new Map<string, number>();
  const marks = createReadMarks(store, api, doubt);
  let timer: ReturnType<typeof setTimeout> | undefined;
  let calm = CALM;
  let lookedUp = 0;

  const isDoubtful = (id: string) => doubtful === 'all' || doubtful.has(id);

  /** `people` hear of the same, and look it up too. */
  const lookUpLater = (people?: number) => turns.take(lookUp, lookUpOnceCalm, people);

  function lookUpOnceCalm() {
    if (timer !== undefined) return;
    // Where one doubt follows the other, each answer may only raise the next.
    calm = Date.now() - lookedUp < 2 * calm ? Math.min(2 * calm, LONGEST_CALM) : CALM;
    timer = setTimeout(() => {
      timer = undefined;
      lookedUp = Date.now();
      lookUp();
    }, calm);
  }

  function doubt(id: string, people?: number) {
    if (doubtful !== 'all') doubtful.add(id);
    lookUpLater(people);
  }

  return {
    /** Something has happened that leaves the counters of a conversation open. */
    doubt,
    lookUpLater,
    marks,

    /** Events were missed. */
    fallBehind(): void {
      doubtful = 'all';
      marks.fallBehind();
    },

    /** Something was counted here that an answer may have counted before. */
    counted(id: string, people?: number): void {
      const lately = Date.now() - OVERTAKEN;
      if (marks.isMarkedSince(id, lately) || (corrected.get(id) ?? 0) > lately) doubt(id, people);
    },

    /** The answered conversations with the counters that are to stand. */
    settle(answer: ConversationRecord[], { at, before, since, followed }: Asked): ConversationRecord[] {
      const now = store.state();
      const open = new Set<string>();
      const toldOf = new Set(since.flatMap(roomsOf));
      const settled = answer.map((record) => {
        const { id } = record;
        const held = now.conversations.get(id);
        const onScreen = isReading(now, { roomId: id, parentId: null }, { focused: isForeground() });
        const { counters, sendMark, askAgain } = settleCounters(record, {
          before: before.conversations.get(id),
          held,
          doubtful: isDoubtful(id),
          hadNews: toldOf.has(id),
          onScreen,
          marked: marks.isMarkedSince(id, at),
          marking: marks.isUnderway(id),
          threadMarked: marks.isPartlyMarkedSince(id, at),
        });
        // The phone's own count is 0 where the person has come back to a room that stayed on screen.
        if (onScreen && doubtful === 'all') noteReadPosition(store.parts(), record);
        if (sendMark) marks.send({ roomId: id, rootId: null });
        if (askAgain) open.add(id);
        if (held && !isSame(counters, countersOf(held))) corrected.set(id, Date.now());
        return isSame(counters, countersOf(record)) ? record : { ...record, ...counters };
      });

      const answered = new Set(answer.map(({ id }) => id));
      // Lost or archived, or joined while the server answered: the next answer tells for certain.
      for (const id of now.conversations.keys()) if (!answered.has(id)) open.add(id);
      for (const id of now.archived.keys()) if (!before.archived.has(id)) open.add(id);
      if (followed) {
        doubtful = open;
        if (open.size > 0) lookUpLater();
      }
      return settled;
    },

    stop(): void {
      clearTimeout(timer);
      marks.stop();
    },
  };
}

/** Where something happened to a message. */
function roomsOf(action: WorkspaceAction): string[] {
  return action.type === 'event' && isMessageChange(action.event) ? [subjectOf(action.event).roomId] : [];
}
