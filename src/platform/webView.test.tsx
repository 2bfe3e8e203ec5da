/*
 * Runs the real library script over a mocked native module and checks how the frame treats
 * crashes, addresses, failed loads and messages. `open` renders a frame, `tell` fires an event on
 * its native view, and `call` goes through the bridge to the library's receiver, a path that skips
 * React's events. What comes back is read from the callbacks, from `mockAnswer` and from the
 * view's current props.
 */
import { act, render, screen } from '@testing-library/react-native';
import type { WebFrameProps } from './types';
import { WebFrame } from './webView';

const mockAnswer = jest.fn();
jest.unmock('react-native-webview');
// Stands in for the native half of the library. The library's own script runs on top.
jest.mock('react-native-webview/lib/NativeRNCWebViewModule', () => ({
  __esModule: true,
  default: { shouldStartLoadWithLockIdentifier: (...answer: unknown[]) => mockAnswer(...answer) },
}));
/**
 * The library registers its receiver for messages and load questions on this bridge, where `call`
 * finds it.
 */
const { default: bridge } = jest.requireActual('react-native/Libraries/BatchedBridge/BatchedBridge');

const PAGE = 'https://s/app-view/key/index.html';
const AWAY = 'https://evil.example/?all';

function open(props: Partial<WebFrameProps> = {}) {
  render(<WebFrame title="Tides" source={{ uri: PAGE }} {...props} />);
}

/**
 * Looked up anew at each use, since a remount puts another view with other props in its place.
 */
const view = () => screen.UNSAFE_getByType('RNCWebView' as never).props;

/** What the phone's half tells of the view. */
function tell(event: string, nativeEvent: object) {
  act(() => view()[event]({ nativeEvent, persist() {}, isDefaultPrevented: () => false }));
}

/** What the phone's half hands over at once, without waiting for the next frame. */
function call(name: 'onMessage' | 'onShouldStartLoadWithRequest', nativeEvent: object) {
  // The name leads to the frame that is mounted now. It changes with a remount, so the tests also
  // use it to tell one view from the next.
  const { messagingModuleName } = view();
  bridge.getCallableModule('RNCWebViewMessagingModule')[name]({ nativeEvent, messagingModuleName });
}

test('a page whose room the phone took comes back, and one that broke by itself has failed', () => {
  const onFail = jest.fn();
  open({ onFail });
  const first = view().messagingModuleName;
  tell('onRenderProcessGone', { didCrash: false });
  const second = view().messagingModuleName;
  expect(second).not.toBe(first);
  expect(onFail).not.toHaveBeenCalled();
  // With `onFail` given, a crash is told and the page isn't mounted again.
  tell('onRenderProcessGone', { didCrash: true });
  expect(view().messagingModuleName).toBe(second);
  expect(onFail).toHaveBeenCalledTimes(1);
});

test('a picture of a page outlives the crash of another page, but not its own without end', () => {
  open({ still: true });
  const first = view().messagingModuleName;
  // The first crash remounts the page and is remembered. At the second, without `onFail`, nothing
  // happens, so both names are equal.
  const names = [true, true].map((didCrash) => {
    tell('onRenderProcessGone', { didCrash });
    return view().messagingModuleName;
  });
  expect(names[0]).not.toBe(first);
  expect(names[1]).toBe(names[0]);
});

test('an address is asked about before it loads, whatever its kind, and the phone gets the answer', () => {
  const onNavigate = jest.fn((url: string) => url === PAGE);
  open({ onNavigate });
  // The last one is refused too: a given `onNavigate` replaces the default that lets about:blank
  // through.
  const asked = [PAGE, AWAY, 'intent://pay', 'about:blank'];
  asked.forEach((url, index) => {
    call('onShouldStartLoadWithRequest', { url, lockIdentifier: index + 1 });
  });
  expect(onNavigate.mock.calls.flat()).toEqual(asked);
  // The second value is the lock identifier, by which the phone matches an answer to its question.
  expect(mockAnswer.mock.calls).toEqual([
    [true, 1],
    [false, 2],
    [false, 3],
    [false, 4],
  ]);
});

test('a page may name its own places as it likes, but load no other', () => {
  const onNavigate = jest.fn(() => false);
  open({ onNavigate });
  tell('onLoadingStart', { url: PAGE, loading: true });
  tell('onLoadingFinish', { url: PAGE });
  // The address changed without a load, so the handler returns before it asks `onNavigate`.
  tell('onLoadingStart', { url: 'https://s/orders/7', loading: false });
  expect(onNavigate).not.toHaveBeenCalled();
  // A load that started unasked, as when a form is sent, is reported to `onNavigate` here.
  tell('onLoadingStart', { url: AWAY, loading: true });
  expect(onNavigate).toHaveBeenCalledWith(AWAY);
});

test("an address that was refused is told, and is no failure of the page's", () => {
  const onFail = jest.fn();
  const onNavigate = jest.fn(() => false);
  open({ onFail, onNavigate });
  // `onNavigate` refuses this address, so the 403 isn't passed on. The frame's own address counts
  // without asking, so the 502 below is.
  tell('onHttpError', { url: AWAY, statusCode: 403 });
  expect(onNavigate).toHaveBeenCalledWith(AWAY);
  expect(onFail).not.toHaveBeenCalled();
  tell('onHttpError', { url: PAGE, statusCode: 502 });
  expect(onFail).toHaveBeenCalledTimes(1);
});

test('a page that does not load has failed, without a sheet for developers', () => {
  const onFail = jest.fn();
  open({ onFail });
  // The phone says first that the load has ended.
  tell('onLoadingFinish', { url: PAGE });
  tell('onLoadingError', { url: PAGE, code: -2, description: 'net::ERR_NAME_NOT_RESOLVED' });
  expect(onFail).toHaveBeenCalledTimes(1);
  expect(screen.queryByText(/Error/)).toBeNull();
});

test('a flood of messages waits for its page once, and is heard in full', () => {
  jest.useFakeTimers();
  const frames = jest.spyOn(globalThis, 'requestAnimationFrame');
  const heard: string[] = [];
  open({ onMessage: (text) => heard.push(text) });
  const texts = Array.from({ length: 3000 }, (_, index) => String(index));
  // The first message into the empty list asks for a frame, and the others just join it. A second
  // frame, asked for inside the first, hands all 3000 over in order.
  for (const data of texts) call('onMessage', { data, url: 'https://s' });
  expect(heard).toEqual([]);
  jest.advanceTimersByTime(100);
  expect(heard).toEqual(texts);
  // One request per message would make thousands. The list needs two, and the limit leaves room
  // for a few others.
  expect(frames.mock.calls.length).toBeLessThan(5);
  jest.useRealTimers();
});
