/*
 * Defines the commands for messages and for the conversation they stand in. As in the other
 * groups, each entry goes through `builtin`, which adds the defaults, and its reader only parses
 * the line. An entry without `places` is offered everywhere, and one without `available` can be
 * used at any time. Of these only `poll` is marked as posting.
 */
import { readClip, readExport, readNotify } from '../readers/messages';
import { readNothing, readText } from '../readers/plain';
import { readPoll } from '../readers/poll';
import { readInvite, readRename, readTopic } from '../readers/room';
import { readSchedule } from '../readers/schedule';
import type { SlashContext, SlashPlace } from '../types';
import { builtin } from './builtin';

/**
 * One constant for the whole group, so that no entry can end up in another by a typing slip.
 */
const group = 'messages';
/**
 * For what changes a room or who is in it: `topic`, `rename`, `invite` and `leave`.
 */
const rooms: readonly SlashPlace[] = ['room'];
/**
 * Both `attach` and `clip` add a file to the message, so they depend on the same condition.
 */
const withFiles = ({ canAttach }: SlashContext) => canAttach;

/**
 * The usage line is cut at its brackets, and anything between them is dropped. For `poll` that
 * leaves two optional arguments, the question and the answers, so "/poll" alone is complete. For
 * `invite` the first person is needed and further ones are optional. An argument's name can't
 * contain its own closing bracket, as the name would end there.
 */
export const MESSAGE_COMMANDS = [
  builtin({
    name: 'mute',
    group,
    description: 'Stop notifications from this conversation',
    read: readNothing('mute'),
  }),
  builtin({
    name: 'unmute',
    group,
    description: 'Notify you about mentions here again',
    read: readNothing('unmute'),
  }),
  builtin({
    name: 'notify',
    group,
    description: 'What this conversation notifies you about',
    args: '<all|mentions|off>',
    examples: ['/notify all', '/notify mentions', '/notify off'],
    read: readNotify,
  }),
  builtin({
    name: 'attach',
    aliases: ['file'],
    group,
    description: 'Attach a file, from Wickloft or your computer',
    available: withFiles,
    read: readNothing('attach'),
  }),
  builtin({
    name: 'clip',
    group,
    description: 'Record a voice clip, or a video one',
    args: '[video]',
    examples: ['/clip', '/clip video'],
    available: withFiles,
    read: readClip,
  }),
  builtin({
    name: 'search',
    group,
    description: 'Search messages, people and agents',
    args: '[words]',
    examples: ['/search backups', '/search from:@maya invoice'],
    read: readText,
  }),
  builtin({
    name: 'poll',
    group,
    description: 'Ask a question with answers people vote on',
    args: '["question"] ["answer" "answer"…]',
    examples: ['/poll', '/poll "Where for lunch?" "Pizza" "Sushi" "Tacos"', '/poll Ship Friday? Yes, No'],
    places: ['room', 'dm', 'group'],
    posts: true,
    read: readPoll,
  }),
  builtin({
    name: 'schedule',
    group,
    description: 'Send a message later',
    args: '<when> <message>',
    examples: ['/schedule tomorrow 9am Standup in 5 minutes', '/schedule Fri 5pm The weekly notes are up'],
    read: readSchedule,
  }),
  builtin({
    name: 'topic',
    group,
    description: "Set this room's topic",
    args: '<text>',
    places: rooms,
    read: readTopic,
  }),
  builtin({
    name: 'rename',
    group,
    description: 'Rename this room',
    args: '<name>',
    places: rooms,
    read: readRename,
  }),
  builtin({
    name: 'invite',
    group,
    description: 'Add people to this room, and agents to a private one',
    args: '<@person> [@person…]',
    examples: ['/invite @maya @tomas'],
    places: rooms,
    read: readInvite,
  }),
  builtin({
    name: 'leave',
    group,
    description: 'Leave this room',
    places: rooms,
    read: readNothing('leave'),
  }),
  builtin({
    name: 'pin',
    group,
    description: "Pin the message you're replying to, or the latest one",
    read: readNothing('pin'),
  }),
  builtin({
    name: 'export',
    group,
    description: 'Download this thread or conversation as Markdown',
    args: '[thread|room] [since]',
    examples: ['/export', '/export room since Mon', '/export thread'],
    read: readExport,
  }),
];
