import { serverHost } from './address';
import { parseAgain } from './parsing';

export type Method = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';

/** The one error of server calls. `status` is the answer's, or 0 when there was no usable one. */
export class ApiError extends Error {
  readonly status: number;
  /** The error doesn't come from a Wickloft server: while one restarts, a proxy before it may answer. */
  readonly foreign: boolean;

  constructor(message: string, status: number, foreign = false) {
    super(message);
    this.name = 'ApiError';
    this.status = status;
    this.foreign = foreign;
  }
}

/** The server refused a call because of how things stand there now. */
export function isConflict(failure: unknown): failure is ApiError {
  return failure instanceof ApiError && failure.status === 409;
}

/** The answer of GET "/api/server". */
export interface ServerInfo {
  version: string;
}

type SignedOutListener = (server: string, token: string) => void;

const signedOutListeners = new Set<SignedOutListener>();

/** `listener` learns of every server that refused a token, and of which. Returns what removes it. */
export function onSignedOut(listener: SignedOutListener): () => void {
  signedOutListeners.add(listener);
  return () => {
    signedOutListeners.delete(listener);
  };
}

/**
 * These stand for an answer that is empty or just a word like "OK", and for a page or half an answer. Each is one
 * object, to be told from a real answer.
 */
export const EMPTY: object = Object.freeze({});
export const UNREADABLE: object = Object.freeze({});

/** The caller passes an empty object, and the call puts into it what ends the call. */
export interface Abort {
  cancel?: () => void;
}

/** How long a call may take: a dead connection never says so. Reading may bring much over a slow one. */
const PATIENCE = { reading: 120_000, writing: 60_000 };

/** How long a check may take: the person waits for it, and may have mistyped the address. */
const LONGEST_CHECK = 15_000;

let begin: (() => Promise<void>) | undefined;

/** Lets calls wait for a moment before they go out. A start makes two dozen, which its first frame would wait for. */
export function callAfter(moment: () => Promise<void>): void {
  begin = moment;
}

/** One JSON call. The answer is unchecked: `callsTo` gives calls whose answers have a known shape. */
export async function request(
  server: string,
  token: string | null,
  workspaceId: string | null,
  method: Method,
  path: string,
  body?: unknown,
  abort: Abort = {},
): Promise<unknown> {
  const headers: Record<string, string> = {
    ...accessHeaders(token, workspaceId),
    'X-Wickloft-Understands': 'run-leases',
  };
  if (body !== undefined) headers['Content-Type'] = 'application/json';

  const ending = new AbortController();
  abort.cancel = () => ending.abort();
  if (begin) await begin();
  const timer = setTimeout(abort.cancel, method === 'GET' ? PATIENCE.reading : PATIENCE.writing);
  let status: number;
  let text: string;
  try {
    const response = await fetch(server + path, {
      method,
      headers,
      body: body === undefined ? undefined : JSON.stringify(body),
      signal: ending.signal,
    });
    status = response.status;
    text = await response.text();
  } catch {
    throw unreachable(server);
  } finally {
    clearTimeout(timer);
  }
  const source = method === 'GET' ? `${workspaceId} ${server}${path}` : undefined;
  return readAnswer(server, token, status, text, undefined, source);
}

export async function checkServer(server: string): Promise<ServerInfo> {
  const call: Abort = {};
  const timer = setTimeout(() => call.cancel?.(), LONGEST_CHECK);
  try {
    const answer = await request(server, null, null, 'GET', '/api/server', undefined, call);
    if (!(answer as Partial<ServerInfo> | null)?.version) throw notWickloft();
    return answer as ServerInfo;
  } finally {
    clearTimeout(timer);
  }
}

/**
 * Finds the server that an address belongs to. A server may live under a path, but most paths are those of an
 * invitation or of a page in the browser. So every part of the path is tried, all at once: what doesn't
 * answer takes its time.
 */
export async function findServer(address: string): Promise<string> {
  const around = placesAround(address).map(async (place) => (await isServer(place)) && place);
  try {
    await checkServer(address);
    return address;
  } catch (error) {
    for (const place of around) {
      const found = await place;
      if (found) return found;
    }
    throw error;
  }
}

/** The addresses above this one, the nearest first. */
function placesAround(address: string): string[] {
  const [, origin = address, path = ''] = /^(https?:\/\/[^/?#]+)([^?#]*)/.exec(address) ?? [];
  const names = path.split('/').filter(Boolean);
  const places = [...names, ''].map((_, depth) => [origin, ...names.slice(0, depth)].join('/'));
  return places.reverse().filter((place) => place !== address);
}

const isServer = (address: string) =>
  checkServer(address).then(
    () => true,
    () => false,
  );

export function accessHeaders(token: string | null, workspaceId: string | null): Record<string, string> {
  return {
    ...(token && { Authorization: `Bearer ${token}` }),
    ...(workspaceId && { 'X-Workspace-Id': workspaceId }),
  };
}

/** The parsed answer of a success; throws for a refusal, after signing out whoever's token was refused. */
export function readAnswer(
  server: string,
  token: string | null,
  status: number,
  text: string,
  refusal = `The server answered ${status}.`,
  source?: string,
): unknown {
  const answer = status === 204 ? {} : parse(text, source);
  if (status >= 200 && status < 300) {
    // A phone gives what it has when the connection breaks half-way.
    if (answer === UNREADABLE && /^\s*[[{]/.test(text)) throw unreachable(server);
    return answer;
  }
  if (status === 401 && token) {
    for (const listener of [...signedOutListeners]) listener(server, token);
  }
  const error = (answer as { error?: unknown } | null)?.error;
  throw new ApiError(error == null ? refusal : String(error), status, error == null);
}

export function unreachable(server: string): ApiError {
  return new ApiError(`Can't reach ${serverHost(server)}. Check the address and your connection.`, 0);
}

export function notWickloft(): ApiError {
  return new ApiError("That address answered, but it isn't a Wickloft server.", 0);
}

function parse(text: string, source: string | undefined): unknown {
  try {
    return parseAgain(text, source);
  } catch {
    return /^\s*[<[{]/.test(text) ? UNREADABLE : EMPTY;
  }
}
