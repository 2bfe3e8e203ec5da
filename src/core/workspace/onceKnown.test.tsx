/*
 * Checks that a loaded value stays back while the workspace isn't ready and shows once it is. The
 * second state differs from the first by `ready` alone.
 */
import { act, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { useLoaded } from '../loaded';
import { person } from './fixtures';
import { initialState } from './state';
import { createPlace } from './testing';

test('what names people shows once they are known, and nothing is claimed before', async () => {
  const state = initialState({ id: 'w1', name: 'Atlas' }, person('ana'));
  const place = createPlace([], { state });
  place.show(<Guests />);
  // Lets the loader's promise settle, so that it isn't a slow answer that keeps `ben` away.
  await act(async () => {});
  expect(screen.getByText('on its way')).toBeTruthy();
  await place.change({ state: { ...state, ready: true } });
  expect(screen.getByText('ben')).toBeTruthy();
});

function Guests() {
  const { value, current, loading } = useLoaded('guests', async () => ['ben']);
  return <Text>{value ?? (loading && !current ? 'on its way' : 'nobody')}</Text>;
}
