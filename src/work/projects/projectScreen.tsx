/*
 * Loads a project and, where the server has them, its tasks, and shows one of four things: the
 * inside for members, the description for others, a word that it's gone, or the wait with its
 * error. Both are loaded apart and kept fresh by events, by pulling, and for the tasks also by
 * coming back to the screen. Whether `members` is there decides between the inside and the outside
 * view. Changes made inside come back through `onChange`, which shows the answer directly if it is
 * complete enough and loads anew if not.
 */
import { useIsFocused } from 'expo-router';
import { View } from 'react-native';
import { useLoaded } from '#/core/loaded';
import { useOnChange } from '#/core/onChange';
import { serverHas } from '#/core/server/features';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Hint } from '#/ui/controls/text';
import { NavBar } from '#/ui/navBar';
import { goBack } from '#/ui/navigation';
import { NotYet } from '#/ui/notYet';
import { usePull } from '#/ui/pull';
import { createStyles } from '#/ui/theme';
import { useTaskNews } from '../taskNews';
import { visibilityWord } from './inside';
import { InsideProject } from './insideProject';
import { useProjectNews } from './projectLists';
import { Note, ProjectPage } from './projectPage';

/** One project, on servers without the newer work screens. */
export function ProjectScreen({ id }: { id: string }) {
  const styles = useStyles();
  const api = useWorkspaceValue((workspace) => workspace.api);
  const hasTasks = useWorkspaceValue((workspace) => serverHas(workspace, 'project-tasks'));
  const { value, gone, error, reload, show } = useLoaded(id, api.project);
  // Hooks can't be skipped, so a server without project tasks is handled by a null id instead of a
  // condition around the call.
  const tasks = useLoaded(hasTasks ? id : null, api.projectTasks);
  useProjectNews(id, reload);
  // One event about this project refreshes both, its own fields above and its tasks here. Events
  // about other projects are ignored, as `useProjectNews` compares the id.
  useProjectNews(id, tasks.reload);
  useTaskNews(tasks.reloadAfter);
  // The project's tasks may have been changed on their own screens.
  useOnChange(useIsFocused(), (focused) => focused && tasks.reload());
  // The pull covers both loads: the joint promise is fulfilled only when the slower of the two has
  // ended.
  const pull = usePull(() => Promise.all([reload(), tasks.reload()]));
  // A project that is gone is dropped even if an earlier value is still held, so its old contents
  // and title aren't shown.
  const project = gone ? undefined : value;

  return (
    <View style={styles.screen}>
      <NavBar
        title={project?.name ?? 'Project'}
        sub={project?.members && visibilityWord(project)}
        onBack={goBack}
      />
      {project?.members ? (
        <InsideProject
          project={project}
          tasks={hasTasks ? tasks : undefined}
          refreshControl={pull}
          onChange={async (call) => {
            // An answer with `members` is laid over the project shown, which keeps fields that the
            // answer lacks. One without them can't stand for the inside view, so the project is
            // loaded again. If the call fails, neither happens and the failure goes on to the
            // caller.
            const answer = await call;
            if (answer.members) show({ ...project, ...answer });
            else await reload();
          }}
        />
      ) : (
        <ProjectPage refreshControl={pull}>
          {project ? (
            <View>
              <Note>{project.description || 'No description.'}</Note>
              <Note>
                You're not in this project. Its maintainers can add you; only members see what's inside.
              </Note>
            </View>
          ) : gone ? (
            <Hint style={styles.words}>This project isn't there any more, or isn't one you can see.</Hint>
          ) : (
            <View style={styles.waiting}>
              <NotYet error={error} onRetry={reload} />
            </View>
          )}
        </ProjectPage>
      )}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  screen: { flex: 1, backgroundColor: c.surfaceRoom },
  words: { marginHorizontal: 32, textAlign: 'center' },
  waiting: { alignItems: 'center', gap: 14, padding: 40 },
}));
