/*
 * Shows a sheet that stays open while tasks are added one by one. `AddTaskSheet` is the frame and
 * `AddTask` the form in it. The button and the keyboard's send key both go through `submit`, which
 * runs `add`; that hands title and project to `onAdd` and then readies the form for the next
 * title.
 */
import { useState } from 'react';
import { View } from 'react-native';
import type { Project } from '#/core/records/work';
import { KeepsFocus } from '#/platform/focus';
import { Button } from '#/ui/controls/button';
import { Input } from '#/ui/controls/input';
import { ErrorLine, Hint } from '#/ui/controls/text';
import { leaveNext, useForm, useSubmit } from '#/ui/form';
import { PillPicker } from '#/ui/pillPicker';
import { Sheet } from '#/ui/sheet';

/** The choice of the project that the next task goes to. */
interface ProjectPick {
  projects: readonly Project[];
  value: string;
  onChange: (projectId: string) => void;
}

interface AddTaskProps {
  /** Whose tasks the new one joins. What is typed for one place doesn't show in another. */
  place: string;
  /**
   * Null where there is no project to choose; the form then hands an empty `projectId` to `onAdd`.
   * An empty list of projects hides the picker too.
   */
  pick: ProjectPick | null;
  /** Fails when the task wasn't made. */
  onAdd: (title: string, projectId: string) => Promise<unknown>;
}

interface AddTaskSheetProps extends AddTaskProps {
  title: string;
  onClose: () => void;
}

/** Adds one task after the other. */
export function AddTaskSheet({ title, onClose, ...adding }: AddTaskSheetProps) {
  return (
    <Sheet title={title} onClose={onClose}>
      <AddTask {...adding} />
    </Sheet>
  );
}

function AddTask({ place, pick, onAdd }: AddTaskProps) {
  // The key contains `place`, which keeps the drafts of different places apart. `pick.value` is
  // just the starting choice; later picks live in the form.
  const form = useForm(`new task:${place}`, { text: '', projectId: pick?.value ?? '' });
  const { text, projectId } = form.fields;
  const [added, setAdded] = useState('');
  // While this is set, it takes the place of the hint about the task added last.
  const [problem, setProblem] = useState<string>();
  const { busy, run } = useSubmit(form, setProblem);
  const title = text.trim();

  const add = async () => {
    // Has to come first: when it rejects, the two steps below don't run, so the form isn't moved
    // on and no task is reported as added.
    await onAdd(title, projectId);
    leaveNext(form, title);
    setAdded(title);
  };
  // The keyboard can submit even while the button is disabled, so the blank title is caught here
  // as well. "  Paint it " goes out as "Paint it"; spaces alone do nothing.
  const submit = () => title && run(add, "Couldn't add it.");

  return (
    <View style={{ gap: 12, paddingBottom: 4 }}>
      {/* No gap in here: the picker's label keeps a distance of its own. */}
      <View>
        <Input
          autoFocus
          aria-label="Task title"
          placeholder="Task title"
          maxLength={500}
          returnKeyType="send"
          submitBehavior="submit"
          value={text}
          onChangeText={(next) => form.set({ text: next })}
          onSubmitEditing={submit}
        />
        {pick && pick.projects.length > 0 && (
          <PillPicker
            label="Add to project"
            options={pick.projects.map(({ id, name }) => ({ value: id, label: name }))}
            value={projectId}
            onChange={(id) => {
              // Told twice on purpose: the owner learns of the pick through `onChange`, while
              // `add` sends the one in the form.
              pick.onChange(id);
              form.set({ projectId: id });
            }}
          />
        )}
      </View>
      {problem ? (
        <ErrorLine style={{ marginTop: 0 }}>{problem}</ErrorLine>
      ) : (
        added !== '' && (
          <Hint style={{ marginTop: 0 }}>{`Added “${added}”. Type the next one, or close.`}</Hint>
        )
      )}
      <KeepsFocus>
        <Button full size="lg" disabled={!title} busy={busy} onPress={submit}>
          Add task
        </Button>
      </KeepsFocus>
    </View>
  );
}
