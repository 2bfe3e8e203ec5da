/*
 * Collects a name, a description and a visibility and creates a project from them through the
 * workspace's api. The inputs write into one form object, and the button in the sheet's foot
 * submits that same form. A press runs `create`, which gives `form.once` the means to find a
 * project that an earlier try may have made, to correct that one, or to make a new one. The result
 * reaches `onCreated` by way of the sheet's `close`, so creating has to succeed before the sheet
 * is closed from here.
 */
import { View } from 'react-native';
import type { Project } from '#/core/records/work';
import { useWorkspaceValue } from '#/core/workspace/context';
import { briefly } from '#/core/workspace/once';
import { saysAll } from '#/core/written/form';
import { Button } from '#/ui/controls/button';
import { Choice } from '#/ui/controls/choice';
import { Input } from '#/ui/controls/input';
import { type AnyForm, useForm, useSubmit } from '#/ui/form';
import { FormFields } from '#/ui/formFields';
import { Sheet, useSheet } from '#/ui/sheet';

interface NewProjectSheetProps {
  /** The sheet has gone, also before `onCreated`. */
  onClose: () => void;
  /** Not called when the person closed the sheet before the server had answered. */
  onCreated: (project: Project) => void;
}

export function NewProjectSheet({ onClose, onCreated }: NewProjectSheetProps) {
  const api = useWorkspaceValue((workspace) => workspace.api);
  const form = useForm<NewProject>('new project', { name: '', description: '', visibility: 'private' });
  const { name, description, visibility } = form.fields;
  // What is sent, while the form keeps what was typed: "  Atlas " stays in the input and goes out
  // as "Atlas". Both making and correcting use this one object, so the two can't send different
  // fields.
  const fields = { name: name.trim(), description: description.trim(), visibility };

  const create = async () =>
    form.once({
      // Asked for anew: an older project that the phone hasn't heard of would be taken for the new one, and
      // would get its fields.
      known: await briefly(api.projects),
      look: async (asked) => {
        // A first, cheap narrowing on the list: `myRole` has to be set, so projects that the
        // person merely sees listed drop out.
        const alike = (await api.projects()).filter((one) => one.myRole && saysAll(one, asked));
        // Who is in a project is read from the project itself, so each candidate is fetched. The
        // requests run side by side; if one fails, the whole search fails instead of passing for
        // "nothing found".
        const whole = await Promise.all(alike.map(({ id }) => api.project(id)));
        // One that somebody else has made has them in it too.
        return whole.filter(({ members }) => members?.length === 1);
      },
      make: () => api.createProject(fields),
      // If an earlier try has made the project after all, it gets the corrected fields.
      named: fields.name,
      // The order of the spreads matters: the server's answer wins, and what it leaves out, such
      // as `members`, stays as it was found.
      correct: async (there) => ({ ...there, ...(await api.updateProject(there.id, fields)) }),
    });

  return (
    <Sheet
      full
      title="New project"
      onClose={onClose}
      foot={<CreateButton form={form} disabled={!name.trim()} create={create} onCreated={onCreated} />}
    >
      <FormFields form={form} gap={12}>
        <Input
          autoFocus
          value={name}
          onChangeText={(text) => form.set({ name: text })}
          maxLength={80}
          placeholder="Name, e.g. Atlas rewrite"
          aria-label="Name"
        />
        <Input
          multiline
          value={description}
          onChangeText={(text) => form.set({ description: text })}
          maxLength={2000}
          placeholder="What it's for (optional)"
          aria-label="What it's for"
          style={{ minHeight: 96 }}
        />
        <View role="radiogroup" aria-label="Who sees it" style={{ gap: 8 }}>
          <Choice
            on={visibility === 'private'}
            label="Members only"
            detail="Only its members see it at all."
            onPress={() => form.set({ visibility: 'private' })}
          />
          <Choice
            on={visibility === 'listed'}
            label="Listed in the workspace"
            detail="Everyone sees its name and description. Only members see what's inside."
            onPress={() => form.set({ visibility: 'listed' })}
          />
        </View>
      </FormFields>
    </Sheet>
  );
}

type NewProject = Pick<Project, 'name' | 'description' | 'visibility'>;

interface CreateButtonProps {
  form: AnyForm;
  disabled: boolean;
  create: () => Promise<Project>;
  onCreated: (project: Project) => void;
}

/**
 * A component of its own because it needs `useSheet`: it is drawn inside the sheet, while
 * `NewProjectSheet` stands outside the sheet that it returns.
 */
function CreateButton({ form, disabled, create, onCreated }: CreateButtonProps) {
  const { close } = useSheet();
  const { busy, run } = useSubmit(form);
  const submit = async () => {
    // If this rejects, the next line isn't reached: the sheet isn't closed from here and
    // `onCreated` isn't called.
    const project = await create();
    close(() => onCreated(project));
  };
  return (
    <Button full size="lg" disabled={disabled} busy={busy} onPress={() => run(submit)}>
      Create project
    </Button>
  );
}
