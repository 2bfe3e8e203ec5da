/*
 * Holds the small views for events that are told in passing. Each takes the message, reads names
 * or wording from the workspace where it needs them, and hands the result to a shared frame:
 * EventLine, Note, SystemNote or Divider. AgentNote and EvaluationDivider share useNames for who
 * acted and on which agent.
 */
import { Text } from 'react-native';
import type { MessageRecord } from '#/core/records/messages';
import { firstName, formatMoment, formatTime } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Note } from '#/ui/controls/card';
import type { IconName } from '#/ui/icon';
import { type } from '#/ui/tokens';
import { findConversation } from '../lookup';
import { Divider } from '../messages/divider';
import { EventLine } from './eventLine';
import { SystemNote } from './systemNote';
import { agentScope, peopleWords } from './wording';

interface EventProps {
  message: MessageRecord;
}

export function QuietNote({ message, text }: EventProps & { text?: string }) {
  // The body stands in only when `text` is missing. An empty `text` is kept, and the next line
  // then draws nothing.
  const words = text ?? message.body;
  if (!words.trim()) return null;
  return (
    <EventLine lines={3} at={message.createdAt}>
      {words}
    </EventLine>
  );
}

export function PausedNotice({ message }: EventProps) {
  const time = formatTime(message.createdAt, useToday());
  // Non-breaking spaces hold a time such as "2:05 PM" together when the notice wraps.
  return (
    <Note tone="warn" icon="circle-alert" style={{ marginHorizontal: 16, marginVertical: 7 }}>
      {message.body}
      {'  '}
      <Text style={type.meta}>{time.replaceAll(' ', '\u00a0')}</Text>
    </Note>
  );
}

/**
 * An event without an entry gives undefined, and EventLine then leaves the icon out.
 */
const PEOPLE_ICONS = new Map<string, IconName>([
  ['people_added', 'user-plus'],
  ['people_removed', 'user-minus'],
  ['person_joined', 'arrow-right'],
  ['person_left', 'log-out'],
]);

export function PeopleNote({ message }: EventProps) {
  const { system } = message;
  // Read before the check for `system`, because a hook may not come after an early return.
  const words = useWorkspaceValue((workspace) => system && peopleWords(system, workspace));
  if (!system) return null;
  return (
    <EventLine icon={PEOPLE_ICONS.get(system.event)} lines={2} at={message.createdAt}>
      {words}
    </EventLine>
  );
}

export function AgentNote({ message }: EventProps) {
  const today = useToday();
  const { system, roomId } = message;
  const left = system?.event === 'agent_left';
  // The scope is worked out for an agent that joins, not for one that left. A conversation that
  // can't be found counts as no room.
  const { inRoom, scope } = useWorkspaceValue((workspace) => ({
    inRoom: findConversation(workspace, roomId)?.kind === 'room',
    scope: left || !system ? undefined : agentScope(system, workspace),
  }));
  return (
    <SystemNote
      {...useNames(message)}
      left={left}
      time={formatTime(message.createdAt, today)}
      room={inRoom}
      scope={scope}
    />
  );
}

export function EvaluationDivider({ message }: EventProps) {
  const { actor, agent } = useNames(message);
  // A missing count is shown as "0 cases".
  const cases = message.system?.evalCases ?? 0;
  const time = formatTime(message.createdAt, useToday());
  return <Divider label={`${actor} evaluated ${agent} · ${cases} cases · ${time}`} />;
}

/** Where a private agent chat began anew or went on with an earlier conversation. */
export function ChatDivider({ message: { system, createdAt } }: EventProps) {
  const today = useToday();
  // Only `chat_switch` reads as picked up again; any other event is labelled as a new
  // conversation.
  const label =
    system?.event === 'chat_switch'
      ? `Picked up again · ${formatMoment(createdAt, today)}`
      : `New conversation · ${formatTime(createdAt, today)}`;
  return <Divider label={label} />;
}

/** Who did it, and the agent that it was about. */
function useNames({ system }: MessageRecord) {
  // An agent the workspace doesn't know, or a message without an agent id, becomes "An agent".
  return useWorkspaceValue(({ member, displayName }) => ({
    actor: firstName(displayName(system?.actorId)),
    agent: member(system?.agentId)?.displayName ?? 'An agent',
  }));
}
