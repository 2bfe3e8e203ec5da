import { useEffect, useEffectEvent, useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { randomKey } from './random';
import type { WebFrameProps } from './types';

interface Page {
  url: string;
  html: string;
}

/**
 * A page in a closed frame. A frame tells nobody where a link leads, so a page with an address is fetched and
 * written into the frame with a short script, which asks before the page is left and carries its messages.
 */
export function WebFrame(props: WebFrameProps) {
  const { source } = props;
  if ('uri' in source) return <VisitedPage key={source.uri} {...props} start={source.uri} />;
  return <Frame {...props} page={{ url: 'about:blank', html: source.html }} onLeave={() => {}} />;
}

function VisitedPage({ start, ...props }: WebFrameProps & { start: string }) {
  const [visit, setVisit] = useState({ url: start });
  const [page, setPage] = useState<Page | null>(null);
  const startLoad = useEffectEvent(() => props.onLoadStart?.());
  const fail = useEffectEvent(() => props.onFail?.());

  useEffect(() => {
    let current = true;
    startLoad();
    readPage(visit.url).then(
      (html) => current && setPage({ url: visit.url, html }),
      () => current && fail(),
    );
    return () => {
      current = false;
    };
  }, [visit]);

  if (!page) return <View style={props.style ?? styles.fill} />;
  const leave = (url: string) => {
    if (props.onNavigate?.(url)) setVisit({ url });
  };
  return <Frame {...props} page={page} onLeave={leave} />;
}

async function readPage(url: string): Promise<string> {
  const answer = await fetch(url, { credentials: 'omit' });
  if (!answer.ok) throw new Error(`The page answered ${answer.status}.`);
  return answer.text();
}

function Frame({ ref, ...props }: WebFrameProps & { page: Page; onLeave: (url: string) => void }) {
  const { page, title, scripts = false, still = false, pageWidth } = props;
  const frame = useRef<HTMLIFrameElement>(null);
  const [size, setSize] = useState({ width: 0, height: 0 });
  // A script can take the frame to another page. That one doesn't know this key, so its messages don't count.
  const [key] = useState(() => randomKey(8));
  const scale = pageWidth && size.width ? size.width / pageWidth : 1;

  useImperativeHandle(ref, () => ({
    // The frame's page has no origin of its own that could be named here.
    post: (text) => frame.current?.contentWindow?.postMessage(text, '*'),
  }));

  const hear = useEffectEvent((event: MessageEvent) => {
    if (event.source !== frame.current?.contentWindow) return;
    const { wickloftKey, wickloftLeave, wickloftText, wickloftEnd } = Object(event.data);
    if (wickloftKey !== key) return;
    if (wickloftEnd) props.onLoadStart?.();
    if (typeof wickloftLeave === 'string') props.onLeave(wickloftLeave);
    if (typeof wickloftText === 'string') props.onMessage?.(wickloftText, page.url);
  });
  useEffect(() => {
    const listener = (event: MessageEvent) => hear(event);
    window.addEventListener('message', listener);
    return () => window.removeEventListener('message', listener);
  }, []);

  const finishLoad = () => {
    // Without scripts the page can't ask before it leaves, so its links are stopped from here.
    if (!scripts) frame.current?.contentDocument?.addEventListener('click', stopLink, true);
    props.onLoadEnd?.();
  };

  return (
    <View style={props.style ?? styles.fill} onLayout={({ nativeEvent }) => setSize(nativeEvent.layout)}>
      <iframe
        key={page.url}
        ref={frame}
        title={title}
        srcDoc={scripts ? withBridge(page, key) : page.html}
        sandbox={sandboxFor(scripts, still)}
        scrolling={still ? 'no' : undefined}
        tabIndex={still ? -1 : undefined}
        referrerPolicy="no-referrer"
        onLoad={finishLoad}
        style={{
          position: 'absolute',
          border: 0,
          width: `${100 / scale}%`,
          height: `${100 / scale}%`,
          transform: `scale(${scale})`,
          transformOrigin: '0 0',
        }}
      />
    </View>
  );
}

/**
 * Scripts or the app's origin, never both: with both a page could open its own sandbox. The origin is only
 * there so that the app can stop links, and in a mere picture of a page nobody can follow any.
 */
function sandboxFor(scripts: boolean, still: boolean): string {
  if (scripts) return 'allow-scripts';
  return still ? '' : 'allow-same-origin';
}

function stopLink(event: MouseEvent): void {
  if ((event.target as Element).closest?.('a, area')) event.preventDefault();
}

/** Gives the page what the phone's web view gives it: a way to post texts, and "message" events on the document. */
function withBridge({ url, html }: Page, key: string): string {
  const doctype = /^\s*<!doctype[^>]*>/i.exec(html)?.[0] ?? '';
  const base = url.replaceAll('&', '&amp;').replaceAll('"', '&quot;');
  return `${doctype}<base href="${base}"><script>(${bridge})('${key}')</script>${html.slice(doctype.length)}`;
}

const bridge = `function (wickloftKey) {
  const tell = (message) => parent.postMessage({ wickloftKey, ...message }, '*');
  window.ReactNativeWebView = { postMessage: (text) => tell({ wickloftText: String(text) }) };
  addEventListener('message', (event) => {
    if (event.source !== parent) return;
    event.stopImmediatePropagation();
    document.dispatchEvent(new MessageEvent('message', { data: event.data }));
  });
  addEventListener('pagehide', () => tell({ wickloftEnd: true }));
  addEventListener('click', (event) => {
    const link = event.target.closest && event.target.closest('a[href]');
    if (!link || event.defaultPrevented || link.getAttribute('href').startsWith('#')) return;
    event.preventDefault();
    tell({ wickloftLeave: link.href });
  });
}`;

const styles = StyleSheet.create({ fill: { flex: 1 } });
