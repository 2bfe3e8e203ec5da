/*
 * Shows the statuses a task can move to, and asks for more when the choice is a blocked one. An
 * ordinary pick closes the sheet and sends the move, whereas a blocked column is first kept in the
 * sheet's state, which swaps the list for a form. The same form serves a task that is blocked
 * already, and then sends no column. Both ways end in `onMove`, but a failure is told by a toast
 * after the list and by the submit button's own handling in the form.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import type { TaskMove, Todo } from '#/core/records/work';
import { shorten } from '#/core/text/format';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Button } from '#/ui/controls/button';
import { Input } from '#/ui/controls/input';
import { Label } from '#/ui/controls/text';
import { useForm } from '#/ui/form';
import { FormFields } from '#/ui/formFields';
import { Icon } from '#/ui/icon';
import { PickSheet } from '#/ui/pickSheet';
import { Pressable } from '#/ui/pressable';
import { Sheet, useSheet } from '#/ui/sheet';
import { createStyles, useTheme } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { radius, type } from '#/ui/tokens';
import { SheetSubmit } from '../pieces/sheetSubmit';
import { StatusGlyph } from '../pieces/statusGlyph';
import { type Column, columnOf, moveTo } from '../rules/columns';

interface StatusSheetProps {
  task: Todo;
  columns: readonly Column[];
  /** The task is blocked already: the sheet only changes what it needs. */
  blocked?: boolean;
  onClose: () => void;
  /** Sends the move. Fails with the server's reason. */
  onMove: (move: TaskMove) => Promise<unknown>;
}

/** Moves a task to another status; to a blocked one with what it needs, and from whom. */
export function StatusSheet({ task, columns, blocked, onClose, onMove }: StatusSheetProps) {
  // The blocked column that was picked, kept until the form is sent. Setting it moves nothing: a
  // member who closes the sheet now leaves the task where it was.
  const [blocking, setBlocking] = useState<Column>();
  // `blocked` is looked at first because no column has been picked in that case, yet the form is
  // shown all the same.
  const title = blocked ? 'What it needs' : blocking ? 'Mark blocked' : 'Status';
  return (
    <Sheet title={title} sub={shorten(task.title, 120)} onClose={onClose}>
      {blocked || blocking ? (
        <BlockForm task={task} column={blocking} onMove={onMove} />
      ) : (
        <Statuses task={task} columns={columns} onBlock={setBlocking} onMove={onMove} />
      )}
    </Sheet>
  );
}

interface StatusesProps extends Pick<StatusSheetProps, 'task' | 'columns' | 'onMove'> {
  onBlock: (column: Column) => void;
}

function Statuses({ task, columns, onBlock, onMove }: StatusesProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const { close } = useSheet();
  const toast = useToast();
  // Undefined when the task stands in none of the columns; then no row is checked and a pick of
  // any row counts as a change.
  const current = columnOf(task, columns);

  // Picking the current status just closes, so no needless move is sent. A blocked column goes
  // back to StatusSheet and keeps the sheet open, since the move isn't complete without what the
  // task needs. Anything else hands the move to `close`, with its failure caught there, as nothing
  // else waits for that promise.
  const pick = (column: Column) => {
    if (column === current) close();
    else if (column.kind === 'blocked') onBlock(column);
    else close(() => onMove(moveTo(column)).catch(toast.fail));
  };

  return (
    <View role="radiogroup">
      {columns.map((column) => {
        // Compared by identity, so columnOf has to answer an element of this same `columns` list
        // and not a copy of one.
        const on = column === current;
        return (
          <Pressable
            key={column.key}
            role="radio"
            aria-checked={on}
            onPress={() => pick(column)}
            style={({ pressed }) => [styles.status, pressed && styles.pressed]}
          >
            <StatusGlyph stage={column.kind} size={19} />
            <Text style={[styles.name, on && styles.current]}>{column.name}</Text>
            {on && <Icon name="check" size={18} color={c.textStrong} />}
          </Pressable>
        );
      })}
    </View>
  );
}

interface BlockFormProps extends Pick<StatusSheetProps, 'task' | 'onMove'> {
  /** The column that the task moves to; absent when it is blocked already. */
  column: Column | undefined;
}

/**
 * Names the choice of no helper, on the button and in the picker alike. The form and the move hold
 * null for it, which is why `onPick` below turns the picker's value for nobody into null.
 */
const NOBODY = 'Nobody in particular';

/**
 * Asks what a blocked task needs and who can help. With a `column` it marks the task blocked;
 * without one it only saves the new answers.
 */
function BlockForm({ task, column, onMove }: BlockFormProps) {
  const styles = useStyles();
  const { people, me, member } = useWorkspaceValue(({ people, me, member }) => ({ people, me, member }));
  // The key holds the task's id, so what is typed for one task isn't mixed up with another. The
  // fields start from what the task already says, or from no text and no helper.
  const form = useForm(
    `task:${task.id}:blocked`,
    { needs: task.blocked?.needs ?? '', helper: task.blocked?.onMemberId ?? null },
    { edits: true },
  );
  const { needs, helper } = form.fields;
  const [choosing, setChoosing] = useState(false);
  const trimmed = needs.trim();
  const nameOf = (id: string, name: string) => (id === me.id ? 'Me' : name);
  // Both the button and the move go by this member and not by the raw id: a helper who isn't found
  // is shown as nobody, and is sent as null.
  const chosen = member(helper);

  // Text of only spaces keeps the submit button disabled, and the text is sent without the spaces
  // around it. With a column the move holds that column's fields and `blocked` together, so the
  // task never stands in the blocked column without its reason. Without a column the spread adds
  // nothing, and only `blocked` is sent.
  return (
    <View style={styles.form}>
      <FormFields form={form}>
        <Label>What does it need to move again?</Label>
        <Input
          autoFocus
          multiline
          maxLength={4000}
          aria-label="What it needs to move again"
          placeholder="For example: the signed contract, or a decision on the price"
          value={needs}
          onChangeText={(text) => form.set({ needs: text })}
          style={styles.needs}
        />
        <Label>Who can unblock it, optional</Label>
        <Button variant="secondary" iconRight="chevron-down" onPress={() => setChoosing(true)}>
          {chosen ? nameOf(chosen.id, chosen.displayName) : NOBODY}
        </Button>
      </FormFields>
      {choosing && (
        <PickSheet
          title="Who can unblock it"
          value={chosen?.id ?? ''}
          options={[
            { value: '', label: NOBODY },
            ...people.map(({ id, displayName }) => ({ value: id, label: nameOf(id, displayName) })),
          ]}
          onPick={(id) => form.set({ helper: id || null })}
          onClose={() => setChoosing(false)}
        />
      )}
      <View style={styles.submit}>
        <SheetSubmit
          form={form}
          label={column ? 'Mark blocked' : 'Save'}
          disabled={!trimmed}
          work={() =>
            onMove({
              ...(column && moveTo(column)),
              blocked: { needs: trimmed, onMemberId: chosen?.id ?? null },
            })
          }
        />
      </View>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  status: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 52,
    paddingHorizontal: 8,
    paddingVertical: 10,
    borderRadius: radius.lg,
  },
  pressed: { backgroundColor: c.surfaceHover },
  name: { ...type.bodyLg, flex: 1, fontWeight: '500', color: c.textStrong },
  current: { fontWeight: '700' },
  form: { paddingBottom: 4 },
  needs: { minHeight: 88, maxHeight: 220 },
  submit: { marginTop: 20 },
}));
