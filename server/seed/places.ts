/*
 * Creates the team's rooms, direct conversations and chats with agents, and plays a script into
 * each so that it has a history. Rooms and direct conversations come from tables and share one
 * helper; chats between a person and an agent are created in another way and may hold several
 * sessions. Scripts are played right after creation, and archiving follows once those of the rooms
 * and direct conversations are done. Members and agents must already be in the space, because the
 * agent chats look them up.
 */
import { chatBetween, createAgentChat, newSession } from '../conversations/agentChats';
import { createConversation, seatOf } from '../conversations/conversations';
import type { Conversation, SharedConversation, Space } from '../state/space';
import { AGENT_CHATS } from './talk/agentChats';
import * as direct from './talk/direct';
import { GENERAL } from './talk/general';
import { RELEASE } from './talk/release';
import * as teams from './talk/teams';
import { momentOf, playScript } from './talkScript';

/**
 * Handles are parted by single spaces here and in the tables below; a second space would yield an
 * empty handle and the id “member_”.
 */
const EVERYONE = 'ana ben cleo emi farid greta hugo ines jonas kemi luca mira';

/**
 * The short form of a room. Its name is not in here but is the key of the table, and `id` is given
 * without the room_ prefix.
 */
interface Room {
  id: string;
  people: string;
  topic: string;
  script: string;
  /** How long there has been this room. */
  workdays?: number;
  /**
   * Overrides for single fields, applied after the defaults.
   */
  more?: Partial<SharedConversation>;
}

/**
 * Name and id may differ: “release-3” has the id room_release and “spring-offsite” has
 * room_offsite. Other seeds refer to the id, so a room can be renamed by its key alone, but a new
 * id has to be followed up wherever it is used.
 */
const ROOMS: Record<string, Room> = {
  general: {
    id: 'general',
    people: EVERYONE,
    topic: 'Everything that everybody should know',
    script: GENERAL,
    workdays: 220,
    more: { autoJoin: true, createdBy: null },
  },
  'release-3': {
    id: 'release',
    people: 'ana ben cleo emi farid greta hugo ines jonas kemi',
    topic: 'Tidetable 3.0: offline tickets, delays, one timetable',
    script: RELEASE,
    more: {
      guideline: {
        text: 'Only 3.0 here.\n\n- Answer in **at most five lines**.\n- Link the pull request you mean.\n- If it touches money, name Ben.',
        updatedBy: 'member_ana',
      },
    },
  },
  design: {
    id: 'design',
    people: 'ana cleo emi hugo ines kemi',
    topic: 'Screens, words and the friendly bicycle',
    script: teams.DESIGN,
  },
  engineering: {
    id: 'engineering',
    people: 'ana ben emi farid hugo jonas kemi',
    topic: 'How it works, and why it did not',
    script: teams.ENGINEERING,
    more: { createdBy: 'member_ben' },
  },
  support: {
    id: 'support',
    people: 'ana ben cleo greta kemi mira',
    topic: 'What passengers write to us',
    script: teams.SUPPORT,
    more: { createdBy: 'member_greta', answerAgentId: 'agent_scout' },
  },
  incidents: {
    id: 'incidents',
    people: 'ana ben greta jonas kemi luca',
    topic: 'Only when something is broken',
    script: teams.INCIDENTS,
    more: { createdBy: 'member_jonas' },
  },
  random: {
    id: 'random',
    people: EVERYONE,
    topic: 'Dolphins, soup and Roberto',
    script: teams.RANDOM,
    more: { createdBy: 'member_hugo' },
  },
  marketing: {
    id: 'marketing',
    people: 'ana cleo hugo ines mira',
    topic: '',
    script: teams.MARKETING,
    more: { createdBy: 'member_ines' },
  },
  partners: {
    id: 'partners',
    people: 'greta luca mira',
    topic: 'Ferry lines, signed and nearly signed',
    script: teams.PARTNERS,
    more: { createdBy: 'member_mira' },
  },
  cycling: {
    id: 'cycling',
    people: 'ben farid jonas',
    topic: 'No hills worth mentioning',
    script: teams.CYCLING,
    more: { createdBy: 'member_farid' },
  },
  leads: {
    id: 'leads',
    people: 'ana jonas luca',
    topic: 'Money and people',
    script: teams.LEADS,
    more: {
      private: true,
      agents: [{ memberId: 'agent_ledger', addedBy: 'member_luca', visibleFrom: null }],
    },
  },
  'spring-offsite': {
    id: 'offsite',
    people: 'ana ben cleo emi farid greta hugo jonas luca mira',
    topic: 'Two nights on Saltholm',
    script: teams.OFFSITE,
  },
};

const DIRECT: [id: string, people: string, script: string][] = [
  ['ana-ben', 'ana ben', direct.ANA_BEN],
  ['ana-cleo', 'ana cleo', direct.ANA_CLEO],
  ['ana-greta', 'greta ana', direct.ANA_GRETA],
  ['ana-mira', 'mira ana', direct.ANA_MIRA],
  ['testers', 'ana emi kemi', direct.TESTERS],
  ['birthday', 'ana ben greta', direct.BIRTHDAY],
  ['norvik-visit', 'mira ana luca', direct.NORVIK_VISIT],
  ['ben-jonas', 'jonas ben', direct.BEN_JONAS],
  ['ana-notes', 'ana', direct.ANA_NOTES],
];

/** What was archived, and how many workdays ago. */
const ARCHIVED: [id: string, workdaysAgo: number][] = [
  ['room_offsite', 30],
  ['dm_birthday', 15],
  ['dm_norvik-visit', 9],
];

/** The team's rooms and conversations, with what was said in them. */
export function seedPlaces(space: Space): void {
  const at = (workdaysAgo: number) => momentOf(space.world.clock.now(), workdaysAgo, '08:30');
  const ids = (handles: string) => handles.split(' ').map((handle) => `member_${handle}`);
  for (const [name, { id, people, topic, script, workdays = 60, more }] of Object.entries(ROOMS)) {
    // Unless `more` says otherwise, a room is public and made by Ana; it has to be spread last for
    // that. General sets createdBy to null this way, and leads becomes private. Rooms without
    // `workdays` are 60 workdays old.
    const fields = { name, topic, private: false, createdBy: 'member_ana', createdAt: at(workdays), ...more };
    play(space, { id: `room_${id}`, kind: 'room', memberIds: ids(people), ...fields }, script);
  }
  for (const [id, people, script] of DIRECT) {
    const memberIds = ids(people);
    // The first handle is the creator, so the order in the table matters: “greta ana” was begun by
    // Greta, though its id is ana-greta.
    const [createdBy] = memberIds;
    play(
      space,
      { id: `dm_${id}`, kind: 'dm', private: true, memberIds, createdBy, createdAt: at(50) },
      script,
    );
  }
  // Ids carry their full prefix here, as rooms and direct conversations are mixed, and one that
  // isn't found is passed over. Each date has to be later than the creation: dm_birthday was made
  // 50 workdays ago and archived 15 ago.
  for (const [id, workdaysAgo] of ARCHIVED) {
    const conversation = space.conversations.get(id);
    if (conversation) conversation.record.archivedAt = at(workdaysAgo);
  }
  // Two people and their two agents share this conversation. It is written out because the table
  // of direct conversations has no place for a purpose, observers or agents.
  play(
    space,
    {
      id: 'dm_ana-ben-agents',
      kind: 'dm',
      purpose: 'agent_pair',
      private: true,
      memberIds: ids('ana ben'),
      observerIds: ids('ana ben'),
      agents: [{ memberId: 'agent_scout' }, { memberId: 'agent_mason' }],
      createdAt: at(2),
    },
    direct.AGENT_PAIR,
  );
  seedAgentChat(space, at(2));
  // Each key is a person and an agent parted by one space, which becomes a hyphen in the chat's
  // id. A handle that isn't found throws, so a misspelt key stops the seeding. Ana's chat with
  // Scout has its own function, and “ana scout” as a key would ask for the same id again.
  for (const [pair, script] of Object.entries(AGENT_CHATS)) {
    const [person, agent] = pair.split(' ').map((handle) => space.byHandle(handle));
    if (!person || !agent) throw new Error(`The seed has no ${pair}.`);
    playScript(space, createAgentChat(space, person, agent, `agent_${pair.replace(' ', '-')}`), script);
  }
}

function play(
  space: Space,
  fields: Pick<SharedConversation, 'kind' | 'memberIds'> & Partial<SharedConversation>,
  script: string,
): Conversation {
  const conversation = createConversation(space, fields);
  playScript(space, conversation, script);
  return conversation;
}

/**
 * Gives Ana a chat with Scout in two sessions, an earlier one and one begun at `secondSession`. It
 * does nothing if either is missing or they already have a chat, so it won't add a second one.
 */
function seedAgentChat(space: Space, secondSession: string): void {
  const ana = space.members.get('member_ana');
  const scout = space.members.get('agent_scout');
  if (!ana || !scout || chatBetween(space, ana, scout.id)) return;
  const chat = createAgentChat(space, ana, scout, 'agent_ana-scout');
  playScript(space, chat, direct.ANA_SCOUT_EARLIER);
  const [first] = chat.sessions;
  // The first session is dated back to its oldest message, since the script's messages may be
  // older than the session that holds them. Without messages it keeps its own start.
  if (first) first.startedAt = chat.messages[0]?.createdAt ?? first.startedAt;
  // The new session has to be added between the two scripts, so that the earlier messages come
  // before it and the later ones after.
  chat.sessions.push(newSession(space, secondSession));
  playScript(space, chat, direct.ANA_SCOUT);
  seatOf(chat, ana.id).notify = 'all';
}
