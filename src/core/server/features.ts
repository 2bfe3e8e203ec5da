/*
 * Knows which optional features a server can have, and explains failures that come from a server
 * lacking one. The table of names is the source of the Feature type, so both functions accept just
 * the keys written there. serverHas looks a key up in the list that the server reports about
 * itself, and featureError uses that to decide whether a 404 means an outdated server or simply
 * something that wasn't found. Nothing is fetched or remembered here: callers bring the
 * capabilities and the workspace with them.
 */
import type { Capabilities } from '#/core/records/workspace';

/** The optional features of servers, each with the name that people read. */
export const FEATURE_NAMES = {
  inbox: 'Activity',
  knowledge: 'Knowledge',
  automations: 'Automations',
  apps: 'Apps',
  guidelines: 'Room guidelines and check-backs',
  usage: 'Usage reports and budgets',
  connections: 'Workspace connections',
  'files-share': 'File discussions, versions and public links',
  'api-tokens': 'API tokens and the command line',
  'history-import': 'Claude Code and Codex history import',
  voice: 'Voice calls with agents',
  'server-computers': 'Always-on server computers',
  acp: 'Other agent tools (ACP)',
  'owner-access': "Asking an agent's owner for access",
  'app-move': 'Moving apps between conversations',
  'cross-post': 'Agents posting in other conversations for you',
  'room-mention': '@room to notify everyone in a conversation',
  'file-previews': 'Previews of files in messages',
  projects: 'Projects: members, repositories, rooms and agents',
  'memory-scopes': "Agent memory kept private to whoever it's for",
  'access-policies': 'Letting a teammate start an agent without waiting for approval',
  'backup-approvers': 'Backup approvers for an agent while its owner is away',
  audit: 'An audit trail of approvals, sharing and access changes',
  pause: "Pausing an agent, a to-do's agent work, or the whole workspace",
  'project-tasks': 'Project tasks with attempts and completion evidence',
  'work-view': 'The Work view, and seeing who approves before you ask',
  'execution-profiles': "Teammates' requests run without your personal setup, or isolated",
  'task-worktrees': 'Project tasks get their own working copy, with overlap warnings',
  'agent-configs': "Publish an agent's configuration as versions, and copy one into an agent of your own",
  'agent-evals': "Evaluate an agent's settings before publishing them, with regression checks",
  github: "The workspace's GitHub App, who's who on GitHub, and which repository events may become work",
  'run-leases':
    'Runs kept going through a short disconnect, interrupted outcomes, and deciding what happens to them',
  'memory-review':
    "Reviewing agents' memory, and sharing what an agent learned in a private conversation only when you say so",
  'project-context': 'Decisions, conventions and proposals with their commits, and handoffs between attempts',
  'agent-ownership': 'Workspace agents with maintainers, handing agents over, and removing people safely',
  'dm-archive': 'Archiving and deleting group direct messages you started',
  'usage-attribution':
    'Usage by who asked and whose login paid, with delegated runs, and budgets nobody can overrun together',
  'room-archive': 'Archiving, deleting and moving rooms',
  'message-edit': 'Editing your own messages',
  'message-delete': 'Deleting your own messages, in the first minutes after sending them',
  'channel-mention': '@channel, @all, @everyone and @here to notify everyone, like @room',
  bots: 'Relays that post into rooms, with tokens and incoming webhooks',
  'github-notifications': 'Rooms following GitHub repositories',
  'github-pull-details': "A pull request's full description and every changed file's diff",
  'github-sign-in': 'Signing in with GitHub to link your account',
  'github-repositories': "Choosing a project's repositories from those the GitHub App reaches",
  'github-connect': 'Connecting your GitHub account once, so updates name you and buttons act as you',
  bitbucket: 'Bitbucket repositories in rooms',
  'link-previews': 'Previews of links in messages',
  notes: 'Notes to self: a private conversation with yourself',
  feeds: 'Rooms following Linear, Sentry, PagerDuty, Vercel, Jira and Stripe',
  relays: 'Relays: permissions, events, slash commands, and installing in other workspaces',
  huddles: 'Huddles: live voice with people in rooms and direct messages',
  'huddle-agents': 'Adding an agent to a huddle, to listen and talk by voice',
  'relay-dms': 'Relays anyone can make, direct messages with a relay, and the dm and reply events',
  blocks:
    'Rich messages: blocks, buttons, forms, polls, checklists, approvals and charts from relays and agents',
  'scheduled-huddles': 'Scheduling huddles for a time, with invitations and reminders',
  'huddle-links': 'Letting people without an account join a scheduled huddle through its link',
  'huddle-notes':
    "The huddle notetaker: who said what, shared screens, running notes, and agents' corrections and minutes",
  'notes-language': 'Choosing the language huddle notes are transcribed in, with the voice provider',
  'agent-memory': 'Agents remembering the threads and chats they were in, and Settings › Memory',
  'room-icons': 'Icons for rooms, picked in Edit room',
  'room-appearance': 'More room icons, and a colour for each room',
  'work-one':
    "One Work: a task's status, what it needs when blocked, start dates, several assignees and a project's own statuses",
  'task-refs': "Task references: a project's key and each task's number in it, like ATL-42",
  'git-links': "A task's branches and pull requests, from its project's repositories",
  'task-cards': 'Tasks in conversations: their cards, and buttons that open an app or a task',
  'message-actions':
    "Message actions: Save to knowledge, and relays' entries in a message's More actions menu",
  'git-rules': "A project's rules for Git: where a task moves when a branch or a pull request names it",
} as const;

/**
 * The union of the table's keys. A new entry there makes its key valid everywhere at once, and a
 * misspelt key is a type error. The keys are compared with what servers send, so renaming one
 * makes serverHas answer false for servers that still report the old name.
 */
export type Feature = keyof typeof FEATURE_NAMES;

/** How whoever runs a server updates it. */
export const UPDATE_COMMAND = 'docker compose pull && docker compose up -d';

/** Whether the server has an optional feature. `source` is the workspace context, or a record of it. */
export function serverHas(
  source: { capabilities?: Pick<Capabilities, 'features'> | null },
  feature: Feature,
): boolean {
  // False whenever the list can't be consulted: no capabilities yet, null, or a server that sends
  // no list. A caller therefore can't tell "not there" from "not known". With ['feeds'], asking
  // for 'feeds' gives true and asking for 'voice' gives false.
  return source.capabilities?.features?.includes(feature) ?? false;
}

/** The sentence for a failed call of a feature: a 404 may only mean that the server is too old for it. */
export function featureError(
  error: unknown,
  context: {
    /**
     * Only these few fields are asked for, so a small record will do in place of the whole
     * workspace context. The name serves the sentence alone and plays no part in the decision.
     */
    capabilities?: Pick<Capabilities, 'features'> | null;
    state: { workspace: { name: string } | null };
  },
  feature: Feature,
): string {
  // Anything can be thrown, not just errors: the string 'oops' comes back as 'oops'.
  if (!(error instanceof Error)) return String(error);
  // Looks for a `status` field rather than for a certain class, so any error that carries one
  // qualifies. All three conditions must hold. A 404 for 'feeds' counts as missing when the server
  // lists [] or nothing, but not when it lists ['feeds'], since then the thing asked for is what
  // wasn't found. A 500 never counts, whatever the list says.
  const missing = 'status' in error && error.status === 404 && !serverHas(context, feature);
  // The error's own message is shown as it is, so whoever throws it has to word it for people.
  if (!missing) return error.message;
  // For a workspace named Harbour this ends in "(Harbour's is out of date)."
  return `This needs a newer Wickloft server (${context.state.workspace?.name}'s is out of date).`;
}
