import type { IncomingMessage } from 'node:http';
import type { Duplex } from 'node:stream';
import { type WebSocket, WebSocketServer } from 'ws';
import type { WorkspaceEvent } from '#/core/records/events';

/** Only clients that said they take these get them. */
const OPTIONAL = ['knowledge.changed', 'project.changed', 'conversation.typing', 'message_action.answer'];
const AUTH_WITHIN_MS = 10_000;

/** Who is at the other end of a socket. */
interface Seated {
  spaceId: string;
  memberId: string;
  token: string;
}

interface Connection {
  socket: WebSocket;
  seated: Seated | null;
  accepts: Set<string>;
  /** Whether it understands events of apps. */
  apps: boolean;
}

interface Frame {
  type?: unknown;
  [field: string]: unknown;
}

interface SocketRules {
  /** Who a token and a workspace make somebody; null when they are nobody. */
  authenticate(token: string, workspaceId: string): Seated | null;
  typing(from: Seated, roomId: string, parentId: string | null, typing: boolean): void;
}

/** The open event sockets of all workspaces. */
export class Sockets {
  private readonly server = new WebSocketServer({ noServer: true, maxPayload: 64 * 1024 });
  private readonly connections = new Set<Connection>();
  /** Refuses new sockets while true. */
  refusing = false;

  constructor(private readonly rules: SocketRules) {}

  upgrade(request: IncomingMessage, stream: Duplex, head: Buffer): void {
    // Nobody else listens any more, and a client that is gone already must not end the server.
    stream.on('error', () => stream.destroy());
    const path = (request.url ?? '').split('?')[0];
    if (path !== '/api/ws' || this.refusing) {
      stream.end(`HTTP/1.1 ${this.refusing ? '503 Service Unavailable' : '404 Not Found'}\r\n\r\n`);
      return;
    }
    this.server.handleUpgrade(request, stream, head, (socket) => this.open(socket));
  }

  private open(socket: WebSocket): void {
    const connection: Connection = { socket, seated: null, accepts: new Set(), apps: false };
    this.connections.add(connection);
    const deadline = setTimeout(() => {
      if (!connection.seated) socket.close(4408, 'No sign-in came.');
    }, AUTH_WITHIN_MS);
    socket.on('message', (data) => this.receive(connection, String(data)));
    socket.on('error', () => socket.terminate());
    socket.on('close', () => {
      clearTimeout(deadline);
      this.connections.delete(connection);
    });
  }

  private receive(connection: Connection, text: string): void {
    let frame: Frame;
    try {
      frame = JSON.parse(text) ?? {};
    } catch {
      return;
    }
    if (frame.type === 'auth') {
      connection.seated = this.rules.authenticate(String(frame.token), String(frame.workspaceId));
      if (!connection.seated) {
        connection.socket.close(4401, 'Sign in again.');
        return;
      }
      connection.apps = Array.isArray(frame.features) && frame.features.includes('apps');
      connection.socket.send(JSON.stringify({ type: 'ready' }));
      return;
    }
    if (!connection.seated) return;
    if (frame.type === 'accept' && Array.isArray(frame.events)) {
      connection.accepts = new Set(frame.events.map(String));
    }
    if (frame.type === 'typing' && typeof frame.roomId === 'string') {
      const parentId = typeof frame.parentId === 'string' ? frame.parentId : null;
      this.rules.typing(connection.seated, frame.roomId, parentId, frame.typing === true);
    }
  }

  send(spaceId: string, event: WorkspaceEvent, to?: Iterable<string>): void {
    const members = to && new Set(to);
    const text = JSON.stringify(event);
    for (const { socket, seated, accepts, apps } of this.connections) {
      if (seated?.spaceId !== spaceId || (members && !members.has(seated.memberId))) continue;
      if (OPTIONAL.includes(event.type) && !accepts.has(event.type)) continue;
      if (event.type.startsWith('app.') && !apps) continue;
      socket.send(text);
    }
  }

  /** Whether somebody among the members given is connected. */
  reaches(spaceId: string, members: string[]): boolean {
    return [...this.connections].some(
      ({ seated }) => seated?.spaceId === spaceId && members.includes(seated.memberId),
    );
  }

  /** Cuts the sockets that `which` picks, all of them when it is absent. */
  drop(which: (seated: Seated | null) => boolean = () => true): void {
    for (const { socket, seated } of this.connections) if (which(seated)) socket.terminate();
  }

  close(): void {
    this.drop();
    this.server.close();
  }
}
