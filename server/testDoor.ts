/*
 * Lets a test steer a running server: act as any member, push events, move the clock, change
 * features, and spoil chosen answers. Host sends paths under "/__test/" to call, while serveCall
 * reports ordinary calls to received and obeys the rule that comes back. Rules, noted calls and
 * held answers live here and not in the world, so the reset here clears them itself before it
 * resets the host. Calls to the door itself are not noted and meet no rules.
 */
import type { IncomingMessage } from 'node:http';
import type { WorkspaceEvent } from '#/core/records/events';
import type { Capabilities, Member } from '#/core/records/workspace';
import { readBody } from './http/body';
import type { Fields } from './http/fields';
import { badRequest, found, notFound } from './http/refusal';
import type { Host } from './start';
import type { Space } from './state/space';

/** What happens to the next calls of a path. */
export interface Rule {
  method?: string;
  /** "*" stands for any one part of it. */
  path: string;
  status?: number;
  body?: unknown;
  /** What something in front of the server says, as a proxy does while it restarts. */
  text?: string;
  /**
   * Wins over text when both are given. Either one is sent at once, without regard to delayMs or
   * hold, and the route does not run.
   */
  html?: string;
  delayMs?: number;
  /** The name under which its answer is let go. */
  hold?: string;
  /**
   * Cuts the connection without an answer, whatever else the rule says. The route does not run.
   */
  drop?: boolean;
  /** 1 when absent. */
  times?: number;
}

interface ReceivedCall {
  method: string;
  path: string;
  query: Record<string, string>;
  headers: IncomingMessage['headers'];
  body: unknown;
}

const CALLS_KEPT = 2000;

/** The calls under "/__test/", with which a test plays the other people and the bad network. */
export class TestDoor {
  private rules: Rule[] = [];
  private calls: ReceivedCall[] = [];
  private readonly holds = new Map<string, (() => void)[]>();

  constructor(private readonly host: Host) {}

  async call(request: IncomingMessage, url: URL): Promise<unknown> {
    // "/__test/as/ada" splits into "", "__test", "as" and "ada"; the first two are skipped.
    const [, , name = '', handle = ''] = url.pathname.split('/');
    if (request.method === 'GET' && name === 'calls') return this.calls;
    const { fields } = await readBody(request, 0);
    switch (name) {
      case 'reset':
        return this.reset();
      case 'as':
        return this.actAs(decodeURIComponent(handle), fields);
      case 'push':
        return this.push(fields);
      case 'next':
        this.rules.push(fields.values as unknown as Rule);
        return {};
      case 'release':
        return this.release(fields.text('hold'));
      case 'sockets':
        return this.changeSockets(fields);
      case 'revoke':
        return this.revoke(fields.text('handle'));
      case 'features':
        return this.changeFeatures(fields);
      case 'clock':
        return this.setClock(fields);
      default:
        throw notFound(`There is no test call "${name}".`);
    }
  }

  /** Notes a call and gives the rule that it falls under. */
  received(request: IncomingMessage, url: URL, body: unknown): Rule | undefined {
    const { method = 'GET', headers } = request;
    const path = url.pathname;
    this.calls.push({ method, path, query: Object.fromEntries(url.searchParams), headers, body });
    // Call 2001 pushes out the oldest, so a long run does not grow without end.
    if (this.calls.length > CALLS_KEPT) this.calls.shift();
    // The oldest rule that fits wins, so rules for one path are used up in the order in which they
    // were added.
    const rule = this.rules.find((r) => (!r.method || r.method === method) && matches(r.path, path));
    if (!rule) return undefined;
    // With times at 2, the first call leaves 1 and the rule stays; the second leaves 0 and removes
    // it. Without times, one call uses it up.
    rule.times = (rule.times ?? 1) - 1;
    if (rule.times <= 0) this.rules = this.rules.filter((other) => other !== rule);
    return rule;
  }

  /**
   * Waits until release is called with this name. Several answers may wait under one name and are
   * let go together. An earlier release is not remembered.
   */
  held(name: string): Promise<void> {
    return new Promise((resolve) => {
      this.holds.set(name, [...(this.holds.get(name) ?? []), resolve]);
    });
  }

  private release(name: string): object {
    const waiting = this.holds.get(name) ?? [];
    this.holds.delete(name);
    for (const go of waiting) go();
    return { released: waiting.length };
  }

  private reset(): object {
    this.rules = [];
    this.calls = [];
    // Runs over a copy of the names, since release deletes from the map. Answers still held are
    // let go, so that their requests do not hang after the reset.
    for (const name of [...this.holds.keys()]) this.release(name);
    this.host.sockets.refusing = false;
    this.host.reset();
    return {};
  }

  /** Sends the call through the server's own front, so that it meets the same checks as any other. */
  private async actAs(handle: string, fields: Fields): Promise<unknown> {
    const { space, member } = this.member(handle);
    const { people } = this.host.world;
    const personId = space.personOf(member.id);
    // A member without an account, such as an agent, gets one on first use. Seating it below lets
    // personOf find the same person next time.
    const person =
      (personId && people.get(personId)) ||
      people.add({
        name: member.displayName,
        email: `${handle}@agents.invalid`,
        password: 'agents never sign in',
      });
    if (!personId) space.seat(person.id, member);
    const body = fields.values.body;
    const response = await fetch(`${this.host.url}${fields.text('path')}`, {
      method: fields.optionalText('method') ?? (body === undefined ? 'GET' : 'POST'),
      headers: {
        Authorization: `Bearer ${people.newToken(person)}`,
        'X-Workspace-Id': space.id,
        ...(body === undefined ? {} : { 'Content-Type': 'application/json' }),
      },
      body: body === undefined ? undefined : JSON.stringify(body),
    });
    const text = await response.text();
    // An answer without content, such as a 204, has no text to parse and becomes an empty object.
    const answer = text ? JSON.parse(text) : {};
    if (!response.ok) throw badRequest(`As ${handle}: ${response.status} ${answer.error}`);
    return answer;
  }

  private push(fields: Fields): object {
    const event = fields.record('event');
    if (!event) throw badRequest('Which event?');
    const to = fields.optionalText('to');
    const frame = event.values as unknown as WorkspaceEvent;
    // With a handle, only that member gets the event; without one, everybody in every workspace
    // does. Nothing stored changes.
    if (to) {
      const { space, member } = this.member(to);
      space.push(frame, [member.id]);
    } else {
      for (const space of this.host.world.spaces.values()) space.push(frame);
    }
    return {};
  }

  private changeSockets(fields: Fields): object {
    if (fields.has('refuse')) this.host.sockets.refusing = fields.flag('refuse');
    if (fields.flag('drop')) this.host.sockets.drop();
    return {};
  }

  private revoke(handle: string): object {
    const { space, member } = this.member(handle);
    const person = this.host.world.people.get(space.personOf(member.id) ?? '');
    this.host.world.people.revokeAll(found(person, `${handle} has no account.`));
    // The new key makes old tokens fail, but an open socket showed its token only when it
    // connected, so it is dropped as well.
    this.host.sockets.drop((seated) => seated?.memberId === member.id);
    return {};
  }

  private changeFeatures(fields: Fields): object {
    const on = fields.ids('on');
    const off = fields.ids('off');
    const changes = (fields.record('capabilities')?.values ?? {}) as Partial<Capabilities>;
    for (const space of this.host.world.spaces.values()) {
      const { capabilities } = space.record;
      const kept = capabilities.features.filter((feature) => !off.includes(feature));
      // Features go in last and so override any in the changes. A name in both lists ends up on: a
      // and b, with b off and b and c on, give a, b and c.
      Object.assign(capabilities, changes, { features: [...new Set([...kept, ...on])] });
      space.push({ type: 'workspace.updated', workspace: space.record });
    }
    return {};
  }

  private setClock(fields: Fields): object {
    const now = fields.values.now;
    // Neither a number nor a time gives NaN, which brings the real time back.
    const moment = typeof now === 'number' ? now : Date.parse(fields.time('now') ?? '');
    this.host.clock.set(Number.isNaN(moment) ? null : moment);
    // Checks what is due at the new time before answering. Work planned with World.later runs on
    // real timers and does not move.
    this.host.world.runChores();
    return { now: new Date(this.host.clock.now()).toISOString() };
  }

  private member(handle: string): { space: Space; member: Member } {
    // If two workspaces use the handle, the one added first wins.
    for (const space of this.host.world.spaces.values()) {
      const member = space.byHandle(handle);
      if (member) return { space, member };
    }
    throw notFound(`Nobody is called ${handle}.`);
  }
}

function matches(pattern: string, path: string): boolean {
  const wanted = pattern.split('/');
  const parts = path.split('/');
  return wanted.length === parts.length && wanted.every((part, i) => part === '*' || part === parts[i]);
}
