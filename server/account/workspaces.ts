/*
 * Takes a workspace from its creation, and joining it by code, to its name, logo, invites and
 * roles. Creating and joining answer with what meIn gives for that space. Changes of the record
 * end in changed, which tells the workspace and returns the record. Those and the change of a role
 * start with ownersOnly, before the request's content is looked at.
 */
import type { Member } from '#/core/records/workspace';
import { storePicture } from '../files/store';
import { badRequest, conflict, found, notFound } from '../http/refusal';
import type { Router } from '../http/router';
import { newInviteCode } from '../state/ids';
import type { Space } from '../state/space';
import { ownersOnly } from './access';
import { createWorkspace, joinWorkspace } from './joining';
import { meIn, summariesFor } from './me';
import { requiredUpload } from './profile';

export function workspaceRoutes(routes: Router): void {
  routes.person('GET /api/workspaces', ({ world, person }) => summariesFor(world, person));

  routes.person('POST /api/workspaces', ({ world, person, fields }) => {
    const name = fields.text('name', 'Give the workspace a name.').slice(0, 80);
    return meIn(world, person, createWorkspace(world, person, name));
  });

  routes.person('POST /api/workspaces/join', ({ world, person, fields }) => {
    const code = lettersOf(fields.text('inviteCode', 'Enter the invite code.'));
    // Both codes go through lettersOf, so "ab-12 cd" finds a workspace whose code is kept as
    // "AB12-CD".
    const space = [...world.spaces.values()].find(({ record }) => lettersOf(record.inviteCode) === code);
    if (!space) throw notFound("That code doesn't work. Ask your teammate for a new one.");
    // Somebody who is a member already gets no second member, just the workspace again.
    if (!space.memberFor(person.id)) joinWorkspace(space, person);
    return meIn(world, person, space);
  });

  routes.member('GET /api/workspace', ({ space }) => space.record);

  routes.member('PATCH /api/workspace', (call) => {
    ownersOnly(call);
    const { space, fields } = call;
    if (fields.has('name'))
      space.record.name = fields.text('name', 'Give the workspace a name.').slice(0, 80);
    // A blank description becomes null, and one that wasn't sent stays.
    if (fields.has('description'))
      space.record.description = fields.optionalText('description')?.trim() || null;
    return changed(space);
  });

  routes.member('PUT /api/workspace/logo', (call) => {
    ownersOnly(call);
    call.space.record.logoUrl = storePicture(call.world, requiredUpload(call.uploads));
    return changed(call.space);
  });

  routes.member('DELETE /api/workspace/logo', (call) => {
    ownersOnly(call);
    call.space.record.logoUrl = null;
    return changed(call.space);
  });

  routes.member('POST /api/workspace/invite-code', (call) => {
    ownersOnly(call);
    // The former code stops working at once, because joining compares with the one on the record.
    // Whoever joined with it remains a member.
    call.space.record.inviteCode = newInviteCode();
    return changed(call.space);
  });

  // No letter leaves this machine: an address that could get one counts as sent.
  routes.member('POST /api/workspace/invites', ({ fields }) => {
    const emails = fields.ids('emails').map((email) => email.trim());
    if (emails.length === 0) throw badRequest('Name at least one address.');
    // Stricter than the check at signup: the part after the @ needs a dot with something on both
    // sides.
    const valid = (email: string) => /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(email);
    return { sent: emails.filter(valid), failed: emails.filter((email) => !valid(email)) };
  });

  routes.member('GET /api/members', ({ space }) => [...space.members.values()]);

  routes.member('PATCH /api/members/:memberId/role', (call) => {
    ownersOnly(call);
    const { space, params, fields } = call;
    const member = found(space.members.get(params.memberId), 'That person left the workspace.');
    if (member.kind !== 'human') throw badRequest('Only people have a role.');
    const role = fields.oneOf('role', ['owner', 'member']);
    // True when nobody else is an owner. With Ana as the only owner, making her a member is
    // refused; with Ana and Ben as owners it goes through. Making somebody a member who is one
    // already passes too, as the owner found has another id.
    if (role === 'member' && owners(space).every(({ id }) => id === member.id)) {
      throw conflict('A workspace needs an owner. Make someone else an owner first.');
    }
    member.role = role;
    space.push({ type: 'member.updated', member });
    return member;
  });
}

function owners(space: Space): Member[] {
  return [...space.members.values()].filter(({ role }) => role === 'owner');
}

/**
 * Call it once the record has its new values, since the event carries the record itself.
 */
function changed(space: Space): Space['record'] {
  space.push({ type: 'workspace.updated', workspace: space.record });
  return space.record;
}

/** An invite code as it counts, however somebody wrote it down. */
const lettersOf = (code: string) => code.toUpperCase().replace(/[^A-Z0-9]/g, '');
