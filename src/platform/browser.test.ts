/*
 * Checks which addresses reach the system, when a visit to a web page is over, and that a double
 * tap opens or shares once. The in-app browser, `Linking.openURL` and the share sheet are mocked,
 * so the tests count what would have opened.
 */
import { openBrowserAsync } from 'expo-web-browser';
import { AppState, type AppStateStatus, Linking, Share } from 'react-native';
import { openAddress, openInApp } from './browser';
import { shareText } from './share';

jest.mock('expo-web-browser', () => ({ openBrowserAsync: jest.fn() }));

const open = jest.spyOn(Linking, 'openURL').mockResolvedValue(true);
beforeEach(() => open.mockClear());

test.each([
  ['https://wickloft.example/a?b#c', true],
  ['HTTP://wickloft.example', true],
  ['mailto:ana@wickloft.example', true],
  ['javascript:alert(1)', false],
  [' javascript:alert(1)//https://wickloft.example', false],
  ['intent://scan/#Intent;scheme=https;end', false],
  ['file:///data/secret', false],
  ['tel:112', false],
  ['https:', false],
  ['//wickloft.example', false],
])('%s opens: %s', async (url, opens) => {
  expect(await openAddress(url)).toBe(opens);
  // The answer alone isn't enough: a refused address must never have been handed to the system.
  expect(open).toHaveBeenCalledTimes(opens ? 1 : 0);
});

test('an address that no app takes is told, not thrown', async () => {
  open.mockRejectedValueOnce(new Error('No activity'));
  expect(await openAddress('mailto:ana@wickloft.example')).toBe(false);
});

test("a visit lasts until the person is back, also in the phone's own browser", async () => {
  jest.mocked(openBrowserAsync).mockRejectedValueOnce(new Error('No browser'));
  let tell = (_: AppStateStatus) => {};
  jest.spyOn(AppState, 'addEventListener').mockImplementationOnce((_, listener) => {
    tell = listener;
    return { remove() {} };
  });
  const back = jest.fn();
  const visit = openInApp('https://wickloft.example').then(back);
  // Lets the browser's failure and the fall back to `openURL` run their course before anything is
  // checked.
  await new Promise(setImmediate);
  expect(open).toHaveBeenCalledTimes(1);
  // The app has to be seen leaving first, because `onForeground` passes over a state that equals
  // the last one.
  tell('background');
  expect(back).not.toHaveBeenCalled();
  tell('active');
  await visit;
});

test('a second tap, before the phone has covered the first, opens nothing twice', async () => {
  const share = jest.spyOn(Share, 'share').mockResolvedValue({ action: 'sharedAction' });
  await Promise.all([shareText({ message: 'Join us' }), shareText({ message: 'Join us' })]);
  expect(share).toHaveBeenCalledTimes(1);

  const page = 'https://wickloft.example/twice';
  jest.mocked(openBrowserAsync).mockClear();
  // Not awaited, as this visit would end only with a return to the app, which the test never
  // sends. The second call finds the page already opening and answers at once.
  openInApp(page);
  await openInApp(page);
  expect(openBrowserAsync).toHaveBeenCalledTimes(1);
});
