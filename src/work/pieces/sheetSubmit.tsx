import { useState } from 'react';
import { View } from 'react-native';
import { Button } from '#/ui/controls/button';
import { ErrorLine } from '#/ui/controls/text';
import { type AnyForm, useSubmit } from '#/ui/form';
import { useSheet } from '#/ui/sheet';

interface SheetSubmitProps {
  /** The form that is sent, if the sheet has one. */
  form?: AnyForm;
  label: string;
  /** It sets an agent to work. */
  agent?: boolean;
  disabled?: boolean;
  work: () => Promise<unknown>;
}

/** Does what a sheet is for, and closes it once that has succeeded. */
export function SheetSubmit({ form, label, agent, disabled, work }: SheetSubmitProps) {
  const { close } = useSheet();
  const [problem, setProblem] = useState<string>();
  const { busy, run } = useSubmit(form, setProblem);
  const submit = async () => {
    await work();
    close();
  };
  return (
    <View style={{ gap: 10 }}>
      {problem ? <ErrorLine>{problem}</ErrorLine> : null}
      <Button
        full
        size="lg"
        variant={agent ? 'agent' : 'primary'}
        disabled={disabled}
        busy={busy}
        onPress={() => run(submit)}
      >
        {label}
      </Button>
    </View>
  );
}
