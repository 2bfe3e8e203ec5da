import type { Clip, MessageRecord, Reaction, SystemRecord } from '#/core/records/messages';
import { queuePast } from '../agents/past';
import { seatOf } from '../conversations/conversations';
import { attachmentOf, bind, storeFile } from '../files/files';
import { storeBytes } from '../files/store';
import { addMessage, type NewMessage } from '../messages/posting';
import type { Conversation, Space } from '../state/space';
import { contentOf, voiceOf } from './contents';

/**
 * Writes a conversation's past from a script:
 *
 *     == 3 workdays ago
 *     09:12 ana: Morning! The map is ready. {file map.png} {👍 ben cleo} {pin ana}
 *       09:20 ben: An indented line replies to the message above.
 *       | A line that begins with "|" goes on with the one before.
 *     10:15 ben: {voice idea.mp3} {video tour.webm 4}
 *     == today
 *     -2h10 cleo: Today's times count back from the newest message. {id idea}
 *     == unread
 *     -5m ben: What nobody but its author has read yet.
 */
export function playScript(space: Space, conversation: Conversation, script: string): void {
  let day = 0;
  let root: MessageRecord | null = null;
  let readUpTo: string | null = null;
  for (const line of joined(script)) {
    const heading = /^==\s*(?:(\d+) workdays? ago|(today)|(unread))/.exec(line.trim());
    if (heading) {
      if (heading[3]) readUpTo = conversation.messages.at(-1)?.createdAt ?? null;
      else day = Number(heading[1] ?? 0);
      continue;
    }
    const parts = /^(\s*)(\S+) ([\w-]+): ([\s\S]*)$/.exec(line);
    if (!parts) throw new Error(`This line of the seed says nothing: ${line}`);
    const [, indent = '', time = '', handle = '', text = ''] = parts;
    const createdAt = momentOf(space.world.clock.now(), day, time);
    const message = say(space, conversation, { handle, text, createdAt, root: indent ? root : null });
    if (!indent) root = message;
    // Whoever writes has seen what stands above.
    const author = message.authorMemberId ?? '';
    if (conversation.record.memberIds.includes(author)) seatOf(conversation, author).lastReadAt = createdAt;
  }
  const newest = conversation.messages.at(-1)?.createdAt ?? null;
  for (const memberId of conversation.record.memberIds) {
    const seat = seatOf(conversation, memberId);
    const read = readUpTo ?? newest;
    if (!seat.lastReadAt || (read && seat.lastReadAt < read)) seat.lastReadAt = read;
  }
}

function joined(script: string): string[] {
  const lines: string[] = [];
  for (const line of script.split('\n').filter((one) => one.trim())) {
    const more = /^\s*\| ?(.*)$/.exec(line);
    if (more && lines.length > 0) lines[lines.length - 1] += `\n${more[1]}`;
    else lines.push(line);
  }
  return lines;
}

const HOUR_MS = 3600_000;

/** How far today's talk reaches back. */
const TODAY_MS = 6.5 * HOUR_MS;

/**
 * "09:12" on a day so many workdays back, or "-2h10" and "-5m" before the newest message. The team works
 * from half past seven to seven: whoever starts the demo at night finds the talk of the day before, and a
 * day that is still young holds all of it, closer together.
 */
export function momentOf(now: number, workdaysAgo: number, time: string): string {
  const newest = newestAt(now);
  const ago = /^-(?:(\d+)h)?(\d+)?m?$/.exec(time);
  if (ago) {
    const sinceStart = newest - timeOn(newest, 7, 30);
    const wanted = (Number(ago[1] ?? 0) * 60 + Number(ago[2] ?? 0)) * 60_000;
    return new Date(newest - Math.round(wanted * Math.min(1, sinceStart / TODAY_MS))).toISOString();
  }
  const [hours = 0, minutes = 0] = time.split(':').map(Number);
  return new Date(timeOn(workdayBefore(newest, workdaysAgo), hours, minutes)).toISOString();
}

function newestAt(now: number): number {
  if (now < timeOn(now, 9)) return timeOn(workdayBefore(now, 1), 19);
  return Math.min(now, timeOn(now, 19));
}

function workdayBefore(moment: number, count: number): number {
  const date = new Date(moment);
  for (let left = count; left > 0; ) {
    date.setDate(date.getDate() - 1);
    if (date.getDay() % 6 !== 0) left -= 1;
  }
  return date.getTime();
}

function timeOn(day: number, hours: number, minutes = 0): number {
  return new Date(day).setHours(hours, minutes, 0, 0);
}

interface Line {
  handle: string;
  text: string;
  createdAt: string;
  root: MessageRecord | null;
}

function say(
  space: Space,
  conversation: Conversation,
  { handle, text, createdAt, root }: Line,
): MessageRecord {
  const author = space.byHandle(handle);
  if (!author) throw new Error(`Nobody in the seed is called ${handle}.`);
  const marks = [...text.matchAll(/\s*\{([^}]+)\}/g)].map(([, mark = '']) => mark.split(' '));
  const of = (kind: string) => marks.filter(([first]) => first === kind).map(([, ...rest]) => rest);
  const store = (name = '', clip?: Clip) =>
    storeFile(space, contentOf(name), {
      id: `file_${name.replace(/\W+/g, '-')}`,
      uploadedBy: author.id,
      createdAt,
      roomId: conversation.record.id,
      clip,
    });
  const stored = [
    ...of('file').map(([name]) => store(name)),
    ...of('voice').map(([name = '']) => store(name, voiceOf(name))),
    ...of('video').map(([name, seconds]) =>
      store(name, {
        kind: 'video_clip',
        durationMs: Number(seconds) * 1000,
        waveform: [],
        transcript: null,
        posterUrl: storeBytes(space.world, contentOf('crossing.png')),
      }),
    ),
  ];
  const [id] = of('id');
  const place = conversation.record.id.split('_').pop();
  const reactions = marks.flatMap(([emoji = '', ...handles]): Reaction[] =>
    /^[a-z]+$/.test(emoji)
      ? []
      : [{ emoji, memberIds: handles.flatMap((one) => space.byHandle(one)?.id ?? []) }],
  );
  const message = addMessage(space, conversation, {
    id: `msg_${id?.[0] ?? `${place}-${conversation.messages.length + 1}`}`,
    body: text.replace(/\s*\{[^}]+\}/g, '').trim(),
    authorMemberId: author.id,
    parentId: root?.id ?? null,
    createdAt,
    ...(stored.length > 0 ? { attachments: stored.map(attachmentOf) } : {}),
    ...(reactions.length > 0 ? { reactions } : {}),
  });
  bind(stored, message);
  for (const [by = handle] of of('pin')) {
    message.pinned = true;
    const pinnedBy = space.byHandle(by)?.id ?? author.id;
    conversation.pins.push({ messageId: message.id, pinnedBy, pinnedAt: createdAt });
  }
  if (author.kind === 'agent') queuePast(space, conversation, message);
  return message;
}

/** Puts a message that no script can write in its place among the others. */
export function insert(
  space: Space,
  roomId: string,
  message: NewMessage & Pick<MessageRecord, 'createdAt'>,
): MessageRecord {
  const conversation = space.conversations.get(roomId);
  if (!conversation) throw new Error(`The seed has no ${roomId}.`);
  const newest = conversation.messages.at(-1)?.createdAt ?? '';
  const added = addMessage(space, conversation, message);
  // Whoever had read everything has read this, too.
  for (const seat of conversation.seats.values()) {
    if (seat.lastReadAt && seat.lastReadAt >= newest && seat.lastReadAt < added.createdAt) {
      seat.lastReadAt = added.createdAt;
    }
  }
  conversation.messages.sort((a, b) => a.createdAt.localeCompare(b.createdAt));
  return added;
}

/** Puts a record of something that happened among the messages. */
export function insertEvent(
  space: Space,
  roomId: string,
  createdAt: string,
  body: string,
  system: SystemRecord,
): MessageRecord {
  const name = `msg_${system.event}-${roomId.split('_').pop()}`;
  let id = name;
  for (let n = 2; space.messages.has(id); n++) id = `${name}-${n}`;
  return insert(space, roomId, { id, kind: 'system', createdAt, body, system });
}
