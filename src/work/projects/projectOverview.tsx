/*
 * Puts a project's overview together as one scrolling page and holds the one piece of state that
 * its parts share: what is being picked, if anything. Lines and sections set it through `onPick`,
 * and while it's set the matching sheet is drawn next to the page. Changes made in the sections
 * and sheets go through `change`, which is built on `onChanged`; the switches call the api and
 * `onChanged` themselves. The project comes in as a prop and isn't altered here, so a change shows
 * once the owner passes a newer one.
 */
import { type ReactElement, useState } from 'react';
import { View } from 'react-native';
import type { Project } from '#/core/records/work';
import { serverHas } from '#/core/server/features';
import { useWorkspaceValue } from '#/core/workspace/context';
import type { RefreshProps } from '#/platform/types';
import { useStillOpen } from '#/ui/stillOpen';
import { AddLine } from '../pieces/addLine';
import { LeaveButton, Switches, useChange } from './changes';
import {
  AgentSection,
  Facts,
  KnowledgeSection,
  Repositories,
  RoomSection,
  Statuses,
} from './overviewSections';
import { Maintainer, MemberLine } from './people';
import { type Picking, ProjectPicker } from './pickers';
import { ButtonRow, Heading, Note, ProjectPage } from './projectPage';

interface ProjectOverviewProps {
  /** As its members see it. */
  project: Project;
  refreshControl: ReactElement<RefreshProps>;
  /**
   * Called after each change that is made here. Some buttons stay busy until it ends, against a second press.
   */
  onChanged: () => unknown;
  /** The person has left it. */
  onGone: () => void;
}

/** Who and what belongs to a project. Its maintainers change most of that here. */
export function ProjectOverview({ project, refreshControl, onChanged, onGone }: ProjectOverviewProps) {
  const api = useWorkspaceValue((workspace) => workspace.api);
  const hasKnowledge = useWorkspaceValue((workspace) => serverHas(workspace, 'knowledge'));
  const [picking, setPicking] = useState<Picking>();
  const change = useChange(onChanged);
  const stillOpen = useStillOpen();
  // An absent list counts as empty, which also closes an open sheet for a role, as its member
  // can't be found.
  const { id, members = [], myRole } = project;
  const maintains = myRole === 'maintainer';
  // Spread into the member lines and into the sections for agents and rooms, so that they all
  // report to the same `picking`.
  const section = { project, change, onPick: setPicking };

  // Choosing a role would bring back somebody who was removed meanwhile.
  const isGone = picking?.kind === 'role' && !members.some(({ memberId }) => memberId === picking.memberId);
  // Setting state while rendering makes React render again at once. It can't loop, as `picking` is
  // undefined the next time and `isGone` is false then. The sheet below tests `isGone` as well, so
  // this pass doesn't draw it either. For example, a role sheet open for "u7" closes when the new
  // members are only "u1" and "u2".
  if (isGone) setPicking(undefined);

  return (
    <>
      <ProjectPage refreshControl={refreshControl}>
        {!maintains && <Maintainer members={members} />}
        <Heading title="People" count={members.length} />
        {members.map((member) => (
          <MemberLine key={member.memberId} member={member} {...section} />
        ))}
        <View>
          {maintains && <AddLine label="Add someone" onPress={() => setPicking({ kind: 'person' })} />}
          <Note>Members see the project's tasks, knowledge and what agents handed in.</Note>
        </View>
        <AgentSection {...section} />
        <RoomSection {...section} />
        <Repositories project={project} />
        {hasKnowledge && <KnowledgeSection projectId={id} />}
        <Statuses project={project} />
        <Facts project={project} />
        <ButtonRow>
          {maintains && (
            <Switches
              project={project}
              onSwitch={async (changes) => {
                // Has to finish first, so that `onChanged` runs when the server already has the
                // new values. If it fails, `onChanged` isn't called.
                await api.updateProject(id, changes);
                // Awaited so that the promise given to `Switches` lasts until the owner has caught
                // up, not just until the server has answered.
                await onChanged();
              }}
            />
          )}
          <LeaveButton projectId={id} onLeft={() => stillOpen() && onGone()} />
        </ButtonRow>
      </ProjectPage>
      {picking && !isGone && (
        <ProjectPicker
          picking={picking}
          project={project}
          change={change}
          onClose={() => setPicking(undefined)}
        />
      )}
    </>
  );
}
