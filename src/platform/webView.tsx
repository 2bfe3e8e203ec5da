import { useImperativeHandle, useRef } from 'react';
import { StyleSheet } from 'react-native';
import { WebView } from 'react-native-webview';
import type { WebFrameProps } from './types';

/**
 * A web page inside the app, kept apart from everything else: no cookies, no files, no windows, no sound
 * before a touch.
 */
export function WebFrame({ ref, ...props }: WebFrameProps) {
  const { source, title, onNavigate = staysPut, scripts = false, still = false } = props;
  const view = useRef<WebView>(null);
  useImperativeHandle(ref, () => ({ post: (text) => view.current?.postMessage(text) }));

  return (
    <WebView
      ref={view}
      source={source}
      style={props.style ?? styles.fill}
      // The page would otherwise take the touches meant for what it is a picture on, and scroll.
      containerStyle={still && styles.untouched}
      accessibilityLabel={title}
      // The library hands addresses outside its own list to the system, unasked. So all pass there, and
      // `onNavigate` alone decides.
      originWhitelist={['*']}
      onShouldStartLoadWithRequest={({ url }) => onNavigate(url)}
      onLoadStart={({ nativeEvent: { url } }) => {
        // A busy phone may answer too late to the question above, and the page loads after all.
        const own = 'uri' in source ? url === source.uri : staysPut(url);
        if (own || onNavigate(url)) props.onLoadStart?.();
        else view.current?.stopLoading();
      }}
      onLoadEnd={() => props.onLoadEnd?.()}
      onMessage={({ nativeEvent }) => props.onMessage?.(nativeEvent.data, nativeEvent.url)}
      javaScriptEnabled={scripts}
      showsVerticalScrollIndicator={!still}
      showsHorizontalScrollIndicator={!still}
      textZoom={100}
      incognito
      thirdPartyCookiesEnabled={false}
      allowFileAccess={false}
      allowFileAccessFromFileURLs={false}
      allowUniversalAccessFromFileURLs={false}
      setSupportMultipleWindows={false}
      javaScriptCanOpenWindowsAutomatically={false}
      mediaPlaybackRequiresUserAction
    />
  );
}

function staysPut(url: string): boolean {
  return url === 'about:blank' || url.startsWith('data:');
}

const styles = StyleSheet.create({ fill: { flex: 1 }, untouched: { pointerEvents: 'none' } });
