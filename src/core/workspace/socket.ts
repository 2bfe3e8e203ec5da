import type { ClientFrame, WorkspaceEvent } from '#/core/records/events';
import { ACCEPTED_EVENTS, emitAcceptedEvent, emitAppEvent, isAcceptedEvent } from './buses';
import { readFrame } from './frames';

/** "connecting" until the server has said that it is ready. */
export type ConnectionState = 'connecting' | 'online' | 'offline';

export interface EventConnection {
  /** Ends the connection for good. */
  stop(): void;
  /** Tells the server whether the person is typing. Does nothing while there is no connection. */
  setTyping(roomId: string, parentId: string | null, typing: boolean): void;
  /** Connects at once, unless the socket is open. */
  retryNow(): void;
  /** Closes the socket until `retryNow`, without a word to `onState`. */
  pause(): void;
}

const FIRST_DELAY = 1000;
const LONGEST_DELAY = 30_000;
/** How long the server may take to say that it is ready: a connection that died on the way there never says so. */
const PATIENCE = 20_000;

/**
 * Follows what happens in a workspace over one socket, and comes back by itself when it is lost.
 * `onState` gets with "offline" the seconds until the next attempt.
 */
export function connectEvents(
  server: string,
  token: string,
  workspaceId: string,
  onEvent: (event: WorkspaceEvent) => void,
  onState: (state: ConnectionState, seconds?: number) => void,
): EventConnection {
  let socket: WebSocket | null = null;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let delay = FIRST_DELAY;
  let stopped = false;

  function open() {
    onState('connecting');
    const opened = new WebSocket(`${server.replace(/^http/, 'ws')}/api/ws`);
    socket = opened;
    const send = (frame: ClientFrame) => opened.send(JSON.stringify(frame));

    opened.onopen = () => send({ type: 'auth', token, workspaceId, features: ['apps', 'run-leases'] });
    opened.onmessage = ({ data }: { data?: unknown }) => {
      const event = readFrame(data);
      if (event?.type === 'ready') {
        clearTimeout(timer);
        delay = FIRST_DELAY;
        send({ type: 'accept', events: [...ACCEPTED_EVENTS] });
        onState('online');
      } else if (event) {
        route(event);
      }
    };
    // A lost socket may report both. The first one counts.
    opened.onclose = opened.onerror = tryLater;
    // A slow network gets more time with each try.
    timer = setTimeout(tryLater, PATIENCE + delay);
  }

  function tryLater() {
    leave();
    onState('offline', Math.round(delay / 1000));
    timer = setTimeout(open, delay);
    delay = Math.min(delay * 2, LONGEST_DELAY);
  }

  function route(event: WorkspaceEvent) {
    if (event.type.startsWith('app.'))
      emitAppEvent(event as Extract<WorkspaceEvent, { type: `app.${string}` }>);
    else if (isAcceptedEvent(event)) emitAcceptedEvent(event);
    else onEvent(event);
  }

  /** Lets go of the socket: whatever it still reports concerns nobody. */
  function leave() {
    clearTimeout(timer);
    if (!socket) return;
    const left = socket;
    left.onmessage = left.onclose = left.onerror = null;
    // A phone can't close a socket that still connects: it would open after all, and stay so.
    left.onopen = () => left.close();
    left.close();
    socket = null;
  }

  const isConnected = () => socket?.readyState === WebSocket.OPEN;

  open();
  return {
    stop() {
      stopped = true;
      leave();
    },
    setTyping(roomId, parentId, typing) {
      if (!isConnected()) return;
      const frame: ClientFrame = { type: 'typing', roomId, parentId, typing };
      socket?.send(JSON.stringify(frame));
    },
    retryNow() {
      if (stopped || isConnected()) return;
      leave();
      delay = FIRST_DELAY;
      open();
    },
    pause: leave,
  };
}
