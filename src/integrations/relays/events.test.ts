/*
 * Pins down how one choice changes the events a relay hears, and which part of an address is
 * shown.
 */
import type { RelayEvent } from '#/core/records/integrations';
import { hostOf, withEvent } from './events';

// The result follows the order of `RELAY_EVENTS`, not of `heard`; 'poll' isn't in it and goes
// last.
test.each<[string, RelayEvent[], RelayEvent, boolean, string[]]>([
  ['a new one takes its place', ['reaction', 'dm'], 'message', true, ['dm', 'message', 'reaction']],
  ['one that somebody turned on meanwhile stays on', ['dm'], 'dm', true, ['dm']],
  ['one is turned off', ['reaction', 'dm'], 'dm', false, ['reaction']],
  ['unknown ones stay', ['poll' as RelayEvent, 'reaction'], 'dm', true, ['dm', 'reaction', 'poll']],
])('%s', (_, heard, event, on, then) => {
  expect(withEvent(heard, event, on)).toEqual(then);
});

// In the second address the host begins after the last `@` before the path.
test.each([
  ['https://tides.example:8443/in?key=1', 'tides.example:8443'],
  ['https://bot:p@ss@tides.example/@in', 'tides.example'],
  ['tides', undefined],
])('the host of %s', (address, host) => {
  expect(hostOf(address)).toBe(host);
});
