/*
 * Draws a child that throws inside the crash screen, then presses the page's two buttons. Each
 * test starts with the crash page already showing, because the shared setup renders a broken
 * child.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Text } from 'react-native';
import { copyText } from '#/platform/clipboard';
import { hideSplash } from '#/platform/splash';
import { reloadApp, updatesEnabled } from '#/platform/updates';
import { CrashScreen } from './crashScreen';

jest.mock('#/platform/clipboard', () => ({ copyText: jest.fn() }));
jest.mock('#/platform/splash', () => ({ hideSplash: jest.fn() }));
jest.mock('#/platform/updates', () => ({ reloadApp: jest.fn(), updatesEnabled: jest.fn() }));

/**
 * The child reads this at each drawing, so a test can mend it while the crash page stands.
 */
let broken: unknown = null;

function Child() {
  if (broken) throw broken;
  return <Text>All is well</Text>;
}

/**
 * React reports caught errors here too, so the mock keeps the output quiet as well as recording
 * the calls.
 */
const logged = jest.spyOn(console, 'error').mockImplementation(() => {});

beforeEach(() => {
  logged.mockClear();
  broken = new Error('No row for https://team.example/secret');
  render(
    <CrashScreen>
      <Child />
    </CrashScreen>,
  );
});

test('a failure is told and copied without what it gives away', async () => {
  expect(screen.getByText('No row for [address]')).toBeTruthy();
  expect(hideSplash).toHaveBeenCalled();
  expect(logged).toHaveBeenCalledWith('Wickloft crashed while drawing', 'No row for [address]');

  // The first copy fails and must leave the label as it was; only the second, which succeeds, may
  // say so.
  jest.mocked(copyText).mockRejectedValueOnce(new Error('No clipboard'));
  fireEvent.press(screen.getByLabelText('Copy details'));
  await waitFor(() => expect(copyText).toHaveBeenCalled());
  expect(screen.queryByText('Copied')).toBeNull();

  fireEvent.press(screen.getByLabelText('Copy details'));
  await screen.findByText('Copied');
  const details = jest.mocked(copyText).mock.lastCall?.[0];
  expect(details).toContain('Component stack:');
  expect(details).not.toContain('team.example');
});

test.each([
  ['has no updates over the air', false],
  ['fails to restart', true],
])('reloading draws the app again when the build %s', async (_, enabled) => {
  jest.mocked(updatesEnabled).mockReturnValue(enabled);
  jest.mocked(reloadApp).mockRejectedValue(new Error('Not now'));
  fireEvent.press(screen.getByLabelText('Reload'));
  await screen.findByText('No row for [address]');

  // Until here the child still throws, so the first reload led straight back to the crash page.
  // Now the same button brings the children back.
  broken = null;
  fireEvent.press(screen.getByLabelText('Reload'));
  await screen.findByText('All is well');
});
