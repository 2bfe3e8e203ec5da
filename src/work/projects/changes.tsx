import type { Project } from '#/core/records/work';
import { useWorkspaceValue } from '#/core/workspace/context';
import { askAlert } from '#/platform/alert';
import { useBusy } from '#/ui/busy';
import { Button, IconButton } from '#/ui/controls/button';
import { useTheme } from '#/ui/theme';
import { useToast } from '#/ui/toast';

/** Makes a change of a project, and tells in a toast why it failed or, in `done`, what it means. */
export type Change = (work: Promise<unknown>, done?: string) => Promise<void>;

export function useChange(onChanged: () => unknown): Change {
  const toast = useToast();
  return async (work, done) => {
    try {
      await work;
    } catch (error) {
      toast.fail(error);
      return;
    }
    onChanged();
    if (done) toast.show(done);
  };
}

interface Question {
  title: string;
  message?: string;
  /** What the button that goes on says. */
  yes: string;
}

function askFirst({ title, message, yes }: Question, goOn: () => void): void {
  askAlert({
    title,
    message,
    buttons: [
      { text: 'Cancel', style: 'cancel' },
      { text: yes, style: 'destructive', onPress: goOn },
    ],
  });
}

interface RemoveButtonProps {
  /** What a screen reader says. */
  label: string;
  question: Question;
  onRemove: () => void;
}

/** The cross at the end of a line, such as a room's. Takes that room out of the project. */
export function RemoveButton({ label, question, onRemove }: RemoveButtonProps) {
  const { c } = useTheme();
  return (
    <IconButton
      icon="x"
      size={17}
      color={c.textFaint}
      label={label}
      onPress={() => askFirst(question, onRemove)}
    />
  );
}

type Switch = { visibility: Project['visibility'] } | { state: Project['state'] };

interface SwitchesProps {
  project: Project;
  /** Ends once the screen shows the project as changed. The button stays busy until then. */
  onSwitch: (changes: Switch) => Promise<unknown>;
}

/** Who sees the project, and whether it goes on. For maintainers. */
export function Switches({ project, onSwitch }: SwitchesProps) {
  const visibility = useBusy();
  const state = useBusy();
  const isPrivate = project.visibility === 'private';
  const isActive = project.state === 'active';
  return (
    <>
      <Button
        size="sm"
        variant="secondary"
        busy={visibility.busy}
        onPress={() => visibility.run(() => onSwitch({ visibility: isPrivate ? 'listed' : 'private' }))}
      >
        {isPrivate ? 'List in the workspace' : 'Make members only'}
      </Button>
      <Button
        size="sm"
        variant="secondary"
        busy={state.busy}
        onPress={() => state.run(() => onSwitch({ state: isActive ? 'archived' : 'active' }))}
      >
        {isActive ? 'Archive' : 'Restore'}
      </Button>
    </>
  );
}

export function LeaveButton({ projectId, onLeft }: { projectId: string; onLeft: () => void }) {
  const { api, me } = useWorkspaceValue(({ api, me }) => ({ api, me }));
  const { busy, run } = useBusy();
  const leave = async () => {
    await api.removeProjectMember(projectId, me.id);
    onLeft();
  };
  const question = {
    title: 'Leave this project?',
    message: "You lose access to what's inside it until a maintainer adds you again.",
    yes: 'Leave project',
  };
  return (
    <Button
      size="sm"
      variant="ghost"
      icon="log-out"
      busy={busy}
      onPress={() => askFirst(question, () => run(leave))}
      style={{ paddingHorizontal: 0 }}
    >
      Leave project
    </Button>
  );
}
