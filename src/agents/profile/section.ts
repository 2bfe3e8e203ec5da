import type { Loaded } from '#/core/loaded';
import type { AgentStats, MemoryFact } from '#/core/records/agents';
import type { Agent } from './draft';
import type { DraftEditor } from './useAgentDraft';

/**
 * What the profile gives to the section of each tab. A section is mounted when its tab opens and goes when another
 * one does: what it loads itself (`useLoaded`) is asked for again each time. Its rows come from `sectionKit`, and
 * unsaved changes of its own go into the bar at the foot with `useSaveFooter`.
 */
export interface SectionProps {
  /** As the workspace knows it now. A call that changes it goes through `upsertMember`. */
  agent: Agent;
  /**
   * Whether the viewer may change its settings. Two other rights differ from it: Sharing goes by `ownerMemberId`,
   * Ownership by `isAgentOwner`.
   */
  canEdit: boolean;
  /** The settings of Overview, Runs on and What it can do. The profile saves them. */
  draft: DraftEditor;
  /** What the agent remembers. The profile loads it, because the tab shows how many facts there are. */
  facts: Loaded<MemoryFact[]>;
  /** Loaded by the profile for the same reason, and again whenever a run of the agent changes. */
  stats: Loaded<AgentStats>;
}
