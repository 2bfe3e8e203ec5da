import { createConversation, seatOf } from '../../../server/conversations/conversations';
import { addMessage } from '../../../server/messages/posting';
import type { Conversation, Space } from '../../../server/state/space';

/** How many there are, and how many people are in each room. */
export interface TeamSize {
  members: number;
  conversations: number;
  inRoom: number;
}
export const LARGE: TeamSize = { members: 5000, conversations: 2000, inRoom: 200 };

const FIRST_DAY = Date.UTC(2025, 0, 6, 9);
const MINUTE = 60_000;

/** Longer and shorter ones, as people write. */
export const SAYINGS = [
  'The build is green again.',
  'Thanks @ana, that was it: the **timetable** was read before the *season* had changed.',
  'Can somebody look at the numbers of last week before we send them?',
  '- tickets sold offline\n- refunds\n- the two lines without a pier',
  'Yes.',
  "I'd rather wait for the answer of the port. They said they would write by noon, and without the new depth nobody can say whether the large boat gets in at low tide.",
  'Look at `season.end` in [the handbook](https://example.com/handbook).',
];

const timeAt = (minute: number) => new Date(FIRST_DAY + minute * MINUTE).toISOString();

/** Fills a workspace up to a size. Ana is in every conversation. */
export function grow(space: Space, { members, conversations, inRoom }: TeamSize): void {
  for (let index = space.members.size; index < members; index++) {
    const id = `member_${index}`;
    const displayName = `Person ${index}`;
    space.members.set(id, { id, kind: 'human', handle: `person${index}`, displayName, joinedAt: timeAt(0) });
  }
  const people = [...space.members.values()].filter(
    ({ id, kind }) => kind === 'human' && id !== 'member_ana',
  );
  for (let index = space.conversations.size; index < conversations; index++) {
    const isRoom = index % 2 === 0;
    const others = Array.from(
      { length: isRoom ? inRoom : 1 },
      (_, at) => people[(index + at) % people.length],
    );
    const conversation = createConversation(space, {
      id: `${isRoom ? 'room' : 'dm'}_${index}`,
      kind: isRoom ? 'room' : 'dm',
      name: isRoom ? `project-${index}` : undefined,
      memberIds: ['member_ana', ...others.flatMap((person) => person?.id ?? [])],
      createdAt: timeAt(0),
    });
    talk(space, conversation, 3);
  }
}

/** The conversations that came with the size, a room first. */
export function grown(space: Space): Conversation[] {
  return [...space.conversations.values()].filter(({ record }) => /^(room|dm)_\d+$/.test(record.id));
}

/** Somebody or other says something, `count` times. Ana has read it. */
export function talk(space: Space, conversation: Conversation, count: number): void {
  const { memberIds } = conversation.record;
  const began = conversation.messages.length;
  for (let index = began; index < began + count; index++) {
    addMessage(space, conversation, {
      // Twice the same voice, then another one.
      authorMemberId: memberIds[Math.floor(index / 2) % memberIds.length],
      body: `${SAYINGS[index % SAYINGS.length]}`,
      createdAt: timeAt(index * 3),
    });
  }
  seatOf(conversation, 'member_ana').lastReadAt = timeAt((began + count) * 3);
}
