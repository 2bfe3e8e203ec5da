/*
 * Lists the due date, reminder, repeat rule and assignee of the current to-do, each as a row that
 * opens the sheet where it is changed. Details puts the stored fields into words and passes each
 * row its text, its sheet name and, for the two dates, a patch that clears them. Clearing saves
 * that patch straight away without opening a sheet.
 */
import { Text, View } from 'react-native';
import type { Todo, TodoPatch } from '#/core/records/work';
import { firstName } from '#/core/text/format';
import { useNow } from '#/core/today';
import { useWorkspaceValue, type WorkspaceContext } from '#/core/workspace/context';
import { IconButton } from '#/ui/controls/button';
import { Action, ActionList } from '#/ui/controls/lists';
import type { IconName } from '#/ui/icon';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { isOverdue } from '../../rules/days';
import { describeRecurrence, formatDue, formatWhen } from '../../rules/dueWords';
import { type TaskSheet, useTask } from '../../task/taskContext';

/** When the to-do is due and comes round, and who does it. */
export function Details() {
  const { todo } = useTask();
  const now = useNow();
  const assignee = useWorkspaceValue((workspace) => assigneeLine(todo, workspace));
  const { dueAt, allDay, remindAt, recurrence } = todo;
  // The fallbacks use || so that an empty text from a formatter is replaced too, not just a
  // missing one. Clearing the due date resets allDay with it, so the flag is not left on without a
  // date. Repeats and the assignee get no cross, as their sheets have a row for "Never" and
  // "Nobody else".
  return (
    <ActionList>
      <Detail
        icon="calendar"
        name="Due"
        value={formatDue(dueAt, allDay, now) || 'No date'}
        late={isOverdue(todo, now)}
        sheet="due"
        clear={dueAt ? { dueAt: null, allDay: false } : undefined}
      />
      <Detail
        icon="alarm-clock"
        name="Remind me"
        value={formatWhen(remindAt, now) || 'No reminder'}
        sheet="remind"
        clear={remindAt ? { remindAt: null } : undefined}
      />
      <Detail icon="repeat" name="Repeats" value={describeRecurrence(recurrence) || 'Never'} sheet="repeat" />
      <Detail icon="user" name="Assigned to" value={assignee} sheet="people" />
    </ActionList>
  );
}

/**
 * Checks the current user first, then any other member. When no member is found for assigneeId,
 * the owner is named with "(owner)" added. An unassigned to-do of your own therefore shows your
 * name with "(owner)", not "You".
 */
function assigneeLine({ assigneeId, ownerId }: Todo, { me, member }: WorkspaceContext): string {
  if (assigneeId === me.id) return 'You';
  return member(assigneeId)?.displayName ?? `${firstName(member(ownerId)?.displayName)} (owner)`;
}

interface DetailProps {
  icon: IconName;
  name: string;
  value: string;
  late?: boolean;
  /** Where it is changed. */
  sheet: TaskSheet;
  /** What takes it off again. */
  clear?: TodoPatch;
}

/**
 * The cross stands beside the Action, not inside it, so pressing it does not also open the sheet.
 */
function Detail({ icon, name, value, late, sheet, clear }: DetailProps) {
  const styles = useStyles();
  const { ops } = useTask();
  return (
    <View style={styles.row}>
      <View style={{ flex: 1 }}>
        <Action
          icon={icon}
          label={name}
          trail={<Text style={[styles.value, late && styles.late]}>{value}</Text>}
          onPress={() => ops.open(sheet)}
        />
      </View>
      {clear && (
        <View style={styles.clear}>
          <IconButton icon="x" size={17} label="Clear" onPress={() => ops.act(() => ops.save(clear))} />
        </View>
      )}
    </View>
  );
}

/**
 * A long value shrinks and stops at 62% of the width, which leaves room for the row's name.
 */
const useStyles = createStyles((c) => ({
  row: { flexDirection: 'row', alignItems: 'center' },
  value: { ...type.body, flexShrink: 1, maxWidth: '62%', textAlign: 'right', color: c.textMuted },
  late: { color: c.dangerText },
  clear: { marginLeft: -12 },
}));
