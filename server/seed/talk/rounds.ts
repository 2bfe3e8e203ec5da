/*
 * Puts two agent messages into the incident and support rooms, with blocks that the team has
 * already begun to answer. The questions are in the block lists and the answers in separate state
 * records, tied together by block_id. seedRounds dates both messages by the space's clock and
 * passes them to insert, which throws if a room doesn't exist yet.
 */
import type { Block, BlockState } from '#/core/records/blocks';
import type { Space } from '../../state/space';
import { insert, momentOf } from '../talkScript';

/**
 * The item ids and block_ids are the keys that kiosksSoFar uses, so rename them in both places.
 * The alarm item repeats the limit of 15 of 20 from the INCIDENTS script.
 */
const KIOSKS: Block[] = [
  {
    type: 'checklist',
    block_id: 'before',
    title: 'Before the last two kiosks get the fix',
    items: [
      { id: 'connections', text: 'The other eight close their connections' },
      { id: 'alarm', text: 'The alarm at 15 of 20 has rung once, on purpose' },
      { id: 'notice', text: 'The notice “Buying pauses for a moment” is ready' },
      { id: 'harbours', text: 'Both harbours know the hour' },
    ],
  },
  { type: 'claim', block_id: 'call', text: 'Somebody has to call Ragnhild in Norvik.' },
  {
    type: 'approval',
    block_id: 'restart',
    title: 'Restart both kiosks tonight at 22:00?',
    text: 'They are away for **four minutes**. The last boat has left by then.',
    approvers: ['member_ana', 'member_jonas', 'member_greta'],
    required: 2,
    reasonRequired: true,
  },
];

/**
 * Builds a new object on each call, so no two seeds share one. Two of four items are done and one
 * of two required approvals is given; "call" has no entry, as nobody has claimed it.
 */
const kiosksSoFar = (at: string): Record<string, BlockState> => ({
  before: {
    done: { connections: { by: 'member_ben', at }, alarm: { by: 'member_jonas', at } },
  },
  restart: { decisions: [{ member: 'member_jonas', decision: 'approve' }] },
});

/**
 * The order of options matters: correct counts from zero, so 1 is the dog question, and the votes
 * in boatSoFar follow the same positions.
 */
const COLD_BOAT: Block[] = [
  {
    type: 'rsvp',
    block_id: 'boat',
    title: 'Ten minutes on a cold boat',
    when: 'Thursday at 12:30, free soup',
  },
  {
    type: 'poll',
    block_id: 'soup',
    question: 'Which soups would you eat?',
    options: ['Fish', 'Pumpkin', 'Lentils', 'Whatever Farid cooks'],
    multiple: true,
  },
  {
    type: 'quiz',
    block_id: 'question',
    question: 'What do passengers ask most?',
    options: ['Where is my refund?', 'Can I take my dog?', 'Why is the boat late?'],
    correct: 1,
    explanation: 'On Gull Rock the answer is “if he likes the captain”.',
  },
  {
    type: 'survey',
    block_id: 'after',
    title: 'If you were on the boat last week',
    fields: [
      { type: 'rating', action_id: 'warmth', label: 'How warm was the soup?', scale: 'emoji' },
      {
        type: 'input',
        action_id: 'lost',
        label: 'What did you look for and not find?',
        placeholder: 'The way to the refund',
        multiline: true,
      },
    ],
  },
];

/**
 * Each number in votes is the length of the voters list at the same position. Soup has 2 + 1 + 0 +
 * 1 = 4 votes from three people, since member_mira chose two, which multiple allows.
 */
const boatSoFar: Record<string, BlockState> = {
  boat: { rsvp: { member_greta: 'going', member_mira: 'maybe', member_ben: 'going' } },
  soup: {
    votes: [2, 1, 0, 1],
    voters: [['member_greta', 'member_mira'], ['member_mira'], [], ['member_ben']],
  },
  question: { votes: [1, 1, 0], voters: [['member_ben'], ['member_greta'], []] },
  after: { answers: 3 },
};

/** What agents let the team fill in together. */
export function seedRounds(space: Space): void {
  const at = (workdaysAgo: number, time: string) => momentOf(space.world.clock.now(), workdaysAgo, time);
  // The answers are dated 11:40, 25 minutes after the message, so that nobody ticks an item before
  // it was posted.
  insert(space, 'room_incidents', {
    id: 'msg_last-kiosks',
    createdAt: at(1, '11:15'),
    authorMemberId: 'agent_pilot',
    body: 'Two kiosks still keep their connections open. This is what I need from you:',
    blocks: KIOSKS,
    blockState: kiosksSoFar(at(1, '11:40')),
  });
  insert(space, 'room_support', {
    id: 'msg_cold-boat',
    createdAt: at(1, '12:05'),
    authorMemberId: 'agent_scout',
    body: 'Kemi is looking for test passengers again.',
    blocks: COLD_BOAT,
    // Each reset begins with the same answers, whatever was done to the last ones.
    blockState: structuredClone(boatSoFar),
  });
}
