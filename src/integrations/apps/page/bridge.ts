import type { AppContext } from '#/content/cards/appContext';
import type { AppEvent } from '#/core/records/events';
import type { AppLaunch, AppToken } from '#/core/records/integrations';
import { reasonOf } from '#/core/server/reason';
import { isRefusal, RETRY_DELAY } from '#/core/workspace/retry';
import type { WebFrameHandle } from '#/platform/types';
import { isAppPage } from './address';
import { createHandshake } from './handshake';
import {
  type AppTheme,
  initMessage,
  parseBridgeMessage,
  recordsChangedMessage,
  themeMessage,
  tokenMessage,
} from './messages';

/** What a page is told about where it is. */
export interface Surroundings {
  app: { id: string; name: string };
  launch: AppLaunch;
  apiBase: string;
  viewer: { id: string; name: string; handle: string };
  theme: AppTheme;
  /** The message that the app was opened from. */
  context?: AppContext;
}

interface BridgeOptions {
  /** Asks the server for a token of the app. */
  token: (appId: string, env: string) => Promise<AppToken>;
  newSession: () => string;
  /** The page knows where it is. */
  onStarted: () => void;
  onOpenRecord?: (entity: string, id: string) => void;
}

export type Bridge = ReturnType<typeof createBridge>;

/** Everything that an app's page can ask of the client, and all that it gets to hear. */
export function createBridge(surroundings: Surroundings, options: BridgeOptions) {
  const { token, newSession, onStarted, onOpenRecord } = options;
  const handshake = createHandshake(newSession);
  // The page is told how things are when the answer goes out, not when it asked.
  let now = surroundings;
  let frame: WebFrameHandle | null = null;
  const post = (text: string) => frame?.post(text);

  /** The call for a token that is under way. Whoever asks meanwhile gets its answer: a page may ask without end. */
  let asked: Promise<AppToken> | undefined;
  function getToken(): Promise<AppToken> {
    asked ??= token(now.app.id, now.launch.env).finally(() => {
      asked = undefined;
    });
    return asked;
  }

  async function start(session: string): Promise<void> {
    const pass = await getToken().catch((error) => {
      // The page greets once. Without its answer it would stay empty.
      if (!isRefusal(error)) setTimeout(startAgain, RETRY_DELAY, session);
    });
    // Another page may have come meanwhile, and it would get what the first one asked for.
    if (!pass || !handshake.accepts(session)) return;
    post(initMessage({ ...now, ...pass, session, env: now.launch.env }));
    onStarted();
  }

  function startAgain(session: string): void {
    if (frame && handshake.accepts(session)) start(session);
  }

  /** The requests of a page that wait for the same answer. */
  let renewal: { session: string; ids: Set<string> } | undefined;
  async function renew(id: string, session: string): Promise<void> {
    if (renewal?.session === session) {
      renewal.ids.add(id);
      return;
    }
    const ids = new Set([id]);
    renewal = { session, ids };
    const answer = await getToken().catch((error) => ({ error: reasonOf(error) }));
    if (renewal?.ids === ids) renewal = undefined;
    if (!handshake.accepts(session)) return;
    for (const each of ids) post(tokenMessage(each, answer));
  }

  return {
    /** Where the page is shown, or null once it isn't any more. */
    connect(to: WebFrameHandle | null): void {
      frame = to;
    },
    /** Takes in how things are by now. The page is told of another look. */
    update(next: Surroundings): void {
      const changed = JSON.stringify(next.theme) !== JSON.stringify(now.theme);
      now = next;
      if (changed && handshake.active) post(themeMessage(next.theme));
    },
    /** Another page begins to load, or none is there any more. */
    reset: handshake.reset,

    /** Takes in what the page at the address `from` said. */
    hear(text: string, from: string): void {
      const { launch } = now;
      if (!launch.env || !isAppPage(from, launch.url)) return;
      const message = parseBridgeMessage(text);
      if (!message) return;
      if (message.type === 'hello') {
        const session = handshake.hello();
        if (session) start(session);
      } else if (handshake.accepts(message.session)) {
        if (message.type === 'token-request') renew(message.id, message.session);
        else onOpenRecord?.(message.entity, message.id);
      }
    },

    /** Passes on that records of this app have changed in the environment that the page works in. */
    tellEvent(event: AppEvent): void {
      const { app, launch } = now;
      if (event.type !== 'app.records.changed' || event.appId !== app.id || event.env !== launch.env) return;
      if (handshake.active) post(recordsChangedMessage(event.entity, event.ids, event.change));
    },
  };
}
