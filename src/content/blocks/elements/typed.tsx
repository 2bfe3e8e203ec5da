import { useRef } from 'react';
import { text } from '#/core/records/check';
import { Input, type InputProps } from '#/ui/controls/input';
import { createStyles } from '#/ui/theme';
import { fonts } from '#/ui/tokens';
import type { ElementProps } from './types';

/** A text field sends nothing by itself: its text goes along with the next press, or with its form. */
export function TextElement({ element, value, hold }: ElementProps<'input'>) {
  const { label, placeholder, multiline = false, max, initial } = element;
  return (
    <Field
      aria-label={text(label)}
      placeholder={text(placeholder)}
      multiline={multiline === true}
      maxLength={typeof max === 'number' ? Math.floor(max) : undefined}
      value={value?.value ?? text(initial) ?? ''}
      onChangeText={(typed) => hold({ value: typed })}
    />
  );
}

export function DateInput(props: ElementProps<'datepicker'>) {
  return <Moment {...props} form="YYYY-MM-DD" named="Date" />;
}

export function TimeInput(props: ElementProps<'timepicker'>) {
  return <Moment {...props} form="HH:MM" named="Time" />;
}

type MomentProps = ElementProps<'datepicker' | 'timepicker'> & { form: string; named: string };

/** A date or time, kept with every key: on a phone, a form's button is pressed before the editing ends. */
function Moment({ element, value, disabled, hold, settle, form, named }: MomentProps) {
  const styles = useStyles();
  const typed = useRef<string>(undefined);
  return (
    <Field
      aria-label={text(element.placeholder) || `${named}, ${form}`}
      placeholder={form}
      editable={!disabled}
      value={value?.value ?? text(element.initial) ?? ''}
      onChangeText={(now) => {
        typed.current = now;
        hold({ value: now });
      }}
      onBlur={() => {
        // Without typing nothing has changed, and a field that was sent and cleared meanwhile stays empty.
        if (typed.current !== undefined && value) settle({ value: typed.current.trim() });
        typed.current = undefined;
      }}
      style={[styles.moment, disabled && styles.dimmed]}
    />
  );
}

function Field({ style, ...input }: InputProps) {
  const styles = useStyles();
  return <Input {...input} style={[styles.field, input.multiline && styles.multiline, style]} />;
}

const useStyles = createStyles(() => ({
  field: {
    minHeight: 40,
    paddingHorizontal: 12,
    paddingVertical: 8,
    borderRadius: 10,
    fontFamily: fonts.sans,
    fontSize: 15,
    textAlignVertical: 'top',
  },
  multiline: { minHeight: 72 },
  moment: { minHeight: 36, minWidth: 130, paddingVertical: 6, alignSelf: 'flex-start' },
  dimmed: { opacity: 0.4 },
}));
