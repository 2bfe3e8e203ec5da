/*
 * Defines the commands about your own to-dos, reminders and presence. None of them sets `places`,
 * `posts` or `available`, so all are offered everywhere, at any time, and count as posting
 * nothing.
 */
import { readAway, readDnd, readStatus } from '../readers/presence';
import { readRemind, readTodo } from '../readers/tasks';
import { builtin } from './builtin';

const group = 'you';

export const YOUR_COMMANDS = [
  builtin({
    name: 'todo',
    aliases: ['task'],
    group,
    description: 'Make a to-do, for you, a teammate or an agent',
    args: '[text] [@who] [due]',
    examples: [
      '/todo Send the invoice Fri',
      '/todo Review the PR @maya by tomorrow 5pm',
      '/todo (in a thread: from its first message)',
    ],
    read: readTodo,
  }),
  builtin({
    name: 'remind',
    aliases: ['reminder'],
    group,
    description: 'Remind you or someone at a time',
    args: '<me|@who> <when> <what>',
    examples: [
      '/remind me tomorrow 9am to call the bank',
      '/remind @tomas Fri to send the slides',
      '/remind me to stretch in 2h',
    ],
    read: readRemind,
  }),
  builtin({
    name: 'status',
    group,
    description: 'Set or clear your status',
    args: '[emoji] <text> [until]',
    examples: ['/status 🗓️ In a meeting until 3pm', '/status 🤒 Out sick for 2d', '/status clear'],
    read: readStatus,
  }),
  builtin({
    name: 'away',
    group,
    description: 'Set an away status until a time',
    args: '<until when> ["note"]',
    examples: ['/away until Mon "Back Tuesday"', '/away 2h', '/away until Fri 5pm'],
    read: readAway,
  }),
  builtin({
    name: 'dnd',
    group,
    description: 'Pause notifications everywhere, for a while',
    args: '[how long|off]',
    examples: ['/dnd 1h', '/dnd until 5pm', '/dnd off'],
    read: readDnd,
  }),
];
