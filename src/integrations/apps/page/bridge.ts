import type { AppContext } from '#/content/cards/appContext';
import type { AppEvent } from '#/core/records/events';
import type { AppLaunch, AppToken } from '#/core/records/integrations';
import { reasonOf } from '#/core/server/reason';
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
  /** As they are when asked: an answer takes its time. */
  surroundings: () => Surroundings;
  /** Asks the server for a token of the app. */
  token: (appId: string, env: string) => Promise<AppToken>;
  /** Sends the page a text. */
  post: (text: string) => void;
  newSession: () => string;
  /** The page knows where it is. */
  onStarted: () => void;
  onOpenRecord?: (entity: string, id: string) => void;
}

export type Bridge = ReturnType<typeof createBridge>;

/** Everything that an app's page can ask of the client, and all that it gets to hear. */
export function createBridge(options: BridgeOptions) {
  const { surroundings, token, post, newSession, onStarted, onOpenRecord } = options;
  const handshake = createHandshake(newSession);

  async function start(session: string): Promise<void> {
    const { app, launch } = surroundings();
    const pass = await token(app.id, launch.env).catch(() => undefined);
    // Another page may have come meanwhile, and it would get what the first one asked for.
    if (!pass || !handshake.accepts(session)) return;
    const { env } = launch;
    post(initMessage({ ...surroundings(), ...pass, session, env }));
    onStarted();
  }

  async function renew(id: string, session: string | undefined): Promise<void> {
    const { app, launch } = surroundings();
    const answer = await token(app.id, launch.env).catch((error) => ({ error: reasonOf(error) }));
    if (handshake.accepts(session)) post(tokenMessage(id, answer));
  }

  return {
    /** Another page begins to load, or none is there any more. */
    reset: handshake.reset,

    /** Takes in what the page at the address `from` said. */
    hear(text: string, from: string): void {
      const { launch } = surroundings();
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

    tellTheme(theme: AppTheme): void {
      if (handshake.active) post(themeMessage(theme));
    },

    /** Passes on that records of this app have changed in the environment that the page works in. */
    tellEvent(event: AppEvent): void {
      const { app, launch } = surroundings();
      if (event.type !== 'app.records.changed' || event.appId !== app.id || event.env !== launch.env) return;
      if (handshake.active) post(recordsChangedMessage(event.entity, event.ids, event.change));
    },
  };
}
