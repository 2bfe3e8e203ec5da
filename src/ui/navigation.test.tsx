/*
 * Tests opening against a fake navigation container. The mocks hold the current screen's key and
 * the listener that useScreensFollowed registers; show changes the key and calls the listener, as
 * a real change of screen would. What the navigation module remembers lasts from one test to the
 * next, and only the count of pushes is cleared.
 */
import { act, renderHook } from '@testing-library/react-native';
import { router } from 'expo-router';
import { goneOn, openAfter } from './goingOn';
import { goBack, openConversation, useScreensFollowed } from './navigation';

/**
 * Jest lifts jest.mock above the imports and lets its factory use outer variables only if their
 * names begin with mock.
 */
let mockScreen = 'home';
let mockTell = () => {};
const mockNavigation = {
  getCurrentRoute: () => ({ key: mockScreen }),
  addListener: (_: string, listener: () => void) => {
    mockTell = listener;
    return () => {};
  },
};
jest.mock('expo-router', () => ({
  router: { push: jest.fn(), back: jest.fn(), canGoBack: () => true },
  useNavigationContainerRef: () => mockNavigation,
}));

const show = (screen: string) =>
  act(() => {
    mockScreen = screen;
    mockTell();
  });

beforeEach(() => jest.mocked(router.push).mockClear());

test('a double tap opens a conversation once, and whoever went back opens it again', () => {
  openConversation('general');
  openConversation('general');
  expect(router.push).toHaveBeenCalledTimes(1);
  openConversation('general', { message: 'm1' });
  expect(router.push).toHaveBeenCalledTimes(2);
  goBack();
  openConversation('general', { message: 'm1' });
  expect(router.push).toHaveBeenCalledTimes(3);
});

test("the phone's and the browser's own way back counts as well", () => {
  renderHook(useScreensFollowed);
  openConversation('design');
  show('design');
  openConversation('design');
  expect(router.push).toHaveBeenCalledTimes(1);
  // The change to design only marked that screen as shown. This next change forgets the opening,
  // so the tap below pushes again.
  show('home');
  openConversation('design');
  expect(router.push).toHaveBeenCalledTimes(2);
});

test('what had to be waited for opens only where it was asked for', async () => {
  renderHook(useScreensFollowed);
  const opened: string[] = [];
  const open = (what: string) => openAfter(Promise.resolve(what), (now) => opened.push(now));
  expect(await open('stayed')).toBe(true);
  // Nothing is awaited between asking and leaving, so even a promise that is already resolved
  // can't open anything before show and goneOn have run.
  const late = open('went to another screen');
  show('elsewhere');
  const later = open('opened a sheet or typed');
  goneOn();
  expect(await Promise.all([late, later])).toEqual([false, false]);
  const tooLate = open("left by the browser's way back, which begins all screens anew");
  renderHook(useScreensFollowed);
  expect(await tooLate).toBe(false);
  expect(opened).toEqual(['stayed']);
});
