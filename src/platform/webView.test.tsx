import { act, render } from '@testing-library/react-native';
import type { Ref } from 'react';
import type { WebViewProps } from 'react-native-webview';
import type { WebFrameProps } from './types';
import { WebFrame } from './webView';

let mockView: WebViewProps;
let mockPages = 0;
jest.mock('react-native-webview', () => ({
  WebView({ ref, ...props }: WebViewProps & { ref: Ref<object> }) {
    const { useImperativeHandle, useState } = jest.requireActual('react');
    useState(() => mockPages++);
    useImperativeHandle(ref, () => ({}));
    mockView = props;
    return null;
  },
}));

const PAGE = 'https://s/app-view/key/index.html';
const event = (nativeEvent: object) => ({ nativeEvent }) as never;

function open(props: Partial<WebFrameProps> = {}) {
  render(<WebFrame title="Tides" source={{ uri: PAGE }} {...props} />);
}

test('a page whose room the phone took comes back, and one that broke by itself has failed', () => {
  const onFail = jest.fn();
  mockPages = 0;
  open({ onFail });
  act(() => mockView.onRenderProcessGone?.(event({ didCrash: false })));
  expect([mockPages, onFail.mock.calls.length]).toEqual([2, 0]);
  act(() => mockView.onRenderProcessGone?.(event({ didCrash: true })));
  expect([mockPages, onFail.mock.calls.length]).toEqual([2, 1]);
});

test('an address that was refused is told, and is no failure of the page', () => {
  const onFail = jest.fn();
  const onNavigate = jest.fn(() => false);
  open({ onFail, onNavigate });
  mockView.onHttpError?.(event({ url: 'https://evil.example/?all', statusCode: 403 }));
  expect(onNavigate).toHaveBeenCalledWith('https://evil.example/?all');
  expect(onFail).not.toHaveBeenCalled();
  mockView.onHttpError?.(event({ url: PAGE, statusCode: 502 }));
  expect(onFail).toHaveBeenCalledTimes(1);
});

test('a flood of messages waits for its page once, and is heard in full', () => {
  jest.useFakeTimers();
  const frames = jest.spyOn(globalThis, 'requestAnimationFrame');
  const heard: string[] = [];
  open({ onMessage: (text) => heard.push(text) });
  const texts = Array.from({ length: 3000 }, (_, index) => String(index));
  for (const data of texts) mockView.onMessage?.(event({ data, url: 'https://s' }));
  expect(heard).toEqual([]);
  jest.advanceTimersByTime(100);
  expect(heard).toEqual(texts);
  expect(frames.mock.calls.length).toBeLessThan(5);
  jest.useRealTimers();
});
