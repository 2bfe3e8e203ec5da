/*
 * Makes a small second workspace with three people of the first one and plays two written talks
 * into its rooms. The people are looked up in the world and their photos in the first space, so
 * the first team must be seeded before this runs.
 */
import { addMember } from '../account/joining';
import { createConversation } from '../conversations/conversations';
import { Space } from '../state/space';
import type { World } from '../state/world';
import { playScript } from './talkScript';

const PEOPLE = ['ana', 'farid', 'jonas'];

/**
 * Days run from old to new, and so do the times within them. Today's line counts back from now, so
 * it doesn't depend on the hour of seeding.
 */
const GENERAL = `
== 8 workdays ago
18:30 jonas: The club boat has a new rope. Please treat it kindly.
18:42 farid: Does it have a name?
18:43 jonas: Rope.
== 2 workdays ago
19:05 farid: Sunday: two boats, six people, one thermos. Who brings the second thermos?
19:20 ana: Me.
== today
== unread
-4h10 jonas: @ana the wind looks good for Sunday. Ten o'clock at the jetty?
`;

const REPAIRS = `
== 5 workdays ago
20:10 jonas: Left to do before winter: varnish, two cleats, the mystery leak.
  20:15 farid: The leak is behind the seat. It's no mystery, it's a hole.
`;

/** A workspace whose server was never updated. */
export function seedSecondWorkspace(world: World, first: Space): void {
  const space = new Space(world, {
    id: 'ws_rowing',
    name: 'Rowing Club',
    description: 'Two boats and a shed',
    inviteCode: 'ROWS-1357',
    age: 'old',
  });
  for (const handle of PEOPLE) {
    const person = world.people.get(`user_${handle}`);
    if (person)
      addMember(space, person, handle === 'jonas' ? 'owner' : 'member', {
        id: `rower_${handle}`,
        handle,
        photoUrl: first.byHandle(handle)?.photoUrl,
      });
  }
  const memberIds = PEOPLE.map((handle) => `rower_${handle}`);
  const general = {
    id: 'room_club',
    kind: 'room',
    name: 'general',
    topic: 'Wind and water',
    autoJoin: true,
  } as const;
  playScript(space, createConversation(space, { ...general, private: false, memberIds }), GENERAL);
  const repairs = { id: 'room_repairs', kind: 'room', name: 'repairs', topic: 'The mystery leak' } as const;
  playScript(space, createConversation(space, { ...repairs, private: false, memberIds }), REPAIRS);
}
