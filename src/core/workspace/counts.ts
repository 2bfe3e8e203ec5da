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

/** An answer may count a message before its event arrives. For this long we expect such late events. */
const OVERTAKEN = 2000;
/** How long the phone waits before it looks up doubtful counters: more doubts often follow the first. */
const CALM = 1000;
const LONGEST_CALM = 15_000;

export type Counts = ReturnType<typeof createCounts>;

/**
 * Keeps the counters of conversations right. As long as the phone misses no event, its own count is exact. An
 * answer isn't, if an event came meanwhile: nobody can tell whether the server had counted that one. So the
 * phone's count stands wherever something changed while the server answered. Where that can't be trusted
 * either, the phone asks the server again once things have calmed.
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

  /** `people` is how many hear of the same event: their phones look it up too. */
  const lookUpLater = (people?: number) => turns.take(lookUp, lookUpOnceCalm, people);

  function lookUpOnceCalm() {
    if (timer !== undefined) return;
    // We have only just asked, and there are doubts again: wait twice as long this time.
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
    /** The phone's counters of a conversation may be wrong: it asks the server. */
    doubt,
    lookUpLater,
    marks,

    /** Events were missed. */
    fallBehind(): void {
      doubtful = 'all';
      marks.fallBehind();
    },

    /** The phone has counted something that an answer may have counted already. */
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
        // After missed events, only the answer tells what is new in the room on screen: our own count is 0.
        if (onScreen && doubtful === 'all') noteReadPosition(store.parts(), record);
        if (sendMark) marks.send({ roomId: id, rootId: null });
        if (askAgain) open.add(id);
        if (held && !isSame(counters, countersOf(held))) corrected.set(id, Date.now());
        return isSame(counters, countersOf(record)) ? record : { ...record, ...counters };
      });

      const answered = new Set(answer.map(({ id }) => id));
      // Lost, archived, or joined while the server answered: only the next answer tells which.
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

/** The conversation whose messages an action has changed, if any. */
function roomsOf(action: WorkspaceAction): string[] {
  return action.type === 'event' && isMessageChange(action.event) ? [subjectOf(action.event).roomId] : [];
}
