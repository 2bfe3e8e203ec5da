/*
 * Draws the parts of a project's overview that follow its people: agents, rooms, repositories,
 * knowledge, statuses and a closing line of facts. Except for the knowledge pages, which are
 * loaded by project id, the sections read what they list from the `project` they are given and
 * keep no state. Adding an agent or a room goes up through `onPick`, which only says what is to be
 * picked. Taking one out calls the api here, after a question, and hands the call to `change`.
 * What a person may do depends on their own role in the project and, for agents, also on whether
 * they manage the agent.
 */
import { View } from 'react-native';
import type { Project, ProjectRoom } from '#/core/records/work';
import { useWorkspaceValue } from '#/core/workspace/context';
import { openConversation } from '#/ui/navigation';
import { AddLine } from '../pieces/addLine';
import { StatusGlyph } from '../pieces/statusGlyph';
import { STAGE_NAMES } from '../rules/stages';
import { type Change, RemoveButton } from './changes';
import {
  AgentLine,
  OtherRooms,
  PageLine,
  RepositoryLine,
  roleWord,
  stateWord,
  useProjectPages,
  visibilityWord,
} from './inside';
import type { Picking } from './pickers';
import { Heading, Line, Loading, Note } from './projectPage';

interface SectionProps {
  project: Project;
  change: Change;
  onPick: (picking: Picking) => void;
}

/**
 * Asks about the person looking at the project, not about one of its members. Without a role in
 * the project the answer is no.
 */
const maintains = ({ myRole }: Project) => myRole === 'maintainer';

export function AgentSection({ project, change, onPick }: SectionProps) {
  // A project that comes without the list is treated like one with no agents: the heading says 0
  // and "None yet." is shown. The other sections default their lists in the same way.
  const { agentIds = [] } = project;
  return (
    <View>
      <Heading title="Agents" count={agentIds.length} />
      {agentIds.length === 0 && <Note>None yet.</Note>}
      {agentIds.map((id) => (
        <AgentLine key={id} agentId={id} trail={<TakeOut agentId={id} project={project} change={change} />} />
      ))}
      {maintains(project) && (
        <AddLine label="Add an agent you manage" onPress={() => onPick({ kind: 'agent' })} />
      )}
      <Note>Agents here get the project's knowledge and memory. Their sharing doesn't change.</Note>
    </View>
  );
}

function TakeOut({ agentId, project, change }: { agentId: string; project: Project; change: Change }) {
  const api = useWorkspaceValue((workspace) => workspace.api);
  const agent = useWorkspaceValue(({ member }) => member(agentId));
  // An agent that the workspace doesn't know counts as not managed, and `canManageAgent` isn't
  // asked about it.
  const manages = useWorkspaceValue(({ canManageAgent }) => agent !== undefined && canManageAgent(agent));
  // Either right is enough. A plain member who manages the agent may take it out, and a maintainer
  // may take out an agent that somebody else manages.
  if (!maintains(project) && !manages) return null;
  // `||` rather than `??`, so that an empty name also becomes "An agent". A maintainer can still
  // take out an agent that is no longer known here.
  const name = agent?.displayName || 'An agent';
  return (
    <RemoveButton
      label={`Take ${name} out of the project`}
      question={{ title: `Take ${name} out of the project?`, yes: 'Take out' }}
      onRemove={() => change(api.removeProjectAgent(project.id, agentId))}
    />
  );
}

export function RoomSection({ project, change, onPick }: SectionProps) {
  const { rooms = [], otherRooms = 0 } = project;
  // `otherRooms` is a bare number of linked rooms that come without a line of their own. With 2
  // rooms and 3 others the heading says 5, and "No room linked." appears only when both are zero.
  const count = rooms.length + otherRooms;
  return (
    <View>
      <Heading title="Rooms" count={count} />
      {count === 0 && <Note>No room linked.</Note>}
      {rooms.map((room) => (
        <RoomLine key={room.roomId} room={room} project={project} change={change} />
      ))}
      <OtherRooms count={otherRooms} />
      {maintains(project) && <AddLine label="Link a room" onPress={() => onPick({ kind: 'room' })} />}
      <Note>
        Linking a room adds nobody to it or to the project. A room linked to one project sends its new tasks
        there.
      </Note>
    </View>
  );
}

interface RoomLineProps {
  room: ProjectRoom;
  project: Project;
  change: Change;
}

/**
 * The line itself opens the room's conversation. The button to unlink stands in `trail`, outside
 * the part that can be pressed, so unlinking doesn't open the room as well.
 */
function RoomLine({ room: { roomId, name, shared }, project, change }: RoomLineProps) {
  const api = useWorkspaceValue((workspace) => workspace.api);
  return (
    <Line
      lead="hash"
      name={name}
      sub={shared ? 'Shared with another project' : 'Its new tasks land here'}
      onPress={() => openConversation(roomId)}
      trail={
        maintains(project) && (
          <RemoveButton
            label={`Unlink #${name}`}
            question={{ title: `Unlink #${name}?`, yes: 'Unlink' }}
            onRemove={() => change(api.unlinkProjectRoom(project.id, roomId))}
          />
        )
      }
    />
  );
}

export function Repositories({ project }: { project: Project }) {
  const { repositories = [] } = project;
  return (
    <View>
      <Heading title="Repositories" count={repositories.length} />
      {repositories.length === 0 && <Note>None yet.</Note>}
      {repositories.map((repository) => (
        <RepositoryLine
          key={repository.id}
          repository={repository}
          sub={joined(repository.defaultBranch, repository.github?.installationId && 'GitHub App')}
        />
      ))}
      {maintains(project) && <Note>Add and set up repositories on the desktop.</Note>}
    </View>
  );
}

export function KnowledgeSection({ projectId }: { projectId: string }) {
  // `pages` stays undefined until the pages are known, so the heading has no number yet and either
  // the error or the spinner is shown. An empty list is an answer and gives 0 with "No pages yet."
  // Once there are pages, they are shown whether or not there is an error.
  const { pages, error } = useProjectPages(projectId);
  return (
    <View>
      <Heading title="Knowledge" count={pages?.length} />
      {pages?.length === 0 && <Note>No pages yet.</Note>}
      {!pages && (error ? <Note>{error}</Note> : <Loading />)}
      {pages?.map((page) => (
        <PageLine key={page.id} page={page} />
      ))}
      <Note>Only members read these pages, and agents working for them.</Note>
    </View>
  );
}

export function Statuses({ project }: { project: Project }) {
  const { statuses = [] } = project;
  // Unlike the sections above, this one vanishes when it has nothing to list, along with its
  // heading and its note on who changes statuses.
  if (statuses.length === 0) return null;
  return (
    <View>
      <Heading title="Statuses" count={statuses.length} />
      {statuses.map(({ id, name, kind, builtIn }) => (
        <Line
          key={id}
          lead={<StatusGlyph stage={kind} size={17} />}
          name={name}
          // A newer server may know more kinds.
          sub={builtIn ? undefined : `Counts as ${(STAGE_NAMES[kind] ?? kind).toLowerCase()}`}
        />
      ))}
      <Note>
        {maintains(project)
          ? "Add, rename, reorder and delete them on the desktop's board."
          : 'Maintainers change these.'}
      </Note>
    </View>
  );
}

/**
 * Runs the facts together in one line and skips those that are missing. With the key "ATL" it
 * starts with "Tasks are named ATL-1, ATL-2…"; without a key it starts with the visibility.
 */
export function Facts({ project }: { project: Project }) {
  const { key, myRole } = project;
  return (
    <View style={{ paddingTop: 20 }}>
      <Note>
        {joined(
          key && `Tasks are named ${key}-1, ${key}-2…`,
          visibilityWord(project),
          stateWord(project),
          `You're a ${roleWord(myRole).toLowerCase()}`,
        )}
      </Note>
    </View>
  );
}

/**
 * Takes `unknown` so that callers can pass conditions that came to nothing: undefined, false, 0
 * and '' are dropped before joining. "main" and "GitHub App" give "main · GitHub App"; undefined
 * and "GitHub App" give just "GitHub App", with no stray dot.
 */
const joined = (...parts: unknown[]) => parts.filter(Boolean).join(' · ');
