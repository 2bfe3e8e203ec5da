import type { ComponentProps } from 'react';
import { KeyboardAwareScrollView } from 'react-native-keyboard-controller';

/**
 * A page that scrolls and keeps the text field that is written in above the keyboard. When the keyboard closes, it stays
 * where it is: by itself it would go back to where the keyboard had opened, however far somebody has written since.
 */
export function PageWithFields(props: ComponentProps<typeof KeyboardAwareScrollView>) {
  return (
    <KeyboardAwareScrollView keyboardShouldPersistTaps="handled" disableScrollOnKeyboardHide {...props} />
  );
}
