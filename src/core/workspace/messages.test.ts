/*
 * Pins down what a person may do with a message and how its labels read, largely as tables with
 * one row per rule. The rows on abilities change a few fields of a message that 'ana' wrote at
 * minute 0, and the clock is passed in, so no result hangs on the real time. Only the read
 * positions outlive a call: they sit in a map shared by the whole module.
 */
import type { ConversationRecord } from '#/core/records/conversations';
import type { MessageRecord } from '#/core/records/messages';
import { message, minute, room, workspace } from './fixtures';
import {
  canDelete,
  deleteTimeLeft,
  editToSend,
  isGone,
  itemText,
  messageAbilities,
  noteReadPosition,
  readPosition,
  timeLeftLabel,
  updateReaches,
} from './messages';

const own = (fields: Partial<MessageRecord> = {}) => message('m', 0, { authorMemberId: 'ana', ...fields });
const at = (minutes: number) => Date.parse(minute(minutes));

// The expected names stand in the order in which `messageAbilities` builds its object, so moving a
// key there breaks these rows. A watcher's note keeps `delete`, as `canDelete` doesn't ask about
// `observerNote`. `canPost: false` keeps it too: of the conversation's fields, only `archivedAt`
// blocks it.
test.each<[string, Partial<MessageRecord>, Partial<ConversationRecord>, string]>([
  ['own', {}, {}, 'react reply edit delete pin copy askAgent personal'],
  ['of somebody else', { authorMemberId: 'ben' }, {}, 'react reply pin copy askAgent personal'],
  ['a card', { poll: {} as never }, {}, 'react reply pin copy askAgent personal'],
  ['a task', { blocks: [{ type: 'task' } as never] }, {}, 'react reply pin copy askAgent personal'],
  ['a note of a watcher', { observerNote: true }, {}, 'delete pin copy personal'],
  ['archived', {}, { archivedAt: 'then' }, 'copy personal'],
  ['watching', {}, { canPost: false }, 'delete copy personal'],
  ['in an agent chat', {}, { kind: 'agent' }, 'react edit delete pin copy personal'],
  ['deleted', { deleted: true }, {}, 'reply'],
  ['deleted, in an agent chat', { deleted: true }, { kind: 'agent' }, ''],
  ['without text', { body: ' ' }, {}, 'react reply edit delete pin askAgent personal'],
])('%s: %s', (_, fields, conversation, expected) => {
  const abilities = messageAbilities(own(fields), room('general', conversation), 'ana', {
    canEdit: true,
    deleteMinutes: 15,
    now: at(1),
  });
  const able = Object.entries(abilities).filter(([, able]) => able);
  expect(able.map(([name]) => name).join(' ')).toBe(expected);
});

// At 14 minutes 60,000 ms are left; at 15 exactly 0, which no longer counts. A window of 0 or none
// at all switches deleting off, even at the very moment of writing.
test.each([
  [15, 14, true],
  [15, 15, false],
  [0, 0, false],
  [undefined, 0, false],
])('a window of %s minutes, %i later', (minutes, later, expected) =>
  expect(canDelete(own(), 'ana', minutes, at(later))).toBe(expected),
);

test('the time left to delete', () => {
  const left = deleteTimeLeft(own(), 15, at(14));
  expect([timeLeftLabel(left), timeLeftLabel(left - 1)]).toEqual(['1 min left', 'under a minute left']);
});

// A deleted reply goes even with a `replyCount`: only a root has to hold its thread together.
test.each([
  [{ deleted: true }, true],
  [{ deleted: true, replyCount: 1 }, false],
  [{ deleted: true, replyCount: 1, parentId: 'root' }, true],
  [{}, false],
])('%j: gone is %s', (fields, expected) => expect(isGone(own(fields))).toBe(expected));

test.each([
  ['old', ' old ', null],
  ['old', ' ', null],
  ['old', ' new ', 'new'],
])('"%s" edited to "%s"', (before, after, expected) => expect(editToSend(before, after)).toBe(expected));

// In the first row `notifyChosen` is missing, and that counts as chosen: only an explicit false
// lets a service through below "all".
test.each([
  ['github', {}, false],
  ['github', { notifyChosen: false }, true],
  ['custom', { notifyChosen: false }, false],
  ['custom', { notify: 'all' }, true],
  ['github', { notify: 'off', notifyChosen: false }, false],
  ['github', { kind: 'dm', notify: 'all' }, false],
] as const)('a post of "%s" in %j', (kind, fields, expected) => {
  const post = message('m', 0, { bot: { id: 'b', name: 'Bot', kind } });
  expect(updateReaches(post, room('general', fields))).toBe(expected);
});

test('the read position stays that of the last unread messages, for each person', () => {
  const reading = (userId: string) => ({
    account: { server: 'https://atlas.example', userId },
    state: { workspace },
  });
  noteReadPosition(reading('ana'), room('general', { unread: 2, lastReadAt: 'then' }));
  // Nothing is unread here, so the call returns early and 'later' doesn't replace 'then'.
  noteReadPosition(reading('ana'), room('general', { lastReadAt: 'later' }));
  expect(readPosition(reading('ana'), 'general')).toBe('then');
  expect(readPosition(reading('ben'), 'general')).toBeUndefined();
});

test('a message without words is told by its files', () => {
  const file = { id: 'f', name: 'map.png', url: '', size: 1, contentType: 'image/png' };
  // One clip among the files is enough for 'Sent a recording', whatever their number.
  const clip = { ...file, clip: { kind: 'audio_clip' as const, durationMs: 1 } };
  const text = (body: string, attachments: (typeof file)[]) => itemText({ body, attachments });
  expect([
    text(' Look ', [file]),
    text(' ', [file]),
    text('', [file, file]),
    text('', [file, clip]),
    text('', []),
  ]).toEqual(['Look', 'Sent map.png', 'Sent 2 files', 'Sent a recording', '']);
});
