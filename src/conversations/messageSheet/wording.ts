import type { MessageRecord } from '#/core/records/messages';
import { shorten } from '#/core/text/format';
import { plainText } from '#/core/text/markdown';

const TITLE_MAX = 200;

/** What a to-do that is made from a message is called. */
export function todoTitle(body: string): string {
  return shorten(plainText(body), TITLE_MAX) || 'Follow up';
}

/** What a person is told before they delete a message. */
export function deletionWarning({ attachments, parentId, replyCount }: MessageRecord): string {
  return [
    attachments?.length ? "It's deleted for everyone, with its files." : "It's deleted for everyone.",
    !parentId && replyCount ? "Its thread's replies stay." : '',
    "This can't be undone.",
  ]
    .filter(Boolean)
    .join(' ');
}
