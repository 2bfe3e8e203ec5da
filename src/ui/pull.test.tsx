/*
 * Pulls twice with the same problem and expects a toast after each, but none before the first.
 */
import { act, renderHook, screen } from '@testing-library/react-native';
import { usePull } from './pull';
import { ToastProvider } from './toast';

jest.mock(
  'react-native-safe-area-context',
  () => require('react-native-safe-area-context/jest/mock').default,
);

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('each pull that fails says why, and what fails by itself says nothing', async () => {
  const problem = 'No connection.';
  const { result } = renderHook(() => usePull(async () => {}, problem), { wrapper: ToastProvider });
  expect(screen.queryByText(problem)).toBeNull();
  // The second round matters: the problem hasn't changed, so only the count of pulls can bring the
  // toast back.
  for (const _ of ['once', 'again']) {
    await act(async () => result.current.props.onRefresh());
    screen.getByText(problem);
    // The first toast must be gone, or the next round would find it.
    act(() => jest.advanceTimersByTime(3000));
    expect(screen.queryByText(problem)).toBeNull();
  }
});
