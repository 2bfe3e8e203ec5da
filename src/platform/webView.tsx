import { useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { WebView } from 'react-native-webview';
import { createPageVisits } from './pageVisits';
import type { WebFrameProps } from './types';

/**
 * A web page inside the app, kept apart from everything else: no cookies, no files, no windows, no sound
 * before a touch. `modules/web-frame` denies it camera, microphone, place and what other pages have stored.
 * That module also silences the page while another screen or app is in front, and keeps it from leaving: a
 * page can see to it that our answers here come too late.
 */
export function WebFrame(props: WebFrameProps) {
  // When the phone is short of memory, the system ends web pages, and their views stay empty.
  const [{ turn, broke }, setLife] = useState({ turn: 0, broke: false });
  const end = (crashed: boolean) => {
    // A page that crashed would only crash again. But a crash ends all other pages too. Those without
    // `onFail`, such as pictures of shared files, get one more try.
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
  // An address that was refused ends in an empty answer, which is no failure of the page.
  const fail = (url: string) => mayStay(url) && props.onFail?.();

  return (
    <WebView
      ref={view}
      source={source}
      style={props.style ?? styles.fill}
      // The picture of a page would otherwise scroll, and take touches meant for the button around it.
      containerStyle={still && styles.untouched}
      accessibilityLabel={title}
      // The library hands addresses that aren't on this list to the system, unasked. So all are on it, and
      // `onNavigate` alone decides.
      originWhitelist={['*']}
      onShouldStartLoadWithRequest={({ url }) => mayLoad(url)}
      onLoadStart={({ nativeEvent: { url, loading } }) => {
        if (!visits.begin(url, loading)) return;
        props.onLoadStart?.();
        // The library doesn't ask before a form is sent to another address. So `onNavigate` hears of it here.
        mayStay(url);
      }}
      onLoadEnd={() => {
        visits.end();
        props.onLoadEnd?.();
      }}
      onError={({ nativeEvent }) => fail(nativeEvent.url)}
      onHttpError={({ nativeEvent }) => fail(nativeEvent.url)}
      // The library's own error page is a white sheet for developers.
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
