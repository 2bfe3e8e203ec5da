import { useNavigation } from 'expo-router';
import { askAlert } from '#/platform/alert';
import { useBackAction } from './backAction';
import { goBack } from './navigation';

/**
 * What going back means on a screen that has a button to save with, for the bar's button and the phone's key alike:
 * while something is `unsaved` it asks first, and `discard` gives that up.
 */
export function useUnsavedBack(unsaved: boolean, discard?: () => void): () => void {
  const navigation = useNavigation();
  const leave = () => {
    // A notification may have led elsewhere while the question stood there.
    if (!navigation.isFocused()) return;
    discard?.();
    goBack();
  };
  const back = () => {
    if (!unsaved) {
      goBack();
      return;
    }
    askAlert({
      title: 'Leave without saving?',
      message: 'What you changed here would be lost.',
      buttons: [
        { text: 'Keep editing', style: 'cancel' },
        { text: 'Discard', style: 'destructive', onPress: leave },
      ],
    });
  };
  useBackAction(unsaved, back);
  return back;
}
