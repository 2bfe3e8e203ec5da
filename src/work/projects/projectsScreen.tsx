/*
 * Draws a workspace's projects as a list, or a notice in its place when the server has no
 * 'projects' feature. One load feeds the whole screen: its result is split by whether the member
 * has a role in a project, and the two halves give the counts in the bar and the two groups of
 * rows. Pulling down loads again. A tap on a row opens the project's address, and a project made
 * in the sheet is opened the same way, after the list has been told to reload.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import type { Project } from '#/core/records/work';
import { serverHas } from '#/core/server/features';
import { useWorkspaceValue } from '#/core/workspace/context';
import { IconButton } from '#/ui/controls/button';
import { SectionHead } from '#/ui/controls/lists';
import { Icon } from '#/ui/icon';
import { NavBar } from '#/ui/navBar';
import { goBack, openScreen } from '#/ui/navigation';
import { NeedsNewerServer } from '#/ui/newerServer';
import { Pressable } from '#/ui/pressable';
import { usePull } from '#/ui/pull';
import { Nothing, NotLoaded } from '#/ui/standIns';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { NewProjectSheet } from './newProjectSheet';
import { useProjects } from './projectLists';
import { ProjectPage } from './projectPage';

/** The projects of a workspace, on servers without the newer work screens. */
export function ProjectsScreen() {
  // The question is asked out here because hooks can't be called conditionally: `Projects` mounts,
  // and starts `useProjects`, only where the server knows projects.
  const supported = useWorkspaceValue((workspace) => serverHas(workspace, 'projects'));
  return supported ? <Projects /> : <NeedsNewerServer feature="projects" icon="kanban" />;
}

function Projects() {
  const styles = useStyles();
  const { value: projects, error, reload } = useProjects();
  const pull = usePull(reload);
  const [adding, setAdding] = useState(false);
  // Without a value yet, both halves are empty and the bar has no subtitle. With three projects,
  // one of them with a role, it reads "1 you're in · 2 more listed". A loaded but empty list still
  // gives "0 you're in", next to the text that there are none.
  const mine = projects?.filter(({ myRole }) => myRole) ?? [];
  const listed = projects?.filter(({ myRole }) => !myRole) ?? [];

  // Takes the project the sheet has just created. The reload isn't awaited, so the new page opens
  // at once while the list behind it catches up.
  const open = ({ id }: Project) => {
    reload();
    openScreen(`/projects/${id}`);
  };

  // `NotLoaded` stands for both waiting and failing, told apart by `error`. Once there is a value,
  // an error from a later reload isn't shown here and the rows stay.
  return (
    <View style={styles.screen}>
      <NavBar
        title="Projects"
        sub={
          projects && `${mine.length} you're in${listed.length > 0 ? ` · ${listed.length} more listed` : ''}`
        }
        onBack={goBack}
        actions={<IconButton icon="plus" label="New project" onPress={() => setAdding(true)} />}
      />
      <ProjectPage refreshControl={pull}>
        {!projects && <NotLoaded error={error} />}
        {projects?.length === 0 && (
          <Nothing
            icon="kanban"
            text="No projects yet. A project brings together its people, repositories, rooms and agents, and keeps its knowledge to its members."
          />
        )}
        {mine.map((project) => (
          <ProjectRow key={project.id} project={project} />
        ))}
        {listed.length > 0 && <SectionHead title="Listed in the workspace" style={{ paddingTop: 24 }} />}
        {listed.map((project) => (
          <ProjectRow key={project.id} project={project} />
        ))}
      </ProjectPage>
      {adding && <NewProjectSheet onClose={() => setAdding(false)} onCreated={open} />}
    </View>
  );
}

/**
 * An archived project keeps its place among the others and is only marked with a word. The
 * description is tested with a ternary because an empty string left bare in a View, outside a
 * Text, is an error in React Native.
 */
function ProjectRow({ project: { id, name, description, visibility, state } }: { project: Project }) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <Pressable
      role="button"
      onPress={() => openScreen(`/projects/${id}`)}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <View style={styles.top}>
        {visibility === 'private' && (
          <View role="img" aria-label="Members only">
            <Icon name="lock" size={14} color={c.textMuted} />
          </View>
        )}
        <Text numberOfLines={1} style={styles.name}>
          {name}
        </Text>
        {state === 'archived' && <Text style={styles.state}>Archived</Text>}
        <Icon name="chevron-right" size={17} color={c.textFaint} />
      </View>
      {description ? (
        <Text numberOfLines={2} style={styles.description}>
          {description}
        </Text>
      ) : null}
    </Pressable>
  );
}

/**
 * `flex: 1` on the name pushes the state and the chevron to the right edge and makes a long name
 * shorten instead of pushing them out.
 */
const useStyles = createStyles((c) => ({
  screen: { flex: 1, backgroundColor: c.surfaceRoom },
  row: { gap: 3, paddingVertical: 12, paddingHorizontal: 16 },
  pressed: { backgroundColor: c.surfaceHover },
  top: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  name: { flex: 1, fontFamily: fonts.sans, fontSize: 16, fontWeight: '600', color: c.textStrong },
  state: { ...type.meta, color: c.textFaint },
  description: { ...type.body, lineHeight: 20, color: c.textMuted },
}));
