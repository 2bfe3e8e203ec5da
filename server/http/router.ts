import type { IncomingMessage } from 'node:http';
import type { Member } from '#/core/records/workspace';
import type { Person } from '../state/people';
import type { Space } from '../state/space';
import type { World } from '../state/world';
import type { Upload } from './body';
import type { Fields } from './fields';
import { badRequest } from './refusal';

/** The names after a ":" in a route, so that a handler can only read ids that its path has. */
type ParamNames<Path extends string> = Path extends `${string}:${infer Name}/${infer Rest}`
  ? Name | ParamNames<Rest>
  : Path extends `${string}:${infer Name}`
    ? Name
    : never;

interface Call<Names extends string = string> {
  world: World;
  params: Record<Names, string>;
  query: URLSearchParams;
  fields: Fields;
  uploads: Upload[];
  request: IncomingMessage;
}

/** A call by somebody who is signed in. */
export interface PersonCall<Names extends string = string> extends Call<Names> {
  person: Person;
  token: string;
}

/** A call by a member of the workspace that it names. */
export interface MemberCall<Names extends string = string> extends PersonCall<Names> {
  space: Space;
  me: Member;
}

export type Access = 'open' | 'person' | 'member';

interface Route {
  method: string;
  segments: string[];
  access: Access;
  /** The optional feature that a workspace's server needs for it. */
  feature?: string;
  handle: (call: MemberCall) => unknown;
}

interface Match {
  route: Route;
  params: Record<string, string>;
}

/**
 * Every call that the server answers, written as "GET /api/rooms/:roomId/pins". What a handler
 * returns is sent as JSON; nothing returned is an answer without a body.
 */
export class Router {
  constructor(
    private readonly routes: Route[] = [],
    private readonly feature?: string,
  ) {}

  /** Adds calls that only servers with an optional feature have. */
  needing(feature: string): Router {
    return new Router(this.routes, feature);
  }

  open<P extends string>(route: P, handle: (call: Call<ParamNames<P>>) => unknown): void {
    this.add(route, 'open', handle as Route['handle']);
  }

  person<P extends string>(route: P, handle: (call: PersonCall<ParamNames<P>>) => unknown): void {
    this.add(route, 'person', handle as Route['handle']);
  }

  member<P extends string>(route: P, handle: (call: MemberCall<ParamNames<P>>) => unknown): void {
    this.add(route, 'member', handle as Route['handle']);
  }

  private add(route: string, access: Access, handle: Route['handle']): void {
    const [method = '', path = ''] = route.split(' ');
    this.routes.push({ method, segments: path.split('/'), access, feature: this.feature, handle });
  }

  /** The route for a path; "method" when the path exists, but not for this method. */
  find(method: string, path: string): Match | 'method' | null {
    const segments = path.split('/');
    const onPath = this.routes.filter((route) => fits(route.segments, segments));
    if (onPath.length === 0) return null;
    // "/api/rooms/browse" wins over "/api/rooms/:roomId".
    const [best] = onPath
      .filter((route) => route.method === method)
      .sort((a, b) => paramsIn(a.segments) - paramsIn(b.segments));
    return best ? { route: best, params: paramsOf(best.segments, segments) } : 'method';
  }
}

function fits(pattern: string[], path: string[]): boolean {
  return (
    pattern.length === path.length &&
    pattern.every((part, i) => (part.startsWith(':') ? path[i] !== '' : part === path[i]))
  );
}

function paramsIn(segments: string[]): number {
  return segments.filter((part) => part.startsWith(':')).length;
}

function paramsOf(pattern: string[], path: string[]): Record<string, string> {
  const params: Record<string, string> = {};
  for (const [i, part] of pattern.entries()) {
    if (!part.startsWith(':')) continue;
    try {
      params[part.slice(1)] = decodeURIComponent(path[i] ?? '');
    } catch {
      throw badRequest('That address could not be read.');
    }
  }
  return params;
}
