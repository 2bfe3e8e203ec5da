/*
 * Puts two relay messages, each with a list of blocks, into the support and engineering rooms.
 * seedRequests derives a creation time from the space's clock and hands it to insert with the
 * blocks; insert adds the message and sorts the room by time. Both rooms must be in
 * space.conversations by then, or insert throws. A room's script belongs before this step, since
 * playScript appends without sorting and numbers its messages by how many are already there.
 */
import type { Block } from '#/core/records/blocks';
import { HELPDESK } from '../../integrations/helpdesk';
import { LOCKER } from '../../integrations/locker';
import type { Space } from '../../state/space';
import { insert, momentOf } from '../talkScript';

/**
 * No two elements share an action_id, so reply and close stay apart whatever their labels say. The
 * people under who are member ids such as member_greta, not the bare handles of the scripts.
 */
const LETTER: Block[] = [
  {
    type: 'section',
    text: "**Ottilie Brandt** wrote about Saltholm, yesterday's 7:10 boat:\n\n> My ticket was grey until we had left the tunnel. The captain let me on because of my hat.",
  },
  {
    type: 'actions',
    block_id: 'letter',
    elements: [
      { type: 'button', action_id: 'reply', text: 'Reply…', style: 'primary' },
      { type: 'menu', action_id: 'assign', kind: 'people', placeholder: 'Assign to' },
      { type: 'menu', action_id: 'tell', kind: 'rooms', multiple: true, placeholder: 'Tell rooms' },
      { type: 'button', action_id: 'history', text: 'Has she written before?' },
      { type: 'button', action_id: 'address', text: 'Copy address', copy: 'ottilie@mail.example' },
      {
        type: 'button',
        action_id: 'page',
        text: 'Open letter',
        url: 'https://help.harbor.example/letters/4127',
      },
      {
        type: 'button',
        action_id: 'close',
        text: 'Close',
        style: 'danger',
        who: { people: ['member_greta', 'member_mira'], owners: true },
        confirm: {
          text: 'She gets no answer then.',
          confirm: 'Close without an answer',
          deny: 'Keep it open',
        },
      },
      {
        type: 'overflow',
        action_id: 'more',
        options: [
          { text: 'Remind us tomorrow', value: 'tomorrow' },
          { text: 'This is spam', value: 'spam' },
        ],
      },
    ],
  },
];

/**
 * An initial choice names an option's value, not its text: "day" stands for "A day", so a value
 * has to be renamed in both places. The last button needs a task seeded as stale-timetable,
 * because addTask puts "task_" before a seed's id.
 */
const TEST_PHONES: Block[] = [
  {
    type: 'section',
    text: 'The small one with the cracked corner is back. **Four phones** are in the locker.',
  },
  {
    type: 'form',
    block_id: 'borrow',
    title: 'Borrow a test phone',
    fields: [
      {
        type: 'menu',
        action_id: 'phone',
        label: 'Phone',
        placeholder: 'Pick one',
        options: [
          { text: 'The small one', value: 'small' },
          { text: 'The slow one', value: 'slow' },
          { text: 'The one that folds', value: 'folding' },
          { text: 'Roberto’s old one', value: 'roberto' },
        ],
      },
      { type: 'datepicker', action_id: 'day', label: 'From' },
      { type: 'timepicker', action_id: 'hour', label: 'At', initial: '9:00' },
      {
        type: 'radio',
        action_id: 'days',
        label: 'For',
        initial: 'day',
        options: [
          { text: 'A day', value: 'day' },
          { text: 'The week', value: 'week' },
        ],
      },
      {
        type: 'checkboxes',
        action_id: 'with',
        label: 'With',
        initial: ['cable'],
        options: [
          { text: 'A cable', value: 'cable' },
          { text: 'A card that works at sea', value: 'card' },
        ],
      },
      { type: 'input', action_id: 'why', label: 'What for?', placeholder: 'Tickets in the tunnel', max: 200 },
    ],
    submit: { text: 'Reserve it' },
  },
  {
    type: 'section',
    text: 'How is the small one?',
    accessory: { type: 'rating', action_id: 'state', label: 'How is the small one?', scale: 'stars' },
  },
  {
    type: 'actions',
    block_id: 'locker',
    elements: [
      { type: 'toggle', action_id: 'quiet', text: 'Don’t remind me to bring phones back' },
      {
        type: 'button',
        action_id: 'ask',
        text: 'Ask for a new phone',
        command: { name: 'wish', text: 'a phone' },
      },
      {
        type: 'button',
        action_id: 'task',
        text: 'To test next',
        open_app: { app: 'tasks', record: { entity: 'task', id: 'task_stale-timetable' } },
      },
    ],
  },
];

/** What relays ask of the team, and what the team can ask of them. */
export function seedRequests(space: Space): void {
  // Weekends don't count. On a Wednesday at noon, two workdays ago is Monday; at 08:00 the count
  // starts from Tuesday evening and gives Friday.
  const at = (workdaysAgo: number, time: string) => momentOf(space.world.clock.now(), workdaysAgo, time);
  // A letter older than the room's newest message moves nobody's read mark: insert only moves
  // marks forward, for those who had read everything.
  insert(space, 'room_support', {
    id: 'msg_letter',
    createdAt: at(2, '10:05'),
    body: 'Ottilie Brandt wrote about yesterday’s 7:10 boat from Saltholm.',
    bot: HELPDESK.relay,
    blocks: LETTER,
  });
  // The fixed id can be referred to: a task seed whose message is "test-phones" looks up
  // msg_test-phones in addTask.
  insert(space, 'room_engineering', {
    id: 'msg_test-phones',
    createdAt: at(3, '08:40'),
    body: 'The small test phone is back in the locker.',
    bot: LOCKER.relay,
    blocks: TEST_PHONES,
  });
}
