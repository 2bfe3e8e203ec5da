/*
 * Holds the fixed templates for a first agent, as plain data without behaviour. The one a person
 * picks is kept whole in the `starter` answer of the setup.
 */
import type { AccessLevel } from '#/core/records/agents';
import type { IconName } from '#/ui/icon';

export interface StarterAgent {
  /**
   * Has to differ between the entries; `folder` can't tell them apart, since two of them share
   * one.
   */
  id: string;
  name: string;
  purpose: string;
  icon: IconName;
  access: AccessLevel;
  model: string;
  /**
   * Speaks about the agent to the person who is choosing, whereas `instructions` speaks to the
   * agent itself. A change to what an agent may do usually touches both, and `access` with them.
   */
  blurb: string;
  instructions: string;
  folder: string;
}

/** What a first agent can start from. */
export const STARTER_AGENTS: readonly StarterAgent[] = [
  {
    id: 'research',
    name: 'Scout',
    purpose: 'Research',
    icon: 'telescope',
    access: 'read_only',
    model: 'haiku',
    blurb: 'Answers questions with sources. Reads, never changes anything.',
    instructions:
      'Research questions for the team. Cite sources with links. Prefer short tables over long prose.',
    folder: '~/research',
  },
  {
    id: 'code',
    name: 'Builder',
    purpose: 'Code',
    icon: 'code-xml',
    access: 'edit',
    model: 'sonnet',
    blurb: 'Makes small, reviewable changes in one repository.',
    instructions: 'Make small, reviewable changes. Explain what you changed and why. Never touch migrations.',
    folder: '~/code/your-repo',
  },
  {
    id: 'review',
    name: 'Reviewer',
    purpose: 'Review',
    icon: 'scan-search',
    access: 'read_only',
    model: 'sonnet',
    blurb: 'Reads diffs and docs, flags risks and missing tests.',
    instructions: 'Review changes for bugs, risky patterns and missing tests. Be specific and brief.',
    folder: '~/code/your-repo',
  },
];
