/*
 * Lays out the page of one task, from its status and title down to its activity. The task, the
 * member's rights and the operations come from the task context, so most sections take no props;
 * only the project and its columns are handed down as `place`. What a member can edit is drawn as
 * a field or a button, and as plain text otherwise. Edits made in place go through `ops.save`,
 * while the bigger ones open a sheet by name.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import { Markdown } from '#/content/markdown/markdown';
import { serverHas } from '#/core/server/features';
import { useNow } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { PageWithFields } from '#/platform/pageWithFields';
import { Button, IconButton } from '#/ui/controls/button';
import { Hint, Label } from '#/ui/controls/text';
import { NavBar } from '#/ui/navBar';
import { goBack } from '#/ui/navigation';
import { Pressable } from '#/ui/pressable';
import { usePull } from '#/ui/pull';
import { createStyles } from '#/ui/theme';
import { fonts, serif, type } from '#/ui/tokens';
import { stageOf } from '../rules/stages';
import { FieldRow } from './fieldRow';
import { extraFields, taskFields } from './fields';
import { InlineText } from './inlineText';
import { ParentLine, SourceCard, Suggestion } from './origin';
import { Records } from './records';
import { TaskActivity } from './sections/taskActivity';
import { TaskAgent } from './sections/taskAgent';
import { TaskBlocked } from './sections/taskBlocked';
import { TaskGit } from './sections/taskGit';
import { TaskLinked } from './sections/taskLinked';
import { TaskPlanning } from './sections/taskPlanning';
import { TaskSubtasks } from './sections/taskSubtasks';
import { StatusLine } from './statusLine';
import { useTask } from './taskContext';
import type { TaskPlace } from './taskPlace';

/**
 * The planning states that move the planning section up the page and hide the hand-off button. The
 * type allows undefined so that `includes` accepts a task without planning, which then counts as
 * not in the list.
 */
const PLANNING: readonly (string | undefined)[] = ['planning', 'proposed', 'escalated'];

export function TaskPage({ place }: { place: TaskPlace }) {
  const styles = useStyles();
  const { todo, access, ops } = useTask();
  const { canEdit, owner, assigned } = access;
  // The git section is left out unless the workspace's server has this feature.
  const hasGit = useWorkspaceValue((workspace) => serverHas(workspace, 'git-links'));
  const refreshControl = usePull(ops.refresh);
  const suggested = todo.suggestion === 'pending';
  const planning = PLANNING.includes(todo.planning?.state);

  // The order carries meaning. TaskPlanning stands in two places under opposite conditions, so it
  // is drawn once: above TaskAgent while planning is under way, below it otherwise. A pending
  // suggestion shows Suggestion and hides both the description and the hand-off. Handing over
  // needs an editor, an open task, no agent yet, and no planning that is under way or approved.
  // For example, a task with the state 'proposed' shows its planning high up and no button, and
  // one with 'approved' shows it low down, also without the button.
  return (
    <View style={styles.screen}>
      <NavBar
        title="Task"
        sub={todo.projectId ? place.project?.name : 'No project'}
        onBack={goBack}
        actions={
          (owner || assigned || todo.ref) && (
            <IconButton icon="ellipsis" label="More" onPress={() => ops.open('more')} />
          )
        }
      />
      <PageWithFields bottomOffset={24} refreshControl={refreshControl} contentContainerStyle={styles.page}>
        <ParentLine />
        <StatusLine columns={place.columns} />
        <Title />
        {!canEdit && (
          <Hint style={styles.hint}>
            You can read and comment on this task. Its owner, whoever does it and the project's maintainers
            change it.
          </Hint>
        )}
        {suggested && <Suggestion />}
        {stageOf(todo) === 'blocked' && <TaskBlocked />}
        <Fields place={place} />
        <SourceCard />
        {!suggested && <Description />}
        <DoneWhen />
        {planning && <TaskPlanning />}
        {canEdit &&
          todo.status === 'open' &&
          !todo.agent &&
          !planning &&
          todo.planning?.state !== 'approved' &&
          !suggested && (
            <Button full variant="agent" icon="agent" onPress={() => ops.open('handoff')}>
              Hand to an agent
            </Button>
          )}
        <TaskAgent />
        {!planning && <TaskPlanning />}
        <Records />
        {hasGit && <TaskGit />}
        <TaskSubtasks />
        <TaskLinked />
        <TaskActivity />
      </PageWithFields>
    </View>
  );
}

function Title() {
  const styles = useStyles();
  const { todo, access, ops } = useTask();
  // Readers get a real heading. Editors get a field in its place, with the same style, so the page
  // looks alike for both.
  if (!access.canEdit) {
    return (
      <Text role="heading" style={styles.title}>
        {todo.title}
      </Text>
    );
  }
  // `keep` carries the task's id and the name of the field, which tells this text apart from the
  // "Done when" field of the same task and from the titles of others.
  return (
    <InlineText
      keep={`task:${todo.id}:title`}
      required
      oneLine
      label="Title"
      maxLength={500}
      value={todo.title}
      onSave={(title) => ops.save({ title })}
      style={styles.title}
    />
  );
}

function Fields({ place }: { place: TaskPlace }) {
  const now = useNow();
  const styles = useStyles();
  const { todo, access } = useTask();
  const names = useWorkspaceValue(({ me, member }) => ({ me, member }));
  // Set once the member asks for the extra fields, and not reset while this component stays
  // mounted, so empty ones don't vanish again before they are filled.
  const [asked, setAsked] = useState(false);
  const extra = extraFields(todo, access, now);
  // One filled extra field brings out all of them. With a reminder set and no repeat or labels,
  // the three-part button is gone and the empty rows show beside the reminder; with all of them
  // empty, the button shows instead, but only to an editor.
  const more = asked || extra.some(({ empty }) => !empty);
  const fields = [...taskFields(todo, access, place.project, names, now), ...(more ? extra : [])];
  return (
    <View>
      <View style={styles.fields}>
        {fields.map((field) => (
          <FieldRow key={field.name} field={field} />
        ))}
      </View>
      {!more && access.canEdit && (
        <Button size="sm" variant="ghost" icon="plus" onPress={() => setAsked(true)} style={styles.more}>
          Reminder, repeat and labels
        </Button>
      )}
    </View>
  );
}

function Description() {
  const styles = useStyles();
  const { todo, access, ops } = useTask();
  // Notes of only spaces or line breaks count as none, so they give the button to add a
  // description and not an empty block.
  const written = todo.notes.trim() !== '';
  // A reader of a task without a description sees no section at all, as the heading would stand
  // over nothing.
  if (!written && !access.canEdit) return null;
  const edit = () => ops.open('description');
  return (
    <View>
      <View style={styles.head}>
        <Label style={styles.label}>Description</Label>
        {written && access.canEdit && (
          <Pressable
            role="button"
            aria-label="Edit the description"
            onPress={edit}
            style={({ pressed }) => [styles.edit, pressed && styles.pressed]}
          >
            <Text style={styles.editText}>Edit</Text>
          </Pressable>
        )}
      </View>
      {written ? (
        <Markdown text={todo.notes} />
      ) : (
        <Button size="sm" variant="secondary" icon="pencil" onPress={edit}>
          Add a description
        </Button>
      )}
    </View>
  );
}

function DoneWhen() {
  const styles = useStyles();
  const { todo, access, ops } = useTask();
  const { acceptance, projectId, suggestion } = todo;
  // Whether an empty section is worth offering: only to an editor, on a task in a project, and not
  // while it is a pending suggestion.
  const open = access.canEdit && projectId && suggestion !== 'pending';
  // Text that exists is shown whatever `open` says. A personal task without any has no section,
  // even for its owner; the same task with text shows it, and an editor can change it there.
  if (!acceptance && !open) return null;
  return (
    <View>
      <Label style={styles.label}>Done when</Label>
      {access.canEdit ? (
        <InlineText
          keep={`task:${todo.id}:done when`}
          label="Done when"
          placeholder="What a reviewer checks. Optional."
          maxLength={4000}
          value={acceptance ?? ''}
          onSave={(text) => ops.save({ acceptance: text })}
          style={styles.acceptance}
        />
      ) : (
        <Markdown text={acceptance ?? ''} />
      )}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  screen: { flex: 1, backgroundColor: c.surfaceRoom },
  page: { gap: 16, padding: 16, paddingBottom: 64 },
  title: { ...serif(24, 1.2), color: c.textStrong },
  hint: { marginTop: 0 },
  fields: { borderTopWidth: 1, borderColor: c.lineFaint },
  more: { marginTop: 6, paddingHorizontal: 0 },
  head: { flexDirection: 'row', alignItems: 'baseline', justifyContent: 'space-between' },
  label: { marginTop: 0 },
  // "Edit" is smaller than a finger needs. The margin takes back the room that the padding adds.
  edit: { padding: 14, margin: -14 },
  pressed: { opacity: 0.5 },
  editText: { ...type.small, fontWeight: '600', color: c.textMuted, textDecorationLine: 'underline' },
  acceptance: { fontFamily: fonts.sans, fontSize: 15.5, lineHeight: 23, color: c.textBody },
}));
