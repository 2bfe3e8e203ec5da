/*
 * Shows a to-do's links in both directions, those it waits on and those that wait on it, as rows
 * that open the linked to-do. The first section also lets the owner or the assignee add and remove
 * links, while the second is for reading. Adding opens the link sheet through the task operations.
 * Removing calls the workspace API and gives the pending call to ops.change.
 */
import { Text, View } from 'react-native';
import type { TodoLink } from '#/core/records/work';
import { firstName } from '#/core/text/format';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { Button, IconButton } from '#/ui/controls/button';
import { Icon } from '#/ui/icon';
import { openTask } from '#/ui/navigation';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { Section } from '../../task/sections/section';
import { useTask } from '../../task/taskContext';

/** What the to-do waits on, and what waits on it. */
export function Dependencies() {
  const { todo, access, ops } = useTask();
  // Either list may be absent. The empty defaults let the length checks and maps below run without
  // further tests.
  const { dependsOn = [], blocking = [], status } = todo;
  // The owner and the assignee may remove links whatever the status is.
  const mine = access.owner || access.assigned;
  // Adding a link needs an unfinished to-do as well. For an owner looking at a done to-do with two
  // links, both rows keep their cross but the button is gone. With no links the whole section
  // goes.
  const open = mine && status !== 'done';
  return (
    <>
      {(dependsOn.length > 0 || open) && (
        <Section title="Waits on">
          {dependsOn.map((link) => (
            <Dependency key={link.id} link={link} removable={mine} />
          ))}
          {open && (
            <Button
              size="sm"
              variant="ghost"
              icon="plus"
              onPress={() => ops.open('link')}
              style={{ paddingHorizontal: 0 }}
            >
              Wait on another to-do
            </Button>
          )}
        </Section>
      )}
      {blocking.length > 0 && (
        <Section title="Waiting on it">
          {blocking.map((link) => (
            <Dependency key={link.id} link={link} />
          ))}
        </Section>
      )}
    </>
  );
}

/**
 * Rows are not removable unless the caller says so. The removal call names the current to-do first
 * and the linked one second, which fits the "Waits on" list but would be the wrong way round for
 * the other.
 */
function Dependency({ link, removable = false }: { link: TodoLink; removable?: boolean }) {
  const { c } = useTheme();
  const styles = useStyles();
  const { todo, ops } = useTask();
  const api = useWorkspaceValue((workspace) => workspace.api);
  // Each row has its own busy state, so a running removal disables its own cross and leaves those
  // of the other rows usable.
  const { busy, run } = useBusy();
  const { id, title, status, visible, agentId, agentState, doerId } = link;
  // An agent on the linked to-do is named in preference to the person doing it.
  const doer = useWorkspaceValue(({ member }) => firstName(member(agentId ?? doerId)?.displayName));
  const done = status === 'done';
  // A link the viewer may not open is still listed, but faded and not pressable. Falsy parts drop
  // out of the small line before the join: doer "Ana", agentState "none" and visible false give
  // "Ana · not yours to open". The arrow is left out where the cross takes its place.
  return (
    <View style={[styles.row, removable && styles.removable]}>
      <Pressable
        role="button"
        disabled={!visible}
        onPress={() => openTask(id)}
        style={({ pressed }) => [styles.link, (pressed || !visible) && styles.faded]}
      >
        <Icon name={done ? 'circle-check' : 'circle'} size={18} color={done ? c.success : c.textFaint} />
        <View style={styles.words}>
          <Text numberOfLines={2} style={[styles.title, done && styles.done]}>
            {title}
          </Text>
          <Text style={styles.meta}>
            {[doer, agentState !== 'none' && agentState, !visible && 'not yours to open']
              .filter(Boolean)
              .join(' · ')}
          </Text>
        </View>
        {visible && !removable && <Icon name="chevron-right" size={17} color={c.textFaint} />}
      </Pressable>
      {removable && (
        <IconButton
          icon="x"
          size={17}
          label={`Stop waiting on ${title}`}
          disabled={busy}
          onPress={() => run(() => ops.change(api.removeDependency(todo.id, id)))}
        />
      )}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  row: { flexDirection: 'row', alignItems: 'center' },
  // Its cross stands below the arrows of other rows.
  removable: { marginRight: -12 },
  link: { flex: 1, minHeight: 50, flexDirection: 'row', alignItems: 'center', gap: 12, paddingVertical: 7 },
  faded: { opacity: 0.7 },
  words: { flex: 1, gap: 1 },
  title: { ...type.body, color: c.textStrong },
  done: { textDecorationLine: 'line-through' },
  meta: { ...type.small, color: c.textMuted },
}));
