/*
 * Composes the texts of private answers by fixed rules: patterns choose a draft reply, first
 * sentences make up a summary, and a phrase table supplies translations. Nothing here changes the
 * space or the messages.
 */
import type { MessageRecord } from '#/core/records/messages';
import { shorten } from '#/core/text/format';
import { plainText } from '#/core/text/markdown';
import type { Space } from '../state/space';
import { translationsOf } from './translations';

const authorOf = (space: Space, { authorMemberId, bot }: MessageRecord) =>
  space.members.get(authorMemberId ?? '')?.displayName.split(' ')[0] ?? bot?.name ?? 'Somebody';

/** A reply that a person might send as it stands. */
export function draftReply(space: Space, message: MessageRecord): string {
  const name = authorOf(space, message);
  const text = plainText(message.body);
  // The tests run in order and the first hit wins: "Thanks, can you send it?" is answered as
  // thanks, although it also matches the two tests below.
  if (/\b(thanks|thank you)\b/i.test(text)) return `Any time, ${name}!`;
  if (/\b(can|could|may|would) (i|we|you)\b/i.test(text))
    return `Yes, ${name}, let's do that. I'll see to it today.`;
  if (text.includes('?')) return `Good question, ${name}. I'll find out and tell you here this afternoon.`;
  return `Thanks, ${name}! That's good to know.`;
}

/** The gist of what each one wrote. */
export function inShort(space: Space, messages: MessageRecord[]): string {
  const lines = messages.map((message) => `- **${authorOf(space, message)}**: ${gistOf(message)}`);
  // Seven messages give five lines and "- and 2 more".
  return [...lines.slice(0, 5), ...(lines.length > 5 ? [`- and ${lines.length - 5} more`] : [])].join('\n');
}

function gistOf({ body, attachments = [] }: MessageRecord): string {
  // Whitespace is collapsed first so that a line break after a full stop also splits. The
  // lookbehind keeps the punctuation: "Done. What next?" gives "Done."
  const [first = ''] = plainText(body)
    .replace(/\s+/g, ' ')
    .split(/(?<=[.!?]) /);
  // A message without text is described by its attachments' names, or as a card when it has none.
  return shorten(first, 140) || `sent ${attachments.map(({ name }) => name).join(', ') || 'a card'}`;
}

/** What has no translation stays as it was written. Null when that is everything. */
export function translated(messages: MessageRecord[], language: string): string | null {
  const known = translationsOf(language);
  if (!messages.some(({ body }) => known.has(body))) return null;
  return messages.map(({ body }) => known.get(body) ?? body).join('\n\n');
}
