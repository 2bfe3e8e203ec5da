import type { RoomRef } from './rooms';

/** What the texts of messages may refer to in the active workspace. Handles are in lower case. */
export interface MentionLookup {
  kind(handle: string): 'human' | 'agent' | undefined;
  name(handle: string): string | undefined;
  /** The user's own handle. */
  me: string | undefined;
  /** By the id when there is such a room, else by the name in lower case. */
  room(name: string, id?: string): RoomRef | undefined;
}

let lookup: MentionLookup = {
  kind: () => undefined,
  name: () => undefined,
  me: undefined,
  room: () => undefined,
};

export function setMentionLookup(next: MentionLookup): void {
  lookup = next;
}

export function mentionKind(handle: string): 'human' | 'agent' | 'me' | undefined {
  const kind = lookup.kind(handle);
  return kind === 'human' && handle === lookup.me ? 'me' : kind;
}

/** People are called by their name, agents by their handle. */
export function mentionLabel(handle: string): string {
  return (lookup.kind(handle) === 'human' && lookup.name(handle)) || handle;
}

export function findRoom(name: string, id?: string): RoomRef | undefined {
  return lookup.room(name, id);
}

/** Whether `text` calls on `handle`: "hi @ana" and "(@Ana)" do; "x@ana" and "@ana-b" don't. */
export function mentionsHandle(text: string, handle: string): boolean {
  if (!handle) return false;
  const body = text.toLowerCase();
  const call = `@${handle.toLowerCase()}`;
  for (let at = body.indexOf(call); at >= 0; at = body.indexOf(call, at + 1)) {
    const before = body.charAt(at - 1);
    const after = body.charAt(at + call.length);
    if (!/[\w@]/.test(before) && !/[\w-]/.test(after)) return true;
  }
  return false;
}
