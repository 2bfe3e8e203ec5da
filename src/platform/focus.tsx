import { View, type ViewProps } from 'react-native';

/** Controls around a text field that leave the focus, and with it the keyboard, where it is. */
export function KeepsFocus(props: ViewProps) {
  return <View {...props} />;
}
