/*
 * Puts the demo's people, computers and agents into a space, from three tables that seedTeam walks
 * in that order. Each person becomes an account in the world and a member of the space, while
 * computers and agents are written straight into the space's maps. The tables refer to one another
 * by handle or by an id made of a prefix and a short name, such as member_ana or computer_macbook.
 * These links are not checked here, so a changed handle has to be changed wherever its id is
 * written out.
 */
import type { AgentInfo } from '#/core/records/agents';
import type { Gateway, Member } from '#/core/records/workspace';
import { addMember } from '../account/joining';
import { usualSetup } from '../agents/catalog';
import { RUNTIMES, USUAL_INFO } from '../agents/computers';
import { storeBytes } from '../files/store';
import type { Space } from '../state/space';
import type { World } from '../state/world';
import { contentOf } from './contents';
import { momentOf } from './talkScript';

/**
 * One password for all of PEOPLE, so the demo can be tried as anybody in that list.
 */
export const DEMO_PASSWORD = 'wickloft-demo';

/**
 * What seedTeam spreads into the member as it stands. Everybody in PEOPLE has a title and a time
 * zone; the other fields may be left out.
 */
type Profile = Pick<Member, 'title' | 'timeZone' | 'pronouns' | 'about' | 'status'>;

/** Handle, name and what is said about them. The first is the owner that the demo signs in as. */
const PEOPLE: [handle: string, name: string, profile: Profile][] = [
  [
    'ana',
    'Ana Lima',
    {
      title: 'Product',
      timeZone: 'Europe/Lisbon',
      pronouns: 'she/her',
      about: 'Keeps the list short. Ask me before you add a setting.',
    },
  ],
  [
    'ben',
    'Ben Okafor',
    { title: 'Backend', timeZone: 'Europe/London', about: 'Payments, timetables, anything with a queue.' },
  ],
  [
    'cleo',
    'Cleo Martin',
    {
      title: 'Design',
      timeZone: 'Europe/Paris',
      pronouns: 'she/her',
      status: { emoji: '🎧', text: 'Drawing', expiresAt: null },
    },
  ],
  [
    'emi',
    'Emi Tanaka',
    { title: 'Android', timeZone: 'Asia/Tokyo', about: 'Seven hours ahead: leave me a note, not a ping.' },
  ],
  ['farid', 'Farid Haddad', { title: 'Data', timeZone: 'Europe/Paris' }],
  ['greta', 'Greta Holm', { title: 'Passenger support', timeZone: 'Europe/Oslo', pronouns: 'she/her' }],
  ['hugo', 'Hugo Silva', { title: 'Web', timeZone: 'America/Sao_Paulo' }],
  [
    'ines',
    'Inês Duarte',
    {
      title: 'Marketing',
      timeZone: 'Europe/Lisbon',
      status: { emoji: '🌴', text: 'On vacation', expiresAt: null },
    },
  ],
  [
    'jonas',
    'Jonas Weber',
    { title: 'Infrastructure', timeZone: 'Europe/Berlin', about: 'If it beeps at night, it beeps at me.' },
  ],
  ['kemi', 'Kemi Adeyemi', { title: 'Quality', timeZone: 'Europe/London', pronouns: 'she/her' }],
  ['luca', 'Luca Rossi', { title: 'Finance', timeZone: 'Europe/Rome' }],
  [
    'mira',
    'Mira Patel',
    {
      title: 'Ferry lines',
      timeZone: 'Europe/London',
      about: 'I talk to captains so that you don’t have to.',
    },
  ],
];

/**
 * Handles that join with the role of owner; the rest of PEOPLE join as members. Owning agents or
 * computers is another matter: ben has both and is a plain member.
 */
const OWNERS = ['ana', 'jonas'];

/** There are some in every team. */
const WITHOUT_PHOTO = ['farid', 'luca'];

/**
 * Taken by position, so these names hold only while RUNTIMES starts with the two in this order.
 */
const [CLAUDE, CODEX] = RUNTIMES;
/**
 * A copy, so that the entry in RUNTIMES keeps its own signedIn for whoever else reads it.
 */
const SIGNED_OUT = { ...CODEX, signedIn: false };

/**
 * Id, handle of the owner, name, and what differs from a usual computer that is online. The
 * changes replace whole fields: an info given here takes the place of USUAL_INFO, which is why
 * server and pc spread that in first and then change single entries. The MacBook's info has just a
 * platform and two runtimes. The empty object of studio takes the defaults as they are.
 */
const COMPUTERS: [id: string, owner: string, name: string, changes: Partial<Gateway>][] = [
  ['macbook', 'ana', 'Ana’s MacBook', { info: { platform: 'darwin', runtimes: [CLAUDE, SIGNED_OUT] } }],
  ['studio', 'ben', 'Ben’s Mac Studio', {}],
  // Its gateway is too old to say what it can run.
  ['thinkpad', 'jonas', 'Jonas’s ThinkPad', { online: false, info: null }],
  [
    'server',
    'jonas',
    'Studio server',
    {
      alwaysOn: true,
      workspaceOwned: true,
      info: { ...USUAL_INFO, platform: 'linux', workRoot: '/srv/wickloft' },
    },
  ],
  ['pc', 'kemi', 'Kemi’s PC', { info: { ...USUAL_INFO, platform: 'win32' } }],
];

interface AgentSeed {
  handle: string;
  name: string;
  /**
   * A bare handle. seedTeam puts member_ before it and looks nobody up, so the owner need not be
   * in PEOPLE; otto, who has quill, is not.
   */
  owner: string;
  /**
   * Laid over the usual setup of that owner, whole field by whole field: a list given here
   * replaces a usual one and does not add to it. Ids inside are written in full, unlike handle and
   * owner.
   */
  info: Partial<AgentInfo>;
}

/**
 * A gatewayId is an id from COMPUTERS with computer_ before it. pilot sits on the ThinkPad, which
 * is offline, and quill names no computer, so there the usual setup decides.
 */
const AGENTS: AgentSeed[] = [
  {
    handle: 'scout',
    name: 'Scout',
    owner: 'ana',
    info: {
      purpose: 'Research',
      gatewayId: 'computer_macbook',
      workdir: '~/research',
      instructions:
        'Research questions for the team. Cite sources with links. Prefer short tables over long prose.',
      model: 'haiku',
      starters: [
        'What did passengers complain about this week?',
        'Which ferry lines sell paper tickets only?',
      ],
    },
  },
  {
    handle: 'mason',
    name: 'Mason',
    owner: 'ben',
    info: {
      purpose: 'Code',
      gatewayId: 'computer_studio',
      workdir: '~/code/tidetable',
      instructions:
        'Make small, reviewable changes. Explain what you changed and why. Never touch migrations.',
      model: 'sonnet',
      template: 'repo_helper',
      accessLevel: 'edit',
      commandGroups: ['git-read', 'git-write', 'gh-read', 'gh-write', 'checks'],
      permissionMode: 'ask',
      maintainers: ['member_ana'],
      starters: ['Why does the timetable test fail?', 'Add a step-free mark to the stop list'],
    },
  },
  {
    handle: 'proof',
    name: 'Proof',
    owner: 'kemi',
    info: {
      purpose: 'Review',
      gatewayId: 'computer_server',
      workdir: '~/code/tidetable',
      ownership: 'workspace',
      funding: 'the studio’s own account',
      evalGate: true,
      maintainers: ['member_kemi', 'member_ben'],
      instructions: 'Review changes for bugs, risky patterns and missing tests. Be specific and brief.',
      model: 'sonnet',
      starters: ['Review the newest pull request'],
    },
  },
  {
    handle: 'ledger',
    name: 'Ledger',
    owner: 'ana',
    info: {
      purpose: 'Numbers',
      gatewayId: 'computer_macbook',
      shareMode: 'people',
      shares: [{ memberId: 'member_luca', permission: 'manage' }],
      requireApproval: true,
      instructions:
        'Answer with figures from the books, rounded to whole euros. Say which month they are from.',
      starters: ['How did ticket sales go last month?'],
    },
  },
  {
    handle: 'pilot',
    name: 'Pilot',
    owner: 'jonas',
    info: {
      purpose: 'Releases',
      gatewayId: 'computer_thinkpad',
      template: 'operator',
      accessLevel: 'full',
      requireApproval: true,
      instructions: 'Release what is green, one region after the other. Stop at the first alarm.',
      starters: ['What went out today?'],
    },
  },
  {
    handle: 'pebble',
    name: 'Pebble',
    owner: 'ana',
    info: {
      purpose: 'Prototypes',
      gatewayId: 'computer_macbook',
      workdir: '~/prototypes',
      shareMode: 'private',
      starters: ['Turn my sketch into a page that I can press'],
    },
  },
  {
    handle: 'quill',
    name: 'Quill',
    owner: 'otto',
    info: {
      purpose: 'Newsletter',
      shareMode: 'people',
      shares: [{ memberId: 'member_ines', permission: 'use' }],
      maintainers: ['member_ines'],
      template: 'writer',
      accessLevel: 'edit',
      commandGroups: [],
      instructions: 'Write the monthly letter to passengers. One story, one picture, no exclamation marks.',
    },
  },
  {
    handle: 'tally',
    name: 'Tally',
    owner: 'ben',
    info: {
      purpose: 'Status',
      gatewayId: 'computer_studio',
      job: 'status_reporter',
      instructions:
        'Say how my work is going: what I am at, what waits, what is done. No guesses about dates.',
      starters: ['What is under way?'],
    },
  },
  {
    handle: 'understudy',
    name: 'Understudy',
    owner: 'ana',
    info: {
      purpose: 'Stand-in',
      gatewayId: 'computer_macbook',
      job: 'stand_in',
      shareMode: 'private',
      instructions: 'Tell people that I am away and until when. Promise nothing.',
    },
  },
];

/**
 * In each record the defaults come first and the spread from the table last, so what the table
 * says wins. A new default placed after a spread would override the table.
 */
export function seedTeam(world: World, space: Space): void {
  const at = (workdaysAgo: number) => momentOf(world.clock.now(), workdaysAgo, '09:00');
  for (const [i, [handle, name, profile]] of PEOPLE.entries()) {
    const person = world.people.add({
      id: `user_${handle}`,
      name,
      email: `${handle}@harbor.example`,
      password: DEMO_PASSWORD,
    });
    // The status is kept on the account as well as on the member, who gets it with the profile
    // below. Cleo's is copied; Ben has none, so his account gets null.
    person.status = profile.status ?? null;
    const role = OWNERS.includes(handle) ? 'owner' : 'member';
    // People join in the order of the list, 14 workdays apart: ana at 220, ben at 206 and mira,
    // the twelfth, at 220 - 11 * 14 = 66. So all of them were there before the agents, who came at
    // 60. A thirteenth person would land at 52, after the agents.
    addMember(space, person, role, {
      id: `member_${handle}`,
      handle,
      joinedAt: at(220 - i * 14),
      photoUrl: WITHOUT_PHOTO.includes(handle) ? null : storeBytes(world, contentOf(`face-${handle}.png`)),
      ...profile,
    });
  }
  // lastSeenAt has to look into changes itself, because the spread that sets online comes after
  // it. Only an explicit false counts as offline: the ThinkPad gets the time for -3h20, and the
  // others, which leave online out, get the space's now.
  for (const [id, owner, name, changes] of COMPUTERS) {
    space.gateways.set(`computer_${id}`, {
      id: `computer_${id}`,
      name,
      ownerMemberId: `member_${owner}`,
      online: true,
      lastSeenAt: changes.online === false ? momentOf(world.clock.now(), 0, '-3h20') : space.now(),
      info: USUAL_INFO,
      ...changes,
    });
  }
  // Agents get no account and no password, so they are set as members directly and do not pass
  // through addMember. scout has the model haiku whatever the usual setup names, because info is
  // spread last.
  for (const { handle, name, owner, info } of AGENTS) {
    space.members.set(`agent_${handle}`, {
      id: `agent_${handle}`,
      kind: 'agent',
      handle,
      displayName: name,
      photoUrl: null,
      joinedAt: at(60),
      agent: { ...usualSetup(`member_${owner}`), ...info },
    });
  }
}
