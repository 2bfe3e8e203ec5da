/*
 * Checks the one-line preview of a newest message, with Ana as the reader. Each case overrides a
 * few fields of a text message by Ben and of a room, then names the expected line.
 */
import type { ConversationRecord, LatestPreview } from '#/core/records/conversations';
import { minute, person, room } from '#/core/workspace/fixtures';
import { latestLine } from './latest';

const ben = person('ben', { displayName: 'Ben Okafor' });

const preview = (fields: Partial<LatestPreview>): LatestPreview => ({
  roomId: 'r',
  messageId: 'm',
  authorMemberId: 'ben',
  parentId: null,
  body: '**Ferry** is in',
  createdAt: minute(0),
  files: 0,
  clip: null,
  ...fields,
});

/**
 * Without memberIds of its own, this relies on the fixture's list having at most two members, so
 * the author's name is dropped.
 */
const direct: Partial<ConversationRecord> = { kind: 'dm' };
/**
 * Three members is the first size past that limit, so the name comes back.
 */
const group: Partial<ConversationRecord> = { kind: 'dm', memberIds: ['ana', 'ben', 'cleo'] };
/**
 * 65,000 ms are 1 minute and 5 seconds, hence 1:05 below.
 */
const clip = { kind: 'audio_clip', durationMs: 65_000 } as const;

test.each<[string, Partial<LatestPreview>, Partial<ConversationRecord>, string | undefined]>([
  ['in a room', {}, {}, 'Ben: Ferry is in'],
  ['from the other of two', {}, direct, 'Ferry is in'],
  ['one’s own', { authorMemberId: 'ana' }, direct, 'You: Ferry is in'],
  ['of a relay', { authorMemberId: null }, {}, 'Ferry is in'],
  ['in a group', {}, group, 'Ben: Ferry is in'],
  ['a voice clip', { body: '', clip }, direct, '🎙 Voice message 1:05'],
  ['a video', { body: '', clip: { ...clip, kind: 'video_clip' } }, {}, 'Ben: 🎬 Video message 1:05'],
  ['one file', { body: '', files: 1 }, {}, 'Ben: 📎 Sent a file'],
  ['two files', { body: '', files: 2 }, direct, '📎 Sent 2 files'],
  ['nothing', { body: '' }, {}, undefined],
])('the newest message %s', (_, latest, fields, line) => {
  expect(latestLine(preview(latest), 'ana', ben, room('r', fields))).toBe(line);
});
