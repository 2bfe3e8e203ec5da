import { once } from 'node:events';
import { WebSocket } from 'ws';
import type { WorkspaceEvent } from '#/core/records/events';
import { DEMO_PASSWORD } from './seed/seed';
import { type RunningServer, type ServerOptions, startServer } from './start';

interface Answer {
  status: number;
  // biome-ignore lint/suspicious/noExplicitAny: tests read answers of every shape
  body: any;
}

/** A server for tests, in the same process and on a free port. */
export async function startTestServer(options: Omit<ServerOptions, 'port'> = {}): Promise<TestServer> {
  return new TestServer(await startServer({ testing: true, ...options, port: 0 }));
}

export class TestServer {
  constructor(private readonly server: RunningServer) {}

  get url(): string {
    return this.server.url;
  }

  close(): Promise<void> {
    return this.server.close();
  }

  /** A call of the test door. */
  async door(name: string, fields: object = {}): Promise<Answer['body']> {
    const { status, body } = await call(this.url, 'POST', `/__test/${name}`, fields);
    if (status !== 200) throw new Error(body.error);
    return body;
  }

  /** Signs in as a member of the demo team, in its first workspace. */
  async signIn(handle: string): Promise<Caller> {
    const fields = { email: `${handle}@harbor.example`, password: DEMO_PASSWORD };
    const { body } = await call(this.url, 'POST', '/api/auth/login', fields);
    return new Caller(this.url, body.token, body.me.workspace.id, body.me.member.id);
  }
}

/** Somebody who is signed in. */
export class Caller {
  constructor(
    private readonly url: string,
    readonly token: string,
    readonly workspaceId: string,
    readonly memberId: string,
  ) {}

  get = (path: string) => this.call('GET', path);
  post = (path: string, body: object = {}) => this.call('POST', path, body);

  call(method: string, path: string, body?: object | FormData): Promise<Answer> {
    const headers = { Authorization: `Bearer ${this.token}`, 'X-Workspace-Id': this.workspaceId };
    return call(this.url, method, path, body, headers);
  }

  /** An event socket that is past its handshake. */
  async listen(): Promise<Listener> {
    const socket = new WebSocket(`${this.url.replace('http', 'ws')}/api/ws`);
    await once(socket, 'open');
    const listener = new Listener(socket);
    const { token, workspaceId } = this;
    listener.send({ type: 'auth', token, workspaceId, features: ['apps', 'run-leases'] });
    await listener.next('ready');
    return listener;
  }
}

/** Keeps the events that came, so that none is missed between two waits. */
export class Listener {
  readonly events: WorkspaceEvent[] = [];

  constructor(readonly socket: WebSocket) {
    socket.on('message', (data) => this.events.push(JSON.parse(String(data))));
  }

  send(frame: object): void {
    this.socket.send(JSON.stringify(frame));
  }

  /** The first event of a type that `test` takes, now or soon. It is taken out. */
  async next<T extends WorkspaceEvent['type']>(
    type: T,
    test: (event: Extract<WorkspaceEvent, { type: T }>) => boolean = () => true,
  ): Promise<Extract<WorkspaceEvent, { type: T }>> {
    const deadline = Date.now() + 3000;
    for (;;) {
      const at = this.events.findIndex((event) => event.type === type && test(event as never));
      if (at >= 0) return this.events.splice(at, 1)[0] as never;
      if (Date.now() > deadline) throw new Error(`No "${type}" came.`);
      await new Promise((resolve) => setTimeout(resolve, 10));
    }
  }
}

async function call(
  url: string,
  method: string,
  path: string,
  body?: object | FormData,
  headers: Record<string, string> = {},
): Promise<Answer> {
  const isForm = body instanceof FormData;
  const response = await fetch(`${url}${path}`, {
    method,
    headers: body && !isForm ? { 'Content-Type': 'application/json', ...headers } : headers,
    body: isForm ? body : body && JSON.stringify(body),
  });
  const text = await response.text();
  return { status: response.status, body: text ? JSON.parse(text) : {} };
}
