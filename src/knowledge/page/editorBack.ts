import { useBackAction } from '#/ui/backAction';
import { useToast } from '#/ui/toast';

/**
 * What going back means while a text is being edited, for the bar's button and the phone's key alike: an untouched
 * text is left, a changed one stays. `dirty` is undefined while nothing is edited.
 */
export function useEditorBack(dirty: boolean | undefined, leave: () => void): () => void {
  const toast = useToast();
  const back = () => (dirty ? toast.fail('Cancel or save first.') : leave());
  useBackAction(dirty !== undefined, back);
  return back;
}
