import { type ReactNode, useEffect } from 'react';
import { Keyboard, View } from 'react-native';
import type { AnyForm } from './form';
import { LockedContext } from './locked';
import { Resumed } from './resumed';

interface FormFieldsProps {
  form: Pick<AnyForm, 'resumed' | 'lostChoices' | 'busy' | 'clear'>;
  /** Between the fields, where the sheet around them leaves one. */
  gap?: number;
  children: ReactNode;
}

/**
 * The fields of a form, below a line that says so if they stand as they were left. While the form is being
 * sent nothing in them can be changed: the change would be the beginning of the next form.
 */
export function FormFields({ form, gap, children }: FormFieldsProps) {
  const { busy } = form;
  useEffect(() => {
    if (busy) Keyboard.dismiss();
  }, [busy]);
  return (
    <View
      // Otherwise a phone would leave this view out while it takes touches, and move all fields out and in
      // again with each send.
      collapsable={false}
      style={{ gap, pointerEvents: busy ? 'none' : 'auto' }}
    >
      <Resumed form={form} />
      <LockedContext value={busy}>{children}</LockedContext>
    </View>
  );
}
