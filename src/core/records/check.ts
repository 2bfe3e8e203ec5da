import type { AgentInfo } from './agents';
import type { ConversationRecord, ConversationUpdate, LatestPreview } from './conversations';
import type { MessageRecord, Pin, SearchHit, Thread } from './messages';
import type { Approval, InterruptedRun, Run } from './runs';
import type { CustomEmoji, Gateway, Me, Member, User, Workspace, WorkspaceSummary } from './workspace';

/*
 * What a record must have so that none of its readers fails: on a phone one failure ends the app. Whatever
 * enters goes through here, be it from the socket, an answer or the phone's storage. What readers do without
 * isn't asked for, and what a newer server adds stays.
 */

/** The value as its readers need it, or undefined when it isn't one. A whole value comes back as it is. */
export type Check<T> = (value: unknown) => T | undefined;

export const text: Check<string> = (value) => (typeof value === 'string' ? value : undefined);
export const number: Check<number> = (value) => (typeof value === 'number' ? value : undefined);
/** For values that the app only passes on. */
export const asGiven: Check<unknown> = (value) => value;
/** One of a few words, or one that only newer servers know. */
export const word = <T extends string>(value: unknown) => text(value) as T | undefined;

/** A value that fails the check becomes `otherwise`. */
export function orElse<T, E>(check: Check<T>, otherwise: E): Check<T | E> {
  return (value) => check(value) ?? otherwise;
}

/** A list without what doesn't belong in it. */
export function listOf<T>(check: Check<T>): Check<T[]> {
  const isWhole = (item: unknown) => item !== undefined && check(item) === item;
  let last: unknown;
  let list: T[] = [];
  return (value) => {
    if (!Array.isArray(value)) return undefined;
    // A long answer that comes again is the same object, and needs no second check.
    if (value !== last) {
      list = value.every(isWhole) ? value : value.map(check).filter((item) => item !== undefined);
      last = value;
    }
    return list;
  };
}

type Checks<T> = { [K in keyof T]?: Check<T[K]> };

/** An object with at least these fields. An `optional` one that fails its check counts as missing. */
export function recordOf<T extends object>(
  fields: Checks<NoInfer<T>>,
  optional: Checks<NoInfer<T>> = {},
): Check<T> {
  // Thousands of records go through these checks, and a phone takes pairs apart slowly.
  const checks = Object.entries({ ...fields, ...optional }).map(([name, check]) => ({
    name,
    check: check as Check<unknown>,
  }));
  return (value) => {
    if (typeof value !== 'object' || value === null || Array.isArray(value)) return undefined;
    let record = value as Record<string, unknown>;
    for (const { name, check } of checks) {
      const held = record[name];
      const field = check(held);
      if (field === undefined && name in fields) return undefined;
      if (field !== held) record = { ...record, [name]: field };
    }
    return record as T;
  };
}

const anyRecord = recordOf<{ id: string }>({ id: text });
/** For the many records whose readers take everything but the id as it comes. */
export const withId = <T extends { id: string }>(value: unknown) => anyRecord(value) as T | undefined;

/** An object in which none of these is missing. */
export function withFields<T extends object>(names: readonly (keyof T & string)[]): Check<T> {
  return recordOf<T>(Object.fromEntries(names.map((name) => [name, present])) as object);
}
const present: Check<unknown> = (value) => value ?? undefined;

const name = orElse(text, '');
/** A list whose items aren't checked. Ids are many, and a wrong one only names nobody. */
const list = <T>(value: unknown) => (Array.isArray(value) ? (value as T[]) : undefined);
const ids = list<string>;

export const asMessage = recordOf<MessageRecord>(
  {
    id: text,
    roomId: text,
    parentId: orElse(text, null),
    body: orElse(text, ''),
    createdAt: text,
  },
  { attachments: list, reactions: list, replyAuthorIds: ids },
);
export const asThread = recordOf<Thread>({ root: asMessage, replies: listOf(asMessage) });
export const asPin = recordOf<Pin>({ messageId: text, message: asMessage });
export const asSearchHit = recordOf<SearchHit>({ roomId: text, message: asMessage });

/** A record that is laid over the one we hold: the person's own counters may be missing. */
export const asConversationUpdate = recordOf<ConversationUpdate>({ id: text, kind: word, memberIds: ids });
export const asConversation = recordOf<ConversationRecord>({
  id: text,
  kind: word,
  memberIds: ids,
  unread: orElse(number, 0),
  mentions: orElse(number, 0),
});
export const asLatest = recordOf<LatestPreview>({ roomId: text, messageId: text, body: name });

export const asMember = recordOf<Member>(
  { id: text, handle: name, displayName: name },
  { agent: recordOf<AgentInfo>({}, { maintainers: ids, shares: list, starters: ids, commandGroups: ids }) },
);
export const asGateway = recordOf<Gateway>({ id: text, name });
export const asWorkspace = recordOf<Workspace>({ id: text, name });
export const asSummary = recordOf<WorkspaceSummary>({ id: text, name });
export const asMe = recordOf<Me>({
  user: recordOf<User>({ id: text, name, email: name }),
  member: orElse(asMember, null),
  workspace: orElse(asWorkspace, null),
  workspaces: orElse(listOf(asSummary), []),
});
export const asEmoji = recordOf<CustomEmoji>({ id: text, name: text, url: text });

export const asRun = recordOf<Run>({
  id: text,
  roomId: text,
  activity: orElse(listOf(recordOf({ text: name })), []),
  permissions: orElse(listOf(recordOf({ id: text, deciderIds: orElse(ids, []) })), []),
});
export const asApproval = recordOf<Approval>({ run: asRun, text: name });
export const asInterruptedRun = recordOf<InterruptedRun>({ run: asRun, text: name });
