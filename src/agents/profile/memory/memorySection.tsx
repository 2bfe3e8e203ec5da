/*
 * Sets the agent's permissions above the facts it remembers. The permissions load themselves,
 * while the facts arrive through the props with their value and error. Without a value the facts
 * give way to NotYet, whether they are still loading or have failed; an empty list counts as a
 * value.
 */
import type { SectionProps } from '../section';
import { Group, NotYet } from '../sectionKit';
import { Facts } from './facts';
import { Grants } from './grants';

/** What the agent was told it may do, and what it learned. */
export function MemorySection({ agent, canEdit, facts }: SectionProps) {
  return (
    <>
      <Grants agent={agent} canEdit={canEdit} />
      <Group
        title="What it remembers"
        sub={`Facts ${agent.displayName} saved for later. Each run sees only what's for it: its owner's own facts in the owner's work, a conversation's facts there for the person it's for, and anything shared with the workspace. Forget anything that's wrong or out of date.`}
      >
        {facts.value ? (
          <Facts agent={agent} canEdit={canEdit} facts={facts} list={facts.value} />
        ) : (
          <NotYet error={facts.error} />
        )}
      </Group>
    </>
  );
}
