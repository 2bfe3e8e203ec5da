import { useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { WebView } from 'react-native-webview';
import { createPageVisits } from './pageVisits';
import type { WebFrameProps } from './types';

/**
 * A web page inside the app, kept apart from everything else: no cookies, no files, no windows, no sound
 * before a touch. Camera, microphone, place and what other pages have stored are kept from it by `modules/web-frame`.
 * That also keeps it where it is, since the answers here come too late when a page sees to that, and silent while
 * another screen or app is in front.
 */
export function WebFrame(props: WebFrameProps) {
  // The system takes the room of pages when it needs that for others, and their views stay empty.
  const [{ turn, broke }, setLife] = useState({ turn: 0, broke: false });
  const end = (crashed: boolean) => {
    // One that broke by itself would only do so again. But all pages end with it, also those that nobody minds, such
    // as pictures of shared files: each of these gets one more try.
    if (crashed && (props.onFail || broke)) props.onFail?.();
    else setLife({ turn: turn + 1, broke: broke || crashed });
  };
  return <Page key={turn} {...props} onEnd={end} />;
}

function Page({ ref, onEnd, ...props }: WebFrameProps & { onEnd: (crashed: boolean) => void }) {
  const { source, title, onNavigate = staysPut, scripts = false, still = false } = props;
  const view = useRef<WebView>(null);
  const arriving = useRef<{ data: string; url: string }[]>([]);
  const [visits] = useState(() => createPageVisits('uri' in source ? source.uri : 'about:blank'));
  useImperativeHandle(ref, () => ({ post: (text) => view.current?.postMessage(text) }));

  const mayLoad = (url: string) => {
    const allowed = onNavigate(url);
    if (allowed) visits.allow(url);
    return allowed;
  };
  const mayStay = (url: string) => ('uri' in source ? url === source.uri : staysPut(url)) || onNavigate(url);
  const hear = (messages: { data: string; url: string }[]) => {
    for (const { data, url } of messages) props.onMessage?.(data, visits.senderOf(url));
  };
  // An address that the page was refused ends at an empty answer, which isn't the page's failure.
  const fail = (url: string) => mayStay(url) && props.onFail?.();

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
      onShouldStartLoadWithRequest={({ url }) => mayLoad(url)}
      onLoadStart={({ nativeEvent: { url, loading } }) => {
        if (!visits.begin(url, loading)) return;
        props.onLoadStart?.();
        // Nobody was asked about a form that is sent elsewhere. So `onNavigate` hears of it here.
        mayStay(url);
      }}
      onLoadEnd={() => {
        visits.end();
        props.onLoadEnd?.();
      }}
      onError={({ nativeEvent }) => fail(nativeEvent.url)}
      onHttpError={({ nativeEvent }) => fail(nativeEvent.url)}
      // The library's own is a white sheet for developers.
      renderError={() => <View />}
      onMessage={({ nativeEvent }) => {
        // Messages come at once, events with the next frame. So the first words of a page would be heard before it is
        // known that the page has begun, and count for the one before it. One wait serves all of a frame: a page may
        // send thousands.
        if (arriving.current.push(nativeEvent) > 1) return;
        requestAnimationFrame(() => {
          const arrived = arriving.current;
          arriving.current = [];
          requestAnimationFrame(() => view.current && hear(arrived));
        });
      }}
      onRenderProcessGone={({ nativeEvent }) => onEnd(nativeEvent.didCrash)}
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
