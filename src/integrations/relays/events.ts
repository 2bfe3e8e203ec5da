import type { RelayActivity, RelayEvent } from '#/core/records/integrations';
import type { Feature } from '#/core/server/features';

interface EventChoice {
  id: RelayEvent;
  label: string;
  /** Only servers with this feature send the event. */
  feature?: Feature;
}

/** What a relay's webhook can hear. */
export const RELAY_EVENTS: readonly EventChoice[] = [
  { id: 'dm', label: 'Direct messages', feature: 'relay-dms' },
  { id: 'mention', label: 'Mentions' },
  { id: 'reply', label: 'Thread replies', feature: 'relay-dms' },
  { id: 'message', label: 'Every message' },
  { id: 'reaction', label: 'Reactions' },
];

/** What a relay hears once one event was turned on or off. Events that only newer servers know stay. */
export function withEvent(heard: RelayEvent[], changed: RelayEvent, on: boolean): RelayEvent[] {
  const others = heard.filter((id) => id !== changed);
  if (!on) return others;
  const known = RELAY_EVENTS.map(({ id }) => id);
  return [
    ...known.filter((id) => id === changed || others.includes(id)),
    ...others.filter((id) => !known.includes(id)),
  ];
}

/** The host and port to which events go, or nothing for what isn't an address. A name and password stay out. */
export function hostOf(address: string): string | undefined {
  return /^https?:\/\/(?:[^/?#]*@)?([^/?#\s]+)/i.exec(address)?.[1];
}

const ACTIONS: Record<RelayActivity['action'], string> = {
  post: 'Posted',
  edit: 'Edited a message',
  refused: 'Refused',
  react: 'Reacted',
  event: 'Heard an event',
  command: 'Answered a command',
  action: 'Handled a click',
};

const WAYS: Record<RelayActivity['via'], string> = {
  token: 'relay API',
  webhook: 'webhook',
  server: 'Wickloft',
};

/** "Posted via relay API · #harbour-log" */
export function activityLine({ action, via, detail }: RelayActivity): string {
  return `${ACTIONS[action] ?? ''} via ${WAYS[via] ?? ''}${detail ? ` · ${detail}` : ''}`;
}
