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

/** Whom a text calls on, in lower case: "hi @ana" and "(@Ana)" call "ana"; "x@ana" and "@ana-b" don't. */
export function calledHandles(text: string): Set<string> {
  if (!text.includes('@')) return new Set();
  const calls = text.toLowerCase().matchAll(/(?<![\w@])@([\w-]+)/g);
  return new Set(Array.from(calls, ([, handle = '']) => handle));
}

export function mentionsHandle(text: string, handle: string): boolean {
  return calledHandles(text).has(handle.toLowerCase());
}
