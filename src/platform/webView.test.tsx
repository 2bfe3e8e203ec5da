import { act, render } from '@testing-library/react-native';
import { WebFrame } from './webView';

type End = (event: { nativeEvent: { didCrash: boolean } }) => void;

let mockEnd: End;
let mockPages = 0;
jest.mock('react-native-webview', () => ({
  WebView({ onRenderProcessGone }: { onRenderProcessGone: End }) {
    jest.requireActual('react').useState(() => mockPages++);
    mockEnd = onRenderProcessGone;
    return null;
  },
}));

test('a page whose room the phone took comes back, and one that broke by itself is left alone', () => {
  render(<WebFrame title="Tides" source={{ uri: 'https://s/app-view/key/index.html' }} />);
  act(() => mockEnd({ nativeEvent: { didCrash: false } }));
  expect(mockPages).toBe(2);
  act(() => mockEnd({ nativeEvent: { didCrash: true } }));
  expect(mockPages).toBe(2);
});
