/*
 * Offers a no and a yes, and disables both while either answer is under way.
 */
import { View } from 'react-native';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { untilTold } from '../untilTold';

interface ConfirmButtonsProps {
  no: string;
  yes: string;
  onAnswer: (yes: boolean) => Promise<void>;
}

/** Whether an agent may go on in the person's name. */
export function ConfirmButtons({ no, yes, onAnswer }: ConfirmButtonsProps) {
  const { busy, run } = useBusy();
  // `untilTold` is chained inside `run`, so the busy state spans the answer and the wait after it.
  // If `onAnswer` rejects, that wait is skipped.
  const answer = (said: boolean) => run(() => onAnswer(said).then(untilTold));
  return (
    <View style={{ flexDirection: 'row', gap: 8, marginTop: 2 }}>
      <Button size="sm" variant="secondary" disabled={busy} onPress={() => answer(false)} style={{ flex: 1 }}>
        {no}
      </Button>
      <Button size="sm" icon="send" disabled={busy} onPress={() => answer(true)} style={{ flex: 2 }}>
        {yes}
      </Button>
    </View>
  );
}
