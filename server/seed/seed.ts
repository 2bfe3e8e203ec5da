import { addMember } from '../account/joining';
import { createConversation } from '../conversations/conversations';
import { addMessage } from '../messages/posting';
import { OLD_FEATURES } from '../state/features';
import { Space } from '../state/space';
import type { World } from '../state/world';

export const DEMO_PASSWORD = 'wickloft-demo';

export function seedWorld(world: World, features?: 'old'): void {
  const space = new Space(world, {
    id: 'ws_harbor',
    name: 'Harbor Studio',
    inviteCode: 'HARB-2468',
    features: features === 'old' ? OLD_FEATURES : undefined,
  });
  const people = ['Ana Lima', 'Ben Okafor', 'Cleo Martin'].map((name) => {
    const handle = (name.split(' ')[0] ?? '').toLowerCase();
    const person = world.people.add({
      id: `user_${handle}`,
      name,
      email: `${handle}@harbor.example`,
      password: DEMO_PASSWORD,
    });
    return addMember(space, person, handle === 'ana' ? 'owner' : 'member', {
      id: `member_${handle}`,
      handle,
    });
  });
  const general = createConversation(space, {
    id: 'room_general',
    kind: 'room',
    name: 'general',
    topic: 'Everything that everybody should know',
    private: false,
    autoJoin: true,
    memberIds: people.map(({ id }) => id),
  });
  for (const [i, body] of ['Good morning!', 'Morning. The build is green again.', 'Lovely.'].entries()) {
    addMessage(space, general, {
      id: `msg_hello${i}`,
      body,
      authorMemberId: people[i]?.id,
      createdAt: new Date(world.clock.now() - (4 - i) * 600_000).toISOString(),
    });
  }
}
