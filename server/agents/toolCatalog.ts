/*
 * Describes the tools an agent can be given, sorted into groups, as one constant that is built
 * when the module loads. Tools are written as short tuples under their group's id, and the export
 * at the end unfolds them into full records with defaults filled in. Nothing here enforces a
 * requirement or an owner-only mark; they are data for whoever reads the catalog.
 */
import type { AgentTool, ToolCatalog } from '#/core/records/agentSetup';

const GROUPS: ToolCatalog['groups'] = [
  {
    id: 'conversations',
    label: 'Conversations',
    description: 'What was said, and what it may say elsewhere.',
  },
  { id: 'work', label: 'Tasks and plans', description: 'The work that people hand it.' },
  { id: 'knowledge', label: 'Knowledge', description: 'What the team knows, and what it remembers itself.' },
  { id: 'files', label: 'Files', description: 'What people share, and what it makes for them.' },
  { id: 'web', label: 'The web', description: 'Pages as people see them.' },
  {
    id: 'sessions',
    label: 'Coding sessions',
    description: 'What its owner is working on at their computer.',
  },
];

/**
 * The first three places are required. The last holds only what differs from the defaults, and its
 * type leaves out id, label and description, so an entry can't override those by accident.
 */
type Tool = [
  id: string,
  label: string,
  description: string,
  more?: Partial<Pick<AgentTool, 'defaultOn' | 'defaultNote' | 'ownerOnly' | 'requires'>>,
];

/**
 * The keys have to match the ids in GROUPS. They are typed as plain strings, so a misspelt key
 * compiles and yields tools whose group doesn't exist. Tool ids aren't checked for duplicates
 * either, across groups or within one.
 */
const TOOLS: Record<string, Tool[]> = {
  conversations: [
    ['room_history', 'Read the conversation', 'Reads what was said before in the place where it was asked.'],
    ['search_messages', 'Search messages', 'Looks through the rooms that whoever asks can read.'],
    [
      'schedule_followup',
      'Check back later',
      'Plans to look at something again, and answers then.',
      { defaultNote: 'Check back only when you said you would, and once is usually enough.' },
    ],
    [
      'ask_teammate',
      'Ask a teammate',
      'Puts a question to somebody and carries on with the answer.',
      { requires: ['owner_request'] },
    ],
    [
      'post_elsewhere',
      'Post in other conversations',
      'Posts where whoever asks is a member, too.',
      { requires: ['requester'] },
    ],
    [
      'ask_owner',
      'Ask for more access',
      'Asks its owner when a request goes beyond what it may do.',
      { requires: ['other_requester'] },
    ],
  ],
  work: [
    ['list_tasks', 'Read tasks', 'Finds the tasks that whoever asks can see.'],
    [
      'create_task',
      'Make tasks',
      'Writes down what is left to do.',
      { defaultNote: 'Look for a task about the same thing before you make one.' },
    ],
    [
      'finish_todo',
      'Hand back a to-do',
      'Says what came of it, or what it needs.',
      { requires: ['todo_run'] },
    ],
    ['propose_plan', 'Propose a plan', 'Splits a task among agents.', { requires: ['plan_run'] }],
    ['report_step', 'Report a step', 'Passes its part of a plan on.', { requires: ['plan_steps'] }],
  ],
  knowledge: [
    ['read_knowledge', 'Read knowledge', 'Looks things up on the team’s pages.'],
    [
      'write_knowledge',
      'Add to knowledge',
      'Proposes changes to pages; people take them over.',
      { defaultNote: 'Add what will still be true in a month. Leave out names of passengers.' },
    ],
    ['remember', 'Remember facts', 'Keeps what it learned for its next runs.'],
  ],
  files: [
    ['read_file', 'Read shared files', 'Opens what was attached.', { requires: ['storage'] }],
    ['share_file', 'Share files', 'Attaches what it made to its answer.', { requires: ['storage'] }],
  ],
  web: [['view_page', 'View pages', 'Opens a page in a browser and looks at it.', { requires: ['web'] }]],
  sessions: [
    [
      'list_sessions',
      'Look at sessions',
      'Lists what runs on the computer and reads along.',
      { ownerOnly: true, requires: ['session_access'] },
    ],
    [
      'message_session',
      'Message a session',
      'Passes word to a session that is under way.',
      { defaultOn: false, ownerOnly: true, requires: ['session_access'] },
    ],
  ],
};

/**
 * Tools keep the order in which they are written, group after group. The spread has to stay last
 * to win over the defaults: message_session ends up with defaultOn false, ownerOnly true and its
 * own requires, while its defaultNote stays empty. A tool without a fourth place, such as
 * list_tasks, spreads undefined, which adds nothing, and so is on by default with no requirements.
 */
export const TOOL_CATALOG: ToolCatalog = {
  groups: GROUPS,
  tools: Object.entries(TOOLS).flatMap(([group, tools]) =>
    tools.map(([id, label, description, more]) => ({
      id,
      group,
      label,
      description,
      defaultOn: true,
      defaultNote: '',
      ownerOnly: false,
      requires: [],
      ...more,
    })),
  ),
};
