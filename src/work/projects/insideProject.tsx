/*
 * Lays out one project as a single scrolling page for its members. The project, its tasks and the
 * refresh control come from the caller; only the knowledge pages are read here. Changes go the
 * other way: a maintainer's switch starts the server call and hands its promise to onChange, whose
 * own promise goes back to Switches and keeps the button busy until the project shows as changed.
 * Leaving has its own path, in which the screen is left once the server has removed the member.
 */
import type { ReactElement } from 'react';
import { View } from 'react-native';
import type { Loaded } from '#/core/loaded';
import type { Project, Todo } from '#/core/records/work';
import { serverHas } from '#/core/server/features';
import { useWorkspaceValue } from '#/core/workspace/context';
import type { RefreshProps } from '#/platform/types';
import { openConversation, useLeave } from '#/ui/navigation';
import { LeaveButton, Switches } from './changes';
import {
  AgentLine,
  OtherRooms,
  PageLine,
  PersonLine,
  RepositoryLine,
  roleWord,
  stateWord,
  useProjectPages,
} from './inside';
import { ButtonRow, Heading, Line, Loading, Note, ProjectPage, TrailWord } from './projectPage';
import { TaskLine } from './taskLine';

interface InsideProjectProps {
  /** As its members see it. */
  project: Project;
  /** Absent where projects have no tasks. */
  tasks: Pick<Loaded<Todo[]>, 'value' | 'error'> | undefined;
  refreshControl: ReactElement<RefreshProps>;
  /** Waits for a change and shows the project as answered. */
  onChange: (call: Promise<Partial<Project>>) => Promise<void>;
}

/** What the members of a project see of it, on servers without the newer work screens. */
export function InsideProject({ project, tasks, refreshControl, onChange }: InsideProjectProps) {
  const api = useWorkspaceValue((workspace) => workspace.api);
  // Knowledge is a component of its own, so its hook for the pages runs only on servers that have
  // them.
  const hasKnowledge = useWorkspaceValue((workspace) => serverHas(workspace, 'knowledge'));
  const leave = useLeave();
  // A list that the project comes without counts as empty, so its heading says 0 and nothing below
  // has to check for it.
  const { id, description, myRole, members = [], repositories = [], agentIds = [] } = project;
  // Stays undefined until the tasks are there, so the heading gets no count while they load
  // instead of a 0 that may be wrong.
  const open = tasks?.value?.filter(({ status }) => status !== 'done');
  // Done tasks are listed after the open ones but left out of the count: with 5 tasks of which 2
  // are done, the heading says 3 above five lines.
  const done = tasks?.value?.filter(({ status }) => status === 'done');

  // Tasks have three cases below. Undefined leaves out the whole section, no value yet shows the
  // error or a spinner, and a value shows the lines. Once there is a value, a later error doesn't
  // take its place. "No tasks yet." goes by all tasks, so a project with nothing but done ones
  // doesn't say it.
  return (
    <ProjectPage refreshControl={refreshControl}>
      <View>
        <Note>{description || 'No description.'}</Note>
        <Note>
          {stateWord(project)} · You're a {roleWord(myRole).toLowerCase()}
        </Note>
        {myRole === 'maintainer' && (
          <ButtonRow>
            <Switches project={project} onSwitch={(changes) => onChange(api.updateProject(id, changes))} />
          </ButtonRow>
        )}
      </View>

      <Heading title="People" count={members.length} />
      {members.map(({ memberId, role }) => (
        <PersonLine key={memberId} memberId={memberId} trail={<TrailWord>{roleWord(role)}</TrailWord>} />
      ))}

      {tasks && <Heading title="Tasks" count={open?.length} />}
      {tasks && !tasks.value && (tasks.error ? <Note>{tasks.error}</Note> : <Loading />)}
      {tasks?.value?.length === 0 && <Note>No tasks yet.</Note>}
      {open?.map((task) => (
        <TaskLine key={task.id} task={task} />
      ))}
      {done?.map((task) => (
        <TaskLine key={task.id} task={task} />
      ))}

      <View>
        <Heading title="Repositories" count={repositories.length} />
        {repositories.length === 0 && <Note>None yet.</Note>}
        {repositories.map((repository) => (
          <RepositoryLine
            key={repository.id}
            repository={repository}
            trail={<TrailWord>{repository.defaultBranch}</TrailWord>}
          />
        ))}
      </View>
      <Rooms project={project} />
      <View>
        <Heading title="Agents" count={agentIds.length} />
        {agentIds.map((agentId) => (
          <AgentLine key={agentId} agentId={agentId} />
        ))}
      </View>
      {hasKnowledge && <Knowledge projectId={id} />}
      <ButtonRow>
        <LeaveButton projectId={id} onLeft={leave} />
      </ButtonRow>
    </ProjectPage>
  );
}

/**
 * The heading counts the rooms that the person can't open as well: 2 named rooms and 3 others make
 * 5, with two lines and a note about the rest.
 */
function Rooms({ project: { rooms = [], otherRooms = 0 } }: { project: Project }) {
  return (
    <View>
      <Heading title="Rooms" count={rooms.length + otherRooms} />
      {rooms.map(({ roomId, name }) => (
        <Line key={roomId} lead="hash" name={name} onPress={() => openConversation(roomId)} />
      ))}
      <OtherRooms count={otherRooms} />
      <Note>
        Linking a room adds nobody to it or to the project. Agents working there for members get the project's
        knowledge and memory.
      </Note>
    </View>
  );
}

function Knowledge({ projectId }: { projectId: string }) {
  // No pages yet means the error or a spinner, while an empty list shows a count of 0 and no
  // lines.
  const { pages, error } = useProjectPages(projectId);
  return (
    <View>
      <Heading title="Knowledge" count={pages?.length} />
      <Note>Only this project's members read these pages, and agents working in its rooms for them.</Note>
      {!pages && (error ? <Note>{error}</Note> : <Loading />)}
      {pages?.map((page) => (
        <PageLine key={page.id} page={page} />
      ))}
    </View>
  );
}
