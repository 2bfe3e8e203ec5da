import { Alert } from 'react-native';
import type { AlertQuestion } from './types';

/** Shows a system alert. Leaving it by the back button counts as its cancel button. */
export function askAlert({ title, message, buttons }: AlertQuestion): void {
  const cancel = buttons?.find((button) => button.style === 'cancel');
  Alert.alert(title, message, buttons, { cancelable: true, onDismiss: () => cancel?.onPress?.() });
}
