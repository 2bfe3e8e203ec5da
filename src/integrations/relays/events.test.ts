import type { RelayEvent } from '#/core/records/integrations';
import { withEvent } from './events';

test.each<[string, RelayEvent[], RelayEvent, boolean, string[]]>([
  ['a new one takes its place', ['reaction', 'dm'], 'message', true, ['dm', 'message', 'reaction']],
  ['one that somebody turned on meanwhile stays on', ['dm'], 'dm', true, ['dm']],
  ['one is turned off', ['reaction', 'dm'], 'dm', false, ['reaction']],
  ['unknown ones stay', ['poll' as RelayEvent, 'reaction'], 'dm', true, ['dm', 'reaction', 'poll']],
])('%s', (_, heard, event, on, then) => {
  expect(withEvent(heard, event, on)).toEqual(then);
});
