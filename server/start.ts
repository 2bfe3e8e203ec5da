import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { setTimeout as wait } from 'node:timers/promises';
import { seated, signedIn } from './account/access';
import { clearOldStatuses } from './account/profile';
import { isIn } from './conversations/conversations';
import { Sockets } from './events/sockets';
import { serveContent } from './files/store';
import { type Body, readBody } from './http/body';
import { allowLocalPages } from './http/crossOrigin';
import { notFound, Refusal } from './http/refusal';
import type { Access, MemberCall } from './http/router';
import { serveWebApp } from './http/webApp';
import { serveAppPage } from './integrations/apps/pages';
import { serveGithubSignIn } from './integrations/githubPeople';
import { servePublicPage } from './publicLinks/page';
import { seedWorld } from './seed/seed';
import { Clock } from './state/clock';
import { World } from './state/world';
import { allRoutes } from './subsystems';
import { TestDoor } from './testDoor';

export interface ServerOptions {
  /** 0 takes any free port. */
  port: number;
  /** Opens "/__test/…" and makes agents quick. */
  testing?: boolean;
  /** The folder of the built browser app. */
  web?: string;
  /** "old" is a server that nobody has updated for a long while. */
  features?: 'old';
}

export interface RunningServer {
  url: string;
  port: number;
  close(): Promise<void>;
}

/**
 * 104,857,600 bytes, the figure that capabilitiesOf announces as maxUploadBytes. Change both
 * together, or clients are told a limit that calls do not keep.
 */
const UPLOAD_LIMIT = 100 * 1024 * 1024;

/** Starts a workspace server on this machine. Rejects when the port is taken. */
export async function startServer(options: ServerOptions): Promise<RunningServer> {
  const host = new Host(options);
  await host.listen();
  return { url: host.url, port: host.port, close: () => host.close() };
}

/** One listening server. The world behind it can be made anew while it runs. */
export class Host {
  readonly clock = new Clock();
  readonly sockets = new Sockets({
    // Looks in the world of the moment, so a socket that connects after a reset is checked against
    // the new people and spaces. An unknown token, an unknown workspace and a person without a
    // seat there all give null.
    authenticate: (token, spaceId) => {
      const person = this.world.people.byToken(token);
      const member = person && this.world.spaces.get(spaceId)?.memberFor(person.id);
      return member ? { spaceId, memberId: member.id, token } : null;
    },
    typing: ({ spaceId, memberId }, roomId, parentId, typing) => {
      const conversation = this.world.spaces.get(spaceId)?.conversations.get(roomId);
      if (!conversation || !isIn(conversation, memberId)) return;
      const others = conversation.record.memberIds.filter((id) => id !== memberId);
      this.sockets.send(spaceId, { type: 'conversation.typing', roomId, parentId, memberId, typing }, others);
    },
  });
  world: World;
  private readonly http: Server;
  private readonly routes = allRoutes();
  private readonly door: TestDoor | null;
  private readonly chores: ReturnType<typeof setTimeout>;

  constructor(private readonly options: ServerOptions) {
    this.world = this.newWorld();
    this.door = options.testing ? new TestDoor(this) : null;
    this.http = createServer((request, response) => void this.serve(request, response));
    this.http.on('upgrade', (request, stream, head) => this.sockets.upgrade(request, stream, head));
    // Each tick asks for the current world, so this one interval serves every world until close.
    this.chores = setInterval(() => this.world.runChores(), options.testing ? 50 : 1000);
  }

  get port(): number {
    // Before listening there is no address, so the wanted port stands in. With port 0 this gives 0
    // at first, and the port that the system chose once the server listens.
    return (this.http.address() as AddressInfo | null)?.port ?? this.options.port;
  }

  get url(): string {
    return `http://127.0.0.1:${this.port}`;
  }

  async listen(): Promise<void> {
    await new Promise<void>((resolve, reject) => {
      this.http.once('error', reject);
      this.http.listen(this.options.port, '127.0.0.1', resolve);
    }).catch((error) => {
      // The interval has run since the constructor and would keep the process alive after a failed
      // start.
      clearInterval(this.chores);
      throw error;
    });
    // Only now: the addresses of files in the seed name the port.
    this.reset();
  }

  /** Back to the seed. People stay signed in; their sockets connect anew and so reload everything. */
  reset(): void {
    // Old timers and chores end first, so that nothing planned in the old world fires later.
    // Sockets are dropped last, when the seeded world is there for clients that come back. The
    // clock is left alone: a moved time stays moved.
    this.world.stop();
    this.world = this.newWorld();
    seedWorld(this.world, this.options.features);
    this.sockets.drop();
  }

  async close(): Promise<void> {
    clearInterval(this.chores);
    this.world.stop();
    this.sockets.close();
    // The callback comes only when the connections have ended, so the order matters: stop taking
    // new ones, cut those still open, then wait. Waiting before the cut could last as long as the
    // slowest request.
    const closed = new Promise<void>((resolve) => this.http.close(() => resolve()));
    this.http.closeAllConnections();
    await closed;
  }

  private newWorld(): World {
    const { clock, sockets } = this;
    // The origin is a function because the first world is made before the server listens, when the
    // port may still be unknown.
    const world = new World({ clock, sockets, origin: () => this.url, quick: this.options.testing === true });
    world.regularly(() => clearOldStatuses(world));
    return world;
  }

  private async serve(request: IncomingMessage, response: ServerResponse): Promise<void> {
    try {
      const url = addressOf(request);
      if (allowLocalPages(request, response)) return;
      if (url.pathname.startsWith('/content/')) {
        serveContent(this.world, request, response);
      } else if (url.pathname.startsWith('/public/')) {
        servePublicPage(this.world, url.pathname, request, response);
      } else if (url.pathname.startsWith('/app-view/')) {
        serveAppPage(this.world, url.pathname, response);
      } else if (url.pathname.startsWith('/github-sign-in/')) {
        serveGithubSignIn(this.world, url.pathname, request, response);
      } else if (this.door && url.pathname.startsWith('/__test/')) {
        send(response, 200, await this.door.call(request, url));
      } else if (url.pathname.startsWith('/api/') || !this.options.web) {
        // Without a built browser app, every path left over is treated as a call, so an unknown
        // one gets a JSON 404. The await brings late failures to the catch below.
        await this.serveCall(request, response, url);
      } else {
        await serveWebApp(this.options.web, url.pathname, response);
      }
    } catch (error) {
      // Once headers are out, no other status can be sent, and a destroyed response reaches
      // nobody.
      if (response.headersSent || response.destroyed) return;
      if (error instanceof Refusal) {
        send(response, error.status, { error: error.message });
      } else {
        console.error(error);
        send(response, 500, { error: 'Something went wrong on the server.' });
      }
    }
  }

  private async serveCall(request: IncomingMessage, response: ServerResponse, url: URL): Promise<void> {
    // A refused body is kept as a value. The test door can then still note the call, with a null
    // body, and handle can report an unknown path or missing access first.
    const body = await readBody(request, UPLOAD_LIMIT).catch(refusalOnly);
    const rule = this.door?.received(request, url, body instanceof Refusal ? null : body.raw);
    if (rule?.drop) {
      response.destroy();
      return;
    }
    const page = rule?.html ?? rule?.text;
    if (page !== undefined) {
      const type = rule?.html === undefined ? 'text/plain' : 'text/html';
      response.writeHead(rule?.status ?? 200, { 'Content-Type': type }).end(page);
      return;
    }
    let answer: { status: number; body: unknown };
    // A rule with a status or a body replaces the route, which then never runs: a status of 503
    // alone sends 503 without a body. A rule with only delayMs or hold lets the route do its work.
    if (rule && (rule.status !== undefined || rule.body !== undefined)) {
      answer = { status: rule.status ?? 200, body: rule.body };
    } else {
      answer = await this.handle(request, url, body);
    }
    // The call is done; only its answer is late.
    if (rule?.delayMs) await wait(rule.delayMs);
    if (rule?.hold) await this.door?.held(rule.hold);
    send(response, answer.status, answer.body);
  }

  private async handle(
    request: IncomingMessage,
    url: URL,
    body: Body | Refusal,
  ): Promise<{ status: number; body: unknown }> {
    try {
      const method = request.method ?? 'GET';
      const match = this.routes.find(method, url.pathname);
      if (!match) throw notFound(nothingAt(url));
      if (match === 'method') throw new Refusal(405, `${url.pathname} does not take ${method}.`);
      const { route, params } = match;
      const access = this.accessFor(request, route.access);
      // A feature that is off gives the same words as an unknown path, so the call seems not to
      // exist. Access without a space counts as off. This has to follow accessFor, which supplies
      // the space.
      if (route.feature && !access.space?.has(route.feature)) throw notFound(nothingAt(url));
      if (body instanceof Refusal) throw body;
      const { fields, uploads } = body;
      const call = {
        world: this.world,
        request,
        query: url.searchParams,
        params,
        fields,
        uploads,
        ...access,
      };
      return { status: 200, body: await route.handle(call as MemberCall) };
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
      // Returned, not thrown, so that a rule's delay or hold applies to refusals too.
      return { status: error.status, body: { error: error.message } };
    }
  }

  /** What the route may rely on, refusing whoever lacks it. */
  private accessFor(request: IncomingMessage, access: Access): Partial<MemberCall> {
    if (access === 'open') return {};
    const signIn = signedIn(this.world, request);
    if (access === 'person') return signIn;
    return { ...signIn, ...seated({ world: this.world, request, ...signIn }) };
  }
}

function nothingAt(url: URL): string {
  return `This server has nothing at ${url.pathname}.`;
}

function addressOf(request: IncomingMessage): URL {
  try {
    // The path is joined as text, not resolved against a base: "//a/b" would otherwise turn "a"
    // into the host and lose it from the path.
    return new URL(`http://localhost${request.url ?? '/'}`);
  } catch {
    throw new Refusal(400, 'That address could not be read.');
  }
}

function refusalOnly(error: unknown): Refusal {
  if (error instanceof Refusal) return error;
  throw error;
}

function send(response: ServerResponse, status: number, body: unknown): void {
  if (response.destroyed) return;
  // Undefined means no content: 200 becomes 204, and another status goes out without a body. Null
  // is a value and is sent as JSON.
  if (body === undefined) {
    response.writeHead(status === 200 ? 204 : status).end();
    return;
  }
  response.writeHead(status, {
    'Content-Type': 'application/json; charset=utf-8',
    'Cache-Control': 'no-store',
  });
  response.end(JSON.stringify(body));
}
