/*
 * Lets a signed-in person read and change how they appear, and ends statuses whose time has
 * passed. Each change travels as a partial member through changeEverywhere, which copies it onto
 * the person's member in each of their workspaces and pushes an event there. Name and status are
 * written to the person as well, so those two are kept in two places and have to change together.
 */
import type { Member, MemberStatus } from '#/core/records/workspace';
import { storePicture } from '../files/store';
import type { Upload } from '../http/body';
import type { Fields } from '../http/fields';
import { badRequest } from '../http/refusal';
import type { PersonCall, Router } from '../http/router';
import type { World } from '../state/world';
import { calledSpace } from './access';
import { meIn, spacesOf } from './me';

const PROFILE = ['title', 'pronouns', 'about', 'timeZone'] as const;

export function profileRoutes(routes: Router): void {
  routes.person('GET /api/me', (call) => meIn(call.world, call.person, calledSpace(call)));

  routes.person('PATCH /api/me', (call) => {
    const { fields, person } = call;
    // Holds just the fields that the request sent, so the later Object.assign leaves the others as
    // they are.
    const changes: Partial<Member> = {};
    if (fields.has('name')) {
      person.name = fields.text('name', 'Your name is needed.').slice(0, 80);
      changes.displayName = person.name;
    }
    if (fields.has('status')) {
      person.status = statusFrom(fields.record('status'));
      changes.status = person.status;
    }
    for (const field of PROFILE) {
      // A blank value clears the field: a title of two spaces is trimmed to nothing and becomes
      // null. A title left out isn't touched.
      if (fields.has(field)) changes[field] = fields.optionalText(field)?.trim() || null;
    }
    return { member: changeEverywhere(call, changes) };
  });

  routes.person('PUT /api/me/photo', (call) => {
    const url = storePicture(call.world, requiredUpload(call.uploads));
    return changeEverywhere(call, { photoUrl: url });
  });

  routes.person('DELETE /api/me/photo', (call) => changeEverywhere(call, { photoUrl: null }));
}

export function requiredUpload(uploads: Upload[]): Upload {
  const upload = uploads.find(({ field }) => field === 'file');
  if (!upload) throw badRequest('There is no file in that form.');
  return upload;
}

function statusFrom(fields: Fields | null): MemberStatus | null {
  if (!fields) return null;
  const emoji = fields.optionalText('emoji')?.trim() ?? '';
  const text = fields.optionalText('text')?.trim() ?? '';
  if (text.length > 100) throw badRequest('A status has at most 100 characters.');
  // Blank text without an emoji counts as no status, so the old one is cleared.
  return emoji || text ? { emoji, text, expiresAt: fields.time('expiresAt') } : null;
}

/** A status ends at its time, whoever is looking. */
export function clearOldStatuses(world: World): void {
  for (const space of world.spaces.values()) {
    for (const member of space.members.values()) {
      const { expiresAt } = member.status ?? {};
      // A status without an end stays. One that ends exactly now is over already.
      if (!expiresAt || Date.parse(expiresAt) > world.clock.now()) continue;
      const person = world.people.get(space.personOf(member.id) ?? '');
      if (person) person.status = null;
      member.status = null;
      space.push({ type: 'member.updated', member });
    }
  }
}

/** A person looks the same in all their workspaces. Gives their member in the one that was called. */
export function changeEverywhere(call: PersonCall, changes: Partial<Member>): Member | null {
  const { world, person } = call;
  for (const space of spacesOf(world, person)) {
    const member = space.memberFor(person.id);
    if (!member) continue;
    Object.assign(member, changes);
    space.push({ type: 'member.updated', member });
  }
  // Null when no workspace was called or the person has no member there. The changes have been
  // made all the same.
  return calledSpace(call)?.memberFor(person.id) ?? null;
}
