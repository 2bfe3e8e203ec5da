import { useState } from 'react';
import { View } from 'react-native';
import type { Project } from '#/core/records/work';
import { KeepsFocus } from '#/platform/focus';
import { Button } from '#/ui/controls/button';
import { Input } from '#/ui/controls/input';
import { ErrorLine, Hint, Label } from '#/ui/controls/text';
import { ChipRow, FilterChip } from '#/ui/filterChip';
import { useForm, useSubmit } from '#/ui/form';
import { Sheet } from '#/ui/sheet';

/** The choice of the project that the next task goes to. */
interface ProjectPick {
  projects: readonly Project[];
  value: string;
  onChange: (projectId: string) => void;
}

interface AddTaskProps {
  /** Whose tasks it is among. What is typed there is for nowhere else. */
  place: string;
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
  const form = useForm(`new task:${place}`, { text: '', projectId: pick?.value ?? '' });
  const { text, projectId } = form.fields;
  const [added, setAdded] = useState('');
  const [problem, setProblem] = useState<string>();
  const { busy, run } = useSubmit(form, setProblem);
  const title = text.trim();

  const add = async () => {
    await onAdd(title, projectId);
    setAdded(title);
  };
  const submit = () => title && run(add, "Couldn't add it.");

  return (
    <View style={{ gap: 12, paddingBottom: 4 }}>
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
        <ProjectRow
          projects={pick.projects}
          value={projectId}
          onChange={(id) => {
            pick.onChange(id);
            form.set({ projectId: id });
          }}
        />
      )}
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

function ProjectRow({ projects, value, onChange }: ProjectPick) {
  return (
    <View>
      <Label style={{ marginTop: 2 }}>Add to project</Label>
      <ChipRow style={{ marginHorizontal: -16 }}>
        {projects.map(({ id, name }) => (
          <FilterChip key={id} label={name} on={id === value} onPress={() => onChange(id)} />
        ))}
      </ChipRow>
    </View>
  );
}
