import { createConversation, seatOf } from '../../../server/conversations/conversations';
import { addMessage } from '../../../server/messages/posting';
import type { Conversation, Space } from '../../../server/state/space';

const MEMBERS = 2000;
const CONVERSATIONS = 500;
const FIRST_DAY = Date.UTC(2025, 0, 6, 9);
const MINUTE = 60_000;

/** Longer and shorter ones, as people write. */
const SAYINGS = [
  'The build is green again.',
  'Thanks @ana, that was it: the **timetable** was read before the *season* had changed.',
  'Can somebody look at the numbers of last week before we send them?',
  '- tickets sold offline\n- refunds\n- the two lines without a pier',
  'Yes.',
  "I'd rather wait for the answer of the port. They said they would write by noon, and without the new depth nobody can say whether the large boat gets in at low tide.",
  'Look at `season.end` in [the handbook](https://example.com/handbook).',
];

const timeAt = (minute: number) => new Date(FIRST_DAY + minute * MINUTE).toISOString();

/** Fills a workspace up to the size of a large company. Ana is in every conversation. */
export function growLarge(space: Space): void {
  for (let index = space.members.size; index < MEMBERS; index++) {
    const id = `member_${index}`;
    const displayName = `Person ${index}`;
    space.members.set(id, { id, kind: 'human', handle: `person${index}`, displayName, joinedAt: timeAt(0) });
  }
  for (let index = space.conversations.size; index < CONVERSATIONS; index++) {
    const kind = index % 2 === 0 ? 'room' : 'dm';
    const name = kind === 'room' ? `project-${index}` : undefined;
    const memberIds = ['member_ana', `member_${index}`];
    const conversation = createConversation(space, {
      id: `${kind}_${index}`,
      kind,
      name,
      memberIds,
      createdAt: timeAt(0),
    });
    talk(space, conversation, 3);
  }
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
