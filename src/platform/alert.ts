import { Alert } from 'react-native';
import { isForeground, onReturn } from './appState';
import { noteAnswer, ON_ITS_WAY_MS } from './onItsWay';
import type { AlertQuestion } from './types';

/**
 * Shows a system alert. Whoever answers before they can have read the question is asked again. Leaving it by
 * the back button or a tap beside it counts as its cancel button, however soon: Android says the same of a
 * question that another one has replaced, and if that were asked again, the two would take turns for ever.
 */
export function askAlert(question: AlertQuestion): void {
  // Android loses a question that is asked while the person is in another app, and never calls for an answer.
  if (!isForeground()) {
    onReturn(() => askAlert(question));
    return;
  }
  const { title, message, buttons = [{ text: 'OK' }] } = question;
  const cancel = buttons.find((button) => button.style === 'cancel');
  const asked = Date.now();
  const answers = buttons.map((button) => ({
    ...button,
    onPress: () => {
      noteAnswer();
      if (Date.now() - asked < ON_ITS_WAY_MS) askAlert(question);
      else button.onPress?.();
    },
  }));
  const onDismiss = () => {
    noteAnswer();
    cancel?.onPress?.();
  };
  Alert.alert(title, message, answers, { cancelable: true, onDismiss });
}
