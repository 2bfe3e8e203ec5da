import type { Member } from '#/core/records/workspace';
import { createConversation, pushConversation, seatOf } from '../conversations/conversations';
import { postSystem } from '../messages/posting';
import { newId } from '../state/ids';
import type { Person } from '../state/people';
import { Space } from '../state/space';
import type { World } from '../state/world';

/** Makes a workspace with one owner and the room that everybody is in. */
export function createWorkspace(world: World, owner: Person, name: string): Space {
  const space = new Space(world, { name });
  const member = addMember(space, owner, 'owner');
  createConversation(space, {
    kind: 'room',
    name: 'general',
    topic: 'Everything that everybody should know',
    private: false,
    autoJoin: true,
    createdBy: null,
    memberIds: [member.id],
  });
  return space;
}

/** Makes somebody a member of a workspace and of the rooms that everybody is in. */
export function joinWorkspace(space: Space, person: Person): Member {
  const member = addMember(space, person, 'member');
  space.push({ type: 'member.updated', member });
  for (const conversation of space.conversations.values()) {
    if (!conversation.record.autoJoin || conversation.record.archivedAt) continue;
    conversation.record.memberIds.push(member.id);
    seatOf(conversation, member.id).lastReadAt = space.now();
    pushConversation(space, conversation);
    postSystem(space, conversation, { event: 'person_joined', actorId: member.id }, 'joined');
  }
  return member;
}

export function addMember(
  space: Space,
  person: Person,
  role: 'owner' | 'member',
  fields?: Partial<Member>,
): Member {
  const member: Member = {
    id: newId('member'),
    kind: 'human',
    handle: personHandle(space, person.name),
    displayName: person.name,
    role,
    photoUrl: null,
    status: person.status,
    email: person.email,
    joinedAt: space.now(),
    ...fields,
  };
  space.seat(person.id, member);
  return member;
}

/** These call on everybody. */
const TAKEN = ['room', 'channel', 'all', 'everyone', 'here'];

export function isFree(space: Space, handle: string): boolean {
  return !TAKEN.includes(handle) && !space.byHandle(handle);
}

/** "Ana Lima" becomes "ana", or "ana-lima" when there is an ana already, or "ana-lima-2". */
function personHandle(space: Space, name: string): string {
  const words = name
    .normalize('NFD')
    .toLowerCase()
    .replace(/[^a-z0-9\s-]/g, '')
    .split(/[\s-]+/)
    .filter(Boolean);
  const whole = words.join('-').slice(0, 30) || 'someone';
  const first = words[0] ?? whole;
  return isFree(space, first) ? first : freeHandle(space, whole);
}

/** The handle itself, or with the first number that nobody has. */
export function freeHandle(space: Space, handle: string): string {
  let free = handle;
  for (let n = 2; !isFree(space, free); n++) free = `${handle}-${n}`;
  return free;
}
