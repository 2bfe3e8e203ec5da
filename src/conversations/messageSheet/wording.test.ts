/*
 * Checks the wording of to-do titles and of the warning before a deletion.
 */
import { message } from '#/core/workspace/fixtures';
import { deletionWarning, todoTitle } from './wording';

// In the last case the emoji takes two UTF-16 units, the 199th and 200th. With "…" added it no
// longer fits into 200, so it goes whole, along with the space before it.
test.each([
  ['  Call **Mira**\n\nabout `fog`  ', 'Call Mira about fog'],
  ['```\nnpm test\n```', 'Follow up'],
  ['', 'Follow up'],
  [`${'a'.repeat(197)} 🎉 ${'a'.repeat(100)}`, `${'a'.repeat(197)}…`],
])('a to-do from %j', (body, title) => expect(todoTitle(body)).toBe(title));

const file = { id: 'f', name: 'a.txt', url: '', size: 1, contentType: 'text/plain' };

// The last case is a reply, so its replyCount is ignored.
test.each([
  [{}, "It's deleted for everyone. This can't be undone."],
  [
    { attachments: [file], replyCount: 2 },
    "It's deleted for everyone, with its files. Its thread's replies stay. This can't be undone.",
  ],
  [{ parentId: 'root', replyCount: 2 }, "It's deleted for everyone. This can't be undone."],
])('deleting a message with %j', (fields, warning) =>
  expect(deletionWarning(message('m', 0, fields))).toBe(warning),
);
