/*
 * Builds the three notification choices for one conversation and hands them to `NotifyChoices`.
 * The levels and their order are the same everywhere; only the wording differs between rooms and
 * other conversations.
 */
import type { ConversationRecord } from '#/core/records/conversations';
import { mentionsLabel } from '#/core/workspace/messages';
import { isWatching } from '#/core/workspace/rules';
import { type NotifyChoice, NotifyChoices } from './notifyChoices';

/** What the person is notified about in a room or a direct message. */
export function NotifyLevel({ conversation }: { conversation: ConversationRecord }) {
  // Whatever isn't a room takes the other wording, and only there does watching change the text
  // for "Nothing".
  const room = conversation.kind === 'room';
  const choices: NotifyChoice[] = [
    { level: 'all', label: 'Every message' },
    {
      level: 'mentions',
      label: room ? mentionsLabel(conversation) : 'Only @mentions and agent replies',
      detail: 'Recommended',
    },
    {
      level: 'off',
      label: 'Nothing',
      detail:
        !room && isWatching(conversation)
          ? 'How watching starts: an unread dot, no push.'
          : "Muted. You'll still see unread counts.",
    },
  ];
  return <NotifyChoices conversation={conversation} choices={choices} done={() => 'Notifications updated'} />;
}
