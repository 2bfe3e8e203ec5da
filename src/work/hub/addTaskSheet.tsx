import { useState } from 'react';
import { View } from 'react-native';
import type { Project } from '#/core/records/work';
import { KeepsFocus } from '#/platform/focus';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Input } from '#/ui/controls/input';
import { ErrorLine, Hint, Label } from '#/ui/controls/text';
import { ChipRow, FilterChip } from '#/ui/filterChip';
import { Sheet } from '#/ui/sheet';

/** The choice of the project that the next task goes to. */
interface ProjectPick {
  projects: readonly Project[];
  value: string;
  onChange: (projectId: string) => void;
}

interface AddTaskProps {
  pick: ProjectPick | null;
  /** Fails when the task wasn't made. */
  onAdd: (title: string) => Promise<unknown>;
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

function AddTask({ pick, onAdd }: AddTaskProps) {
  const [text, setText] = useState('');
  const [added, setAdded] = useState('');
  const [problem, setProblem] = useState<string>();
  const { busy, run } = useBusy(setProblem);
  const title = text.trim();

  const add = async () => {
    await onAdd(title);
    setAdded(title);
    // The next title may have been begun meanwhile.
    setText((now) => (now.trim() === title ? '' : now));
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
        onChangeText={setText}
        onSubmitEditing={submit}
      />
      {pick && pick.projects.length > 0 && <ProjectRow {...pick} />}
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
