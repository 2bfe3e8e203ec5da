import type { AccessSet } from '#/core/records/inbox';
import type { Member } from '#/core/records/workspace';
import type { Conversation, Space } from '../state/space';

/*
 * What a request wants of an agent besides an answer. The demo's agents go by its words:
 *
 *     Compare ~/books/march with https://rates.example       read access
 *     Update ~/books/march and run `make books`              access to change files, and a command
 *     Ask Ben whether the lift works again                   a question to a teammate
 *     Post in #general: the lift works again                 a message somewhere else
 *     Forward this to #support
 */

const CHANGES = /\b(add|change|correct|delete|edit|fix|rename|save|sort|tidy|update|write)\b/i;

/** The agent reads in its own folder without asking. */
export function accessIn(request: string, ownFolder: string | null = null): AccessSet {
  const all = (pattern: RegExp) => [
    ...new Set(Array.from(request.matchAll(pattern), ([, part = '']) => part)),
  ];
  const edit = CHANGES.test(request);
  return {
    folders: all(/(~\/[\w/-]+(?:\.\w+)?)/g)
      .map((path) => ({ path, edit }))
      .filter(({ path }) => edit || !ownFolder || !`${path}/`.startsWith(`${ownFolder}/`)),
    commands: all(/`([^`\n]+)`/g).map((command) => `Bash(${command}:*)`),
    web: all(/https?:\/\/([\w.-]*\w)/g),
  };
}

export function questionIn(
  space: Space,
  request: string,
  asker: Member,
): { target: Member; question: string } | null {
  const [, name = '', rest = ''] = /\bask @?([\p{L}\w-]+),? (?!@)(.+)$/isu.exec(request) ?? [];
  const wanted = name.toLowerCase();
  const target = [...space.members.values()].find(
    ({ kind, handle, displayName }) =>
      kind === 'human' && (handle === wanted || displayName.toLowerCase().split(' ')[0] === wanted),
  );
  if (!target || target.id === asker.id) return null;
  const [first] = asker.displayName.split(' ');
  const text = rest.trim().replace(/[.?!]+$/, '');
  const isIndirect = /^(if|whether|what|when|where|which|who|why|how)\b/i.test(text);
  return { target, question: isIndirect ? `${first} would like to know ${text}.` : `${first} asks ${text}.` };
}

export interface PostElsewhere {
  room: string;
  /** Null forwards what stands above the request. */
  body: string | null;
}

export function postIn(request: string): PostElsewhere | null {
  const forward = /\bforward (?:this|that|it) to #([\w-]+)/i.exec(request);
  if (forward) return { room: forward[1] ?? '', body: null };
  const post = /\b(?:post|say|announce|write) (?:in|to) #([\w-]+)\s*:\s*(.+)$/is.exec(request);
  return post ? { room: post[1] ?? '', body: post[2]?.trim() ?? '' } : null;
}

export function roomCalled(space: Space, name: string): Conversation | undefined {
  return [...space.conversations.values()].find(
    ({ record }) => record.kind === 'room' && record.name?.toLowerCase() === name.toLowerCase(),
  );
}
