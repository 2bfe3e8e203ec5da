/*
 * Draws the parts of the hub that belong to a single project: the head above its contents, its
 * overview, and what is seen of it from outside. The head reads the tab and the search from the
 * hub's place and sends a change of tab back there, so it doesn't choose itself what stands below.
 * The overview waits for the loaded project and offers to load it again until it has one. From
 * outside only the name and description are drawn, with a hint on how to get in.
 */
import type { ComponentProps } from 'react';
import { Text, View } from 'react-native';
import type { Project, WorkItem } from '#/core/records/work';
import { Segmented } from '#/ui/controls/segmented';
import { Hint } from '#/ui/controls/text';
import { Icon } from '#/ui/icon';
import { NotYet } from '#/ui/notYet';
import { createStyles, useTheme } from '#/ui/theme';
import { serif, type } from '#/ui/tokens';
import { ProjectTile } from '../pieces/projectTile';
import { ProjectOverview } from '../projects/projectOverview';
import type { HubPlace } from './place';
import type { ScopeTasks } from './scopeTasks';

interface ProjectHeadProps {
  /** Absent until it is known. */
  project: Project | undefined;
  place: HubPlace;
  tasks: ScopeTasks;
}

/** Stands above what a project shows. */
export function ProjectHead({ project, place, tasks: { items } }: ProjectHeadProps) {
  const { c } = useTheme();
  const styles = useStyles();
  // The count waits for the items and goes away during a search, since the items are then only
  // what was found. A search of nothing but spaces doesn't count as one.
  return (
    <View style={styles.head}>
      {project?.description ? (
        <Text numberOfLines={2} style={styles.description}>
          {project.description}
        </Text>
      ) : null}
      <View style={styles.line}>
        <Segmented
          value={place.tab}
          onChange={place.setTab}
          options={[
            ['tasks', 'Tasks'],
            ['overview', 'Overview'],
          ]}
          style={styles.tabs}
        />
        {project?.visibility === 'private' && (
          <View role="img" aria-label="Members only">
            <Icon name="lock" size={14} color={c.textFaint} />
          </View>
        )}
        {items && !place.search.trim() && (
          <Text numberOfLines={1} style={styles.count}>
            {doneWords(items)}
          </Text>
        )}
      </View>
    </View>
  );
}

/**
 * Subtasks and pending suggestions are in neither number. Of six items, two with a parent and one
 * pending, three remain; if one of those is done this gives "1 of 3 done".
 */
function doneWords(items: readonly WorkItem[]): string {
  const tasks = items.filter(({ task }) => !task.parentId && task.suggestion !== 'pending');
  const done = tasks.filter(({ task }) => task.status === 'done').length;
  return `${done} of ${tasks.length} done`;
}

/**
 * Takes what ProjectOverview takes, except that the project comes with its loading state. A prop
 * added there is then asked for here and passed on.
 */
interface ProjectTabProps extends Omit<ComponentProps<typeof ProjectOverview>, 'project'> {
  project: ScopeTasks['project'];
}

/** Who and what belongs to the project, once that is known. */
export function ProjectTab({ project: { value, error, reload }, ...overview }: ProjectTabProps) {
  const styles = useStyles();
  // The value goes before the error: where both are there, the overview stays. A project without
  // members never gets here as a value, because useProject holds it back.
  if (value) return <ProjectOverview project={value} {...overview} />;
  return (
    <View style={styles.waiting}>
      <NotYet error={error} onRetry={reload} />
    </View>
  );
}

/** A project from outside. */
export function ProjectPeek({ project }: { project: Project | undefined }) {
  const styles = useStyles();
  // Undefined doesn't tell a project that is gone from one that the member can't see, so the words
  // cover both.
  if (!project) {
    return (
      <View style={styles.peek}>
        <Hint style={styles.hint}>This project isn't there any more, or isn't one you can see.</Hint>
      </View>
    );
  }
  return (
    <View style={styles.peek}>
      <View style={styles.peekTitle}>
        <ProjectTile name={project.name} size={18} />
        <Text role="heading" aria-level={2} style={styles.name}>
          {project.name}
        </Text>
      </View>
      {project.description ? <Text style={styles.about}>{project.description}</Text> : null}
      <Hint style={styles.hint}>
        You're not in this project. Its maintainers can add you. Only members see what's inside.
      </Hint>
    </View>
  );
}

/**
 * The automatic right margin of the tabs pushes the lock and the count to the far end. The count
 * doesn't shrink, so in a narrow line the tabs give way.
 */
const useStyles = createStyles((c) => ({
  head: { gap: 10, paddingTop: 12, paddingHorizontal: 16 },
  description: { ...type.small, color: c.textMuted },
  line: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  tabs: { flexGrow: 1, flexShrink: 1, maxWidth: 240, marginHorizontal: 0, marginRight: 'auto' },
  count: { ...type.meta, color: c.textFaint, flexShrink: 0 },
  waiting: { alignItems: 'center', gap: 14, padding: 40 },
  peek: { gap: 8, padding: 20 },
  peekTitle: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  name: { ...serif(22, 1.2), color: c.textStrong, flexShrink: 1 },
  hint: { marginHorizontal: 0 },
  about: { ...type.body, color: c.textBody },
}));
