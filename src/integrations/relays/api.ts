/*
 * Turns a set of server calls into the bot requests of a workspace and checks the relays that come
 * back. `useBotsApi` binds them to what `useCalls` gives, while `botCalls` takes any `Calls`, so a
 * shared list can be built from the same requests outside a component.
 */
import { listOf, orElse, recordOf, text, withId, word } from '#/core/records/check';
import type { Relay, RelayActivity, RelayEvent } from '#/core/records/integrations';
import type { Calls } from '#/core/server/calls';
import { useCalls } from '#/core/workspace/calls';

/** The calls for those who manage relays, for the active account and workspace. */
export function useBotsApi() {
  return botCalls(useCalls());
}

export function botCalls({ read, send, list }: Calls) {
  const at = (id: string) => `/api/workspace/bots/${encodeURIComponent(id)}`;
  return {
    list: () => read(listOf(asRelay), 'GET', '/api/workspace/bots'),
    update: (id: string, changes: { disabled: boolean }) => read(asRelay, 'PATCH', at(id), changes),
    remove: (id: string) => send('DELETE', at(id)),
    /** Replaces the address and all events. */
    setEvents: (id: string, { eventUrl, events }: Pick<Relay, 'eventUrl' | 'events'>) =>
      read(recordOf<{ bot: Relay }>({ bot: asRelay }), 'PUT', `${at(id)}/events`, { eventUrl, events }),
    /** The newest first. */
    activity: (id: string) => list<RelayActivity>('GET', `${at(id)}/activity`),
  };
}

/**
 * The fallbacks let a relay without rooms, webhooks or events arrive with empty lists, which the
 * panel counts and maps without looking first. The `id` has none.
 */
const asRelay = recordOf<Relay>({
  id: text,
  name: orElse(text, ''),
  rooms: orElse(listOf(recordOf<{ name: string }>({ name: text })), []),
  webhooks: orElse(listOf(withId<{ id: string }>), []),
  events: orElse(listOf<RelayEvent>(word), []),
});
