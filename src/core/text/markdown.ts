import { Marked, type Token, type Tokens } from 'marked';
import { BoundedTokenizer } from './boundedTokenizer';
import { findRoom, mentionKind } from './mentions';
import type { RoomRef } from './rooms';

export type { Token, Tokens } from 'marked';

export interface MentionToken {
  type: 'mention';
  raw: string;
  /** Lower case. */
  handle: string;
}

export interface RoomMentionToken {
  type: 'roomMention';
  raw: string;
  room: RoomRef;
}

export interface CustomEmojiToken {
  type: 'customEmoji';
  raw: string;
  /** Without the colons; the workspace may lack such an emoji. */
  name: string;
}

/** "@room" and its synonyms, in a message that calls on everyone. */
export interface RoomAllToken {
  type: 'roomAll';
  raw: string;
  word: string;
}

/** The tokens that messages have besides those of Markdown. */
export type ReferenceToken = MentionToken | RoomMentionToken | CustomEmojiToken | RoomAllToken;

export interface LexOptions {
  /** The message calls on everyone in the conversation. */
  roomMention?: boolean;
  /** The rooms that the message says it refers to. */
  rooms?: { id: string; name: string }[];
}

const SIGNS = ['@', '#', ':'];

/** Where a reference could begin. */
const START = /(?<![\w@])@[A-Za-z0-9]|(?<![\w#&/=?])#[A-Za-z0-9]|:[a-z0-9_-]{2,32}:/;

/** How many characters a search for the next reference covers. */
const REACH = 400;

const HANDLE = /^@([a-z0-9][\w-]{0,31})/i;
const ROOM = /^#([a-z0-9][a-z0-9-]{0,39})(?![\w-])/i;
/** Not the ":https:" of "docs:https://…". */
const EMOJI = /^:([a-z0-9_-]{2,32}):(?!\/\/)/;
const EVERYONE = /^@(room|channel|all|everyone|here)(?![\w-])/i;

/** The options of the call in progress: the lexer has no way to hand them to its rules. */
let options: LexOptions = {};

const tokenizer = new BoundedTokenizer();

const marked = new Marked({
  gfm: true,
  breaks: true,
  extensions: [
    {
      name: 'reference',
      level: 'inline',
      start: textEnd,
      tokenizer: (source, before) => reference(source, before.at(-1)?.raw.at(-1) ?? ''),
    },
  ],
});

marked.setOptions({ tokenizer });

/** Longer texts are data that somebody pasted, and would take the lexer minutes. */
const LONGEST = 100_000;

/** The lexer looks at the rest of a line anew for each mark that it begins with. */
const OVERMARKED = /^(?:[ \t]*(?:[*+-]|\d{1,9}[.)]|>)(?=[ \t>])){100}/m;

/**
 * `addresses` tell where links lead, as in "[1]: https://…", for a text that was cut off before it says so.
 */
export function lexMarkdown(text: string, callOptions: LexOptions = {}, addresses = ''): Token[] {
  if (text.length > LONGEST || OVERMARKED.test(text)) return unread(text);
  options = callOptions;
  tokenizer.startAnew(text.length);
  try {
    return marked.lexer(addresses ? `${addresses}\n\n${text}` : text);
  } catch {
    return unread(text);
  } finally {
    options = {};
  }
}

function unread(text: string): Token[] {
  // Screens decode signs that are written as in HTML, so "&" has to be written so, too.
  const plain: Tokens.Text = { type: 'text', raw: text, text: text.replaceAll('&', '&amp;') };
  return [{ type: 'paragraph', raw: text, text, tokens: [plain] }];
}

/**
 * Where the lexer should end a piece of plain text, to try for a reference there. It asks anew for each
 * piece, so a search through the whole rest would take seconds on a long message. The lexer joins the
 * pieces that end early.
 */
function textEnd(source: string): number {
  const ahead = source.slice(0, REACH);
  const found = SIGNS.some((sign) => ahead.includes(sign)) ? ahead.search(START) : -1;
  if (found >= 0 || source.length <= REACH) return found;
  const blank = ahead.lastIndexOf(' ');
  return blank > 0 ? blank : REACH;
}

/** `before` is the one character that stands before `source`, if any. */
function reference(source: string, before: string): ReferenceToken | undefined {
  switch (source[0]) {
    case '@':
      // A member may be called "all" or "here": then that member is meant.
      return mention(source, before) ?? everyone(source, before);
    case '#':
      return room(source, before);
    case ':':
      return customEmoji(source);
    default:
      return undefined;
  }
}

function mention(source: string, before: string): MentionToken | undefined {
  const [raw, name] = HANDLE.exec(source) ?? [];
  if (!raw || !name || /[\w@]/.test(before)) return;
  const handle = name.toLowerCase();
  if (mentionKind(handle)) return { type: 'mention', raw, handle };
  return undefined;
}

function everyone(source: string, before: string): RoomAllToken | undefined {
  if (!options.roomMention || /[\w@/.+-]/.test(before)) return;
  const [raw, word] = EVERYONE.exec(source) ?? [];
  if (raw && word) return { type: 'roomAll', raw, word: word.toLowerCase() };
  return undefined;
}

function room(source: string, before: string): RoomMentionToken | undefined {
  const [raw, written] = ROOM.exec(source) ?? [];
  if (!raw || !written || /[\w#&/=?]/.test(before)) return;
  const name = written.toLowerCase();
  const id = options.rooms?.find((named) => named.name.toLowerCase() === name)?.id;
  const found = findRoom(name, id);
  if (found) return { type: 'roomMention', raw, room: found };
  return undefined;
}

function customEmoji(source: string): CustomEmojiToken | undefined {
  const [raw, name] = EMOJI.exec(source) ?? [];
  if (raw && name) return { type: 'customEmoji', raw, name };
  return undefined;
}

/**
 * Code means what it says: an agent that asks for "rm build/*" isn't after "build/". So its signs become
 * other characters until the marks are gone.
 */
const ASIDE = 0xe000;

const shift = (by: number) => (sign: string) => String.fromCharCode(sign.charCodeAt(0) + by);

/** One line without the marks of Markdown, for previews. A message may have come without a text. */
export function plainText(markdown: string | null | undefined): string {
  if (!markdown) return '';
  return (
    markdown
      .replace(/```[\s\S]*?```/g, ' ')
      .replace(/`([^`]+)`/g, (_, code: string) => code.replace(/[*_~#>|[\]()]/g, shift(ASIDE)))
      .replace(/\[([^[\]]+)\]\((?:[^()]|\([^()]*\))*\)/g, '$1')
      .replace(/[>|]|\*{2,}|~{2,}/g, '')
      // A single sign stands for itself, as in "~/letters" and "build/*".
      .replace(/~(?=\S)([^~]*[^~\s])~/g, '$1')
      .replace(/\*(?=\S)([^*]*[^*\s])\*/g, '$1')
      // Not so the mark of a list, nor one whose other half was cut off.
      .replace(/^[ \t]*\*(?=[ \t])|(?<![^\s(["'])\*(?=[\p{L}\p{N}])/gmu, '')
      // The names of files and rooms keep their signs: "my_file", "#general".
      .replace(/(?<![\p{L}\p{N}])_+|_+(?![\p{L}\p{N}])/gu, '')
      .replace(/#+(?![\p{L}\p{N}])/gu, '')
      .replace(/\s+/g, ' ')
      .replace(/[\uE000-\uE07F]/g, shift(-ASIDE))
      .trim()
  );
}
