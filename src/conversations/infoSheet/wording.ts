import type { ConversationRecord } from '#/core/records/conversations';
import { dayLabel } from '#/core/text/format';

/** A day inside a sentence: "today", "yesterday", "Monday", "Mar 2". */
export function dayInSentence(time: string | null | undefined, today: Date): string {
  const label = dayLabel(time, today);
  return label === 'Today' || label === 'Yesterday' ? label.toLowerCase() : label;
}

/** "Created by you today · everyone who joins the workspace joins it"; `who` is its creator, if it has one. */
export function creationLine(
  { createdAt, autoJoin }: ConversationRecord,
  who: string | undefined,
  today: Date,
): string {
  const day = dayInSentence(createdAt, today);
  const when = day === '' || day === 'today' || day === 'yesterday' ? day : `on ${day}`;
  const made = who ? `Created by ${who}` : 'Created with the workspace';
  const joined = autoJoin ? ' · everyone who joins the workspace joins it' : '';
  return `${made} ${when}`.trimEnd() + joined;
}
