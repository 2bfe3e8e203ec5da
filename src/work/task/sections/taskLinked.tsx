/*
 * Lists the links between this task and others in three groups, and lets an editor add or remove
 * them. Each row shows the other task's stage and title and opens it when pressed. A removal picks
 * its request by the kind of link, hands the task that comes back to the store and then reloads
 * the detail.
 */
import { Text, View } from 'react-native';
import type { Todo, TodoLink } from '#/core/records/work';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { IconButton } from '#/ui/controls/button';
import { openTask } from '#/ui/navigation';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { AddLine } from '../../pieces/addLine';
import { StatusGlyph } from '../../pieces/statusGlyph';
import { useTodoStore } from '../../todos';
import { useTask } from '../taskContext';
import { Section } from './section';

/**
 * Serves both as the text above each title and as the value by which useRemoval picks its request.
 * A change of wording has to be made in both places.
 */
type LinkKind = 'Waits on' | 'Blocks' | 'Related';

/** The tasks that this one waits on, blocks or is related to. */
export function TaskLinked() {
  const { todo, access, ops } = useTask();
  // A list that the task leaves out counts as empty, so the sum and the groups below need no
  // checks.
  const { dependsOn = [], blocking = [], related = [] } = todo;
  const open = access.canEdit && todo.suggestion !== 'pending';
  // An editor sees the section even when it is empty, because it holds the way to add the first
  // link. Others see it only if there is a link to show.
  if (!open && dependsOn.length + blocking.length + related.length === 0) return null;
  return (
    <Section title="Linked tasks">
      <Links kind="Waits on" links={dependsOn} />
      <Links kind="Blocks" links={blocking} />
      <Links kind="Related" links={related} />
      {open && (
        <View style={{ marginHorizontal: -16 }}>
          <AddLine label="Link a task" onPress={() => ops.open('link')} />
        </View>
      )}
    </Section>
  );
}

function Links({ kind, links }: { kind: LinkKind; links: readonly TodoLink[] }) {
  return links.map((link) => <Link key={link.id} kind={kind} link={link} />);
}

/**
 * A task that is not visible to the reader still shows its title, in a muted ink and without a
 * press to open it. Its link can be removed all the same by somebody who may edit.
 */
function Link({ kind, link }: { kind: LinkKind; link: TodoLink }) {
  const { c } = useTheme();
  const styles = useStyles();
  const { access } = useTask();
  const { busy, remove } = useRemoval(kind, link.id);
  const { id, title, status, stage, visible } = link;
  // Not every link carries a stage. Without one, the status is enough to tell only done from not
  // done.
  const content = (
    <>
      <StatusGlyph stage={stage ?? (status === 'done' ? 'done' : 'todo')} size={17} />
      <View style={styles.words}>
        <Text style={styles.kind}>{kind}</Text>
        <Text style={[styles.title, !visible && styles.hidden]}>{title}</Text>
      </View>
    </>
  );
  return (
    <View style={[styles.row, busy && styles.going]}>
      {visible ? (
        <Pressable
          role="button"
          onPress={() => openTask(id)}
          style={({ pressed }) => [styles.link, pressed && styles.pressed]}
        >
          {content}
        </Pressable>
      ) : (
        <View style={styles.link}>{content}</View>
      )}
      {access.canEdit && (
        <IconButton
          icon="x"
          size={17}
          color={c.textFaint}
          label={`Remove the link to ${title}`}
          disabled={busy}
          onPress={remove}
        />
      )}
    </View>
  );
}

/**
 * Each row calls this for itself, so the busy flag that dims a row and locks its button belongs to
 * that link.
 */
function useRemoval(kind: LinkKind, otherId: string) {
  const { todo, ops } = useTask();
  const api = useWorkspaceValue((workspace) => workspace.api);
  const store = useTodoStore();
  const { busy, run } = useBusy();
  // In removeDependency the task that waits goes first and the one it waits on second. On the
  // screen of "boat", removing "Waits on oars" sends (boat, oars), while removing "Blocks trip"
  // sends (trip, boat). A relation has no such direction here, so this task goes first.
  const call = (): Promise<Todo> => {
    if (kind === 'Related') return api.removeRelation(todo.id, otherId);
    // What this task blocks is what the other one waits on.
    return kind === 'Blocks'
      ? api.removeDependency(otherId, todo.id)
      : api.removeDependency(todo.id, otherId);
  };
  const remove = () =>
    run(async () => {
      // The request starts here, and the store gets its promise, not a finished task. The refresh
      // has to wait for it: a detail loaded earlier could still contain the link.
      await store.current().upsert(call());
      await ops.refresh();
    });
  return { busy, remove };
}

/**
 * The row dims as a whole while its link is being removed, apart from the press effect on the part
 * that opens the task.
 */
const useStyles = createStyles((c) => ({
  row: { flexDirection: 'row', alignItems: 'center', marginRight: -12 },
  going: { opacity: 0.45 },
  link: { flex: 1, minHeight: 50, flexDirection: 'row', alignItems: 'center', gap: 12, paddingVertical: 7 },
  pressed: { opacity: 0.5 },
  words: { flex: 1, gap: 1 },
  kind: { ...type.meta, color: c.textFaint },
  title: { ...type.body, color: c.textStrong },
  hidden: { color: c.textMuted },
}));
