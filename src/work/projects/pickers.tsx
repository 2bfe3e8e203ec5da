/*
 * Offers what can be added to a project, or the role that a member can have, in a sheet to pick
 * from. `ProjectPicker` chooses the sheet by the kind of picking and passes the same project,
 * `change` and `onClose` on to it. Each sheet leaves out what the project already has, except the
 * one for roles, which marks the current role. A pick starts the api call and hands it to
 * `change`, in most cases with the sentence that tells what the addition means.
 */
import { useState } from 'react';
import type { Project, ProjectRole } from '#/core/records/work';
import { compareNames } from '#/core/text/collation';
import { useWorkspaceNow, useWorkspaceValue, type WorkspaceContext } from '#/core/workspace/context';
import type { PickOption } from '#/ui/choices';
import { PickSheet } from '#/ui/pickSheet';
import type { Change } from './changes';

/** What is being picked for a project. */
export type Picking = { kind: 'person' | 'agent' | 'room' } | { kind: 'role'; memberId: string };

interface PickerProps {
  project: Project;
  change: Change;
  onClose: () => void;
}

export function ProjectPicker({ picking, ...props }: PickerProps & { picking: Picking }) {
  // Only the 'role' case carries a `memberId`, and the switch is what lets TypeScript know it's
  // there. There is no default, so a kind added to `Picking` needs its own case here.
  switch (picking.kind) {
    case 'person':
      return <PersonPicker {...props} />;
    case 'agent':
      return <AgentPicker {...props} />;
    case 'room':
      return <RoomPicker {...props} />;
    case 'role':
      return <RolePicker memberId={picking.memberId} {...props} />;
  }
}

function PersonPicker({ project, change, onClose }: PickerProps) {
  const { api, people, displayName } = useWorkspaceValue(({ api, people, displayName }) => ({
    api,
    people,
    displayName,
  }));
  // If the project comes without `members` the set is empty, and everybody is offered. With Ann,
  // Ben and Cem in the workspace and Ann and Cem in the project, only Ben is left.
  const members = new Set(project.members?.map(({ memberId }) => memberId));
  const others = people.filter(({ id }) => !members.has(id));
  return (
    <PickSheet
      title="Add someone"
      value={null}
      options={others.map(({ id, displayName: label, handle }) => ({
        value: id,
        label,
        detail: `@${handle}`,
      }))}
      empty="Everyone in the workspace is already in it."
      onPick={(id) =>
        change(
          api.setProjectMember(project.id, id, 'member'),
          `${displayName(id)} now sees ${project.name}'s tasks and knowledge.`,
        )
      }
      onClose={onClose}
    />
  );
}

function AgentPicker({ project, change, onClose }: PickerProps) {
  const { api, displayName } = useWorkspaceValue(({ api, displayName }) => ({ api, displayName }));
  // Only agents that this person manages are offered, whatever their role in the project. Those
  // already in it are dropped in the next step.
  const managed = useWorkspaceValue(({ agents, canManageAgent }) => agents.filter(canManageAgent));
  // Without `agentIds` the test is `!undefined`, so every managed agent stays on offer.
  const others = managed.filter(({ id }) => !project.agentIds?.includes(id));
  return (
    <PickSheet
      title="Add an agent"
      value={null}
      options={others.map(({ id, displayName: label }) => ({ value: id, label }))}
      empty="Every agent you manage is already here, or you manage none."
      onPick={(id) =>
        change(
          api.addProjectAgent(project.id, id),
          `${displayName(id)} now gets ${project.name}'s knowledge and memory when it works here.`,
        )
      }
      onClose={onClose}
    />
  );
}

/**
 * The options are worked out once, by the initialiser of `useState`, so a later change of
 * `project` doesn't alter them while the sheet is open. The api is read through `workspaceNow()`
 * only when a room is picked.
 */
function RoomPicker({ project, change, onClose }: PickerProps) {
  const workspaceNow = useWorkspaceNow();
  // As they were when the sheet opened: every message changes the conversations, and there may be thousands.
  const [options] = useState(() => roomsToLink(workspaceNow().state, project));
  return (
    <PickSheet
      title="Link a room"
      value={null}
      options={options}
      empty="Every room you're in is linked."
      onPick={(id) =>
        change(
          workspaceNow().api.linkProjectRoom(project.id, id),
          `Tasks made there now land in ${project.name}, unless it's linked to another project too.`,
        )
      }
      onClose={onClose}
    />
  );
}

/**
 * Keeps conversations that are rooms, aren't archived and aren't linked yet, sorted by name. With
 * "beta", "alpha", an archived "old" and a linked "ops", the options are "#alpha" and "#beta". A
 * room without a name sorts as an empty string and shows as "#".
 */
function roomsToLink({ conversations }: WorkspaceContext['state'], { rooms = [] }: Project): PickOption[] {
  // A set, as it's asked once for each room that isn't archived, and there may be thousands.
  const linked = new Set(rooms.map(({ roomId }) => roomId));
  return [...conversations.values()]
    .filter(({ id, kind, archivedAt }) => kind === 'room' && !archivedAt && !linked.has(id))
    .sort((a, b) => compareNames(a.name ?? '', b.name ?? ''))
    .map(({ id, name }) => ({ value: id, label: `#${name ?? ''}` }));
}

/**
 * The order here is the order in the sheet. The values go to the server as they are, so they have
 * to be a `ProjectRole`.
 */
const ROLES: readonly PickOption<ProjectRole>[] = [
  { value: 'maintainer', label: 'Maintainer', detail: 'Adds people, agents, rooms and repositories' },
  { value: 'member', label: 'Member', detail: "Sees and works on the project's tasks" },
];

/**
 * Uses the same call that adds a person, so picking a role for somebody who is no longer a member
 * would add them again. Whoever shows this sheet has to close it once the member is gone.
 */
function RolePicker({ project, change, onClose, memberId }: PickerProps & { memberId: string }) {
  const { api, displayName } = useWorkspaceValue(({ api, displayName }) => ({ api, displayName }));
  return (
    <PickSheet
      title={displayName(memberId)}
      value={project.members?.find((member) => member.memberId === memberId)?.role}
      options={ROLES}
      onPick={(role) => change(api.setProjectMember(project.id, memberId, role))}
      onClose={onClose}
    />
  );
}
