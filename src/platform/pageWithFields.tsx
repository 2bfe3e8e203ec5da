import type { ComponentProps } from 'react';
import { KeyboardAwareScrollView } from 'react-native-keyboard-controller';
import { useScrollEnd } from './scrollEnd';

type FieldsScrollProps = ComponentProps<typeof KeyboardAwareScrollView>;

/**
 * Scrolls, and keeps the text field that is written in above the keyboard. When the keyboard closes, the page
 * stays where it is: the library would take it back to where the keyboard had opened, however far somebody
 * has written since.
 */
export function FieldsScroll(props: FieldsScrollProps) {
  return (
    <KeyboardAwareScrollView keyboardShouldPersistTaps="handled" disableScrollOnKeyboardHide {...props} />
  );
}

/** A page with text fields. */
export function PageWithFields(props: FieldsScrollProps) {
  return <FieldsScroll {...props} {...useScrollEnd(props)} />;
}
