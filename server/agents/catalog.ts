/*
 * Holds the fixed choices for setting up an agent, the setup a new one starts with, and the
 * permission rules behind each command group. Group ids tie it together: templates list them, the
 * catalog's groups describe them, and groupRules looks them up in GROUP_RULES to produce rules.
 */
import type { AgentInfo, CapabilityCatalog, PermissionRule } from '#/core/records/agents';

/**
 * A template's commandGroups must use ids from the groups list below. A new group needs an entry
 * there for its label and one in GROUP_RULES for its rules; without the second it is offered but
 * grants nothing. An empty list doesn't mean little access: the operator template has none, and
 * its accessLevel says full.
 */
export const CATALOG: CapabilityCatalog = {
  templates: [
    {
      id: 'researcher',
      label: 'Researcher',
      description: 'Reads files, history and the web. Changes nothing.',
      accessLevel: 'read_only',
      commandGroups: ['git-read', 'gh-read'],
      web: true,
    },
    {
      id: 'repo_helper',
      label: 'Repository helper',
      description: 'Edits files in its folder, runs the tests and opens pull requests.',
      accessLevel: 'edit',
      commandGroups: ['git-read', 'git-write', 'gh-read', 'gh-write', 'checks'],
      web: true,
    },
    {
      id: 'writer',
      label: 'Writer',
      description: 'Writes and edits documents in its folder. Runs no commands.',
      accessLevel: 'edit',
      commandGroups: [],
      web: true,
    },
    {
      id: 'operator',
      label: 'Full access',
      description: 'Does anything that you could do in your terminal.',
      accessLevel: 'full',
      commandGroups: [],
      web: true,
    },
    {
      id: 'custom',
      label: 'Custom',
      description: 'Choose each part yourself.',
      accessLevel: 'read_only',
      commandGroups: [],
      web: false,
    },
  ],
  groups: [
    {
      id: 'git-read',
      label: 'Look at Git history',
      description: 'git log, diff, status and blame',
      writes: false,
      network: false,
    },
    {
      id: 'git-write',
      label: 'Commit with Git',
      description: 'git add, commit, switch and push',
      writes: true,
      network: true,
    },
    {
      id: 'gh-read',
      label: 'Read pull requests and issues',
      description: 'gh pr view, gh issue list and the like',
      writes: false,
      network: true,
    },
    {
      id: 'gh-write',
      label: 'Open pull requests',
      description: 'gh pr create, edit and comment',
      writes: true,
      network: true,
    },
    {
      id: 'checks',
      label: 'Run tests and checks',
      description: 'npm test, make test, linters and type checks',
      writes: true,
      network: false,
    },
  ],
};

/** How an agent is set up until somebody decides otherwise: it reads and changes nothing. */
export function usualSetup(ownerMemberId: string): AgentInfo {
  // Each call builds a new object with its own arrays, so changing the shares of one agent can't
  // reach another. Template, accessLevel, commandGroups and web repeat the researcher entry of the
  // catalog by hand, so a change to one belongs in the other as well.
  return {
    ownerMemberId,
    shareMode: 'everyone',
    shares: [],
    requireApproval: false,
    gatewayId: null,
    runtime: 'claude-code',
    sessionMode: 'headless',
    template: 'researcher',
    accessLevel: 'read_only',
    commandGroups: ['git-read', 'gh-read'],
    web: true,
    permissionMode: 'deny',
    starters: [],
    verbose: false,
    sessionAccess: false,
    configVersion: null,
  };
}

/**
 * The rules use Claude Code's notation, where the part before the colon is a command prefix: the
 * first one covers git log with whatever arguments follow.
 */
const GROUP_RULES: Record<string, string[]> = {
  'git-read': ['Bash(git log:*)', 'Bash(git diff:*)', 'Bash(git status:*)', 'Bash(git blame:*)'],
  'git-write': ['Bash(git add:*)', 'Bash(git commit:*)', 'Bash(git push:*)'],
  'gh-read': ['Bash(gh pr view:*)', 'Bash(gh issue list:*)'],
  'gh-write': ['Bash(gh pr create:*)', 'Bash(gh pr comment:*)'],
  checks: ['Bash(npm test:*)', 'Bash(make test:*)'],
};

/** The rules that come with an agent's command groups. */
export function groupRules(groups: string[]): PermissionRule[] {
  // An unknown group adds no rules and raises no error. The id is built from group and rule, as in
  // "checks.Bash(npm test:*)", so it stays the same from call to call, and a group listed twice
  // would give the same ids twice.
  return groups.flatMap((group) =>
    (GROUP_RULES[group] ?? []).map((rule) => ({ id: `${group}.${rule}`, rule, source: 'group' })),
  );
}
