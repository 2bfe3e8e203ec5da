/*
 * Joins the poll stored in a message to its live state and draws it: usePoll supplies the current
 * poll, the picks and the actions, and the workspace tells who is looking and who closed it.
 */
import type { MessageRecord } from '#/core/records/messages';
import type { Poll } from '#/core/records/polls';
import { firstName } from '#/core/text/format';
import { useWorkspaceValue } from '#/core/workspace/context';
import { PollView } from './pollView';
import { usePoll } from './usePoll';

/** The poll of a message, as it stands now. */
export function PollCard({ message, poll: sent }: { message: MessageRecord; poll: Poll }) {
  const { poll, ...state } = usePoll(message, sent);
  // Reads the poll from usePoll, not the sent one, so a closing just answered by the server
  // already brings its closer's name.
  const { asker, closedByName } = useWorkspaceValue(({ me, displayName }) => ({
    asker: message.authorMemberId === me.id,
    closedByName: poll.closedBy ? firstName(displayName(poll.closedBy)) : null,
  }));
  return <PollView poll={poll} asker={asker} closedByName={closedByName} {...state} />;
}
