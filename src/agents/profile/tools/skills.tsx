/*
 * Shows the workspace's skills as checkboxes to a person who may edit the agent, and as a plain
 * list of the used ones to others. The list is loaded only when the workspace has file storage,
 * because the component that loads it isn't rendered otherwise. Ticks are matched by skill name
 * against the chosen names, and a press reports the name and its new state to the caller.
 */
import { useLoaded } from '#/core/loaded';
import type { WorkspaceSkill } from '#/core/records/agentSetup';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Action, ActionList } from '#/ui/controls/lists';
import { Hint } from '#/ui/controls/text';
import type { SectionProps } from '../section';
import { CheckRows, Detail, Group, NotYet } from '../sectionKit';
import { useToolsApi } from './api';

interface SkillsProps extends Pick<SectionProps, 'agent' | 'canEdit'> {
  /** Names of the skills that the agent uses. */
  chosen: string[];
  onChange: (name: string, uses: boolean) => void;
}

/** What the workspace teaches its agents, and which of it this one uses. */
export function Skills({ agent, ...choice }: SkillsProps) {
  const kept = useWorkspaceValue(({ capabilities }) => capabilities.files);
  return (
    <Group
      title="Workspace skills"
      sub={
        agent.agent.runtime === 'acp'
          ? "Skills reach Claude Code and Codex agents: an ACP agent doesn't load them."
          : 'Instructions, scripts and references for a kind of task, shared in the workspace. It uses one when a request fits.'
      }
    >
      {kept ? (
        <SkillList {...choice} />
      ) : (
        <Hint>Skills are kept in the workspace's file storage, which isn't set up.</Hint>
      )}
    </Group>
  );
}

function SkillList({ canEdit, chosen, onChange }: Omit<SkillsProps, 'agent'>) {
  const api = useToolsApi();
  const { value: skills, error } = useLoaded('skills', api.skills);
  // Covers both waiting and failure: NotYet gets the error when there is one. An empty list is a
  // loaded value and goes on to the hint below.
  if (!skills) return <NotYet error={error} />;
  if (skills.length === 0) {
    return (
      <Hint>
        No skills in the workspace yet. Workspace owners add them on the desktop app, in Workspace settings ›
        Skills.
      </Hint>
    );
  }
  if (canEdit) {
    return (
      <CheckRows
        rows={skills.map((skill) => ({
          id: skill.name,
          label: skill.name,
          detail: about(skill),
          checked: chosen.includes(skill.name),
          onChange: (uses) => onChange(skill.name, uses),
        }))}
      />
    );
  }
  // Starts from the workspace's skills, so a chosen name that the workspace no longer has isn't
  // listed. With skills a and b, and b and c chosen, only b shows.
  const used = skills.filter(({ name }) => chosen.includes(name));
  if (used.length === 0) return <Hint>None.</Hint>;
  return (
    <ActionList>
      {used.map((skill) => (
        <Action key={skill.name} label={skill.name} sub={<Detail>{about(skill)}</Detail>} />
      ))}
    </ActionList>
  );
}

function about({ version, description }: WorkspaceSkill): string {
  return `v${version} · ${description}`;
}
