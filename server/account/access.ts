/*
 * Settles who is calling, and in which workspace. `signedIn` turns the bearer token into a person;
 * `seated` builds on `calledSpace` to find the workspace and that person's member in it;
 * `ownersOnly` then judges by that member's role.
 */
import type { IncomingMessage } from 'node:http';
import { forbidden, Refusal } from '../http/refusal';
import type { MemberCall } from '../http/router';
import type { Person } from '../state/people';
import type { Space } from '../state/space';
import type { World } from '../state/world';
import { actingAs } from './apiTokens';
import { spacesOf } from './me';

interface SignedIn {
  world: World;
  person: Person;
  request: IncomingMessage;
}

export function signedIn(world: World, request: IncomingMessage): { person: Person; token: string } {
  const token = /^Bearer (.+)$/.exec(request.headers.authorization ?? '')?.[1];
  if (!token) throw new Refusal(401, 'Sign in first.');
  // The people's own tokens are tried first. `actingAs` may throw a refusal of its own instead of
  // finding nobody, for instance when a read-only token is used to write.
  const person = world.people.byToken(token) ?? actingAs(world, token, request.method);
  if (!person) throw new Refusal(401, 'You were signed out. Sign in again.');
  return { person, token };
}

/** The workspace that a call names, as far as the caller is in it; otherwise the caller's first. */
export function calledSpace({ world, person, request }: SignedIn): Space | undefined {
  const spaces = spacesOf(world, person);
  return spaces.find(({ id }) => id === request.headers['x-workspace-id']) ?? spaces[0];
}

/** The workspace and the member for a call that concerns one workspace. */
export function seated(call: SignedIn): Pick<MemberCall, 'space' | 'me'> {
  const named = call.request.headers['x-workspace-id'];
  const space = calledSpace(call);
  const me = space?.memberFor(call.person.id);
  // `calledSpace` falls back to the first workspace, so the name is compared again here. Otherwise
  // a call meant for workspace B could be carried out in A.
  if (!space || !me || (named && named !== space.id)) throw forbidden("You're not in that workspace.");
  return { space, me };
}

export function ownersOnly({ me }: Pick<MemberCall, 'me'>): void {
  if (me.role !== 'owner') throw forbidden('Only workspace owners can do that.');
}
