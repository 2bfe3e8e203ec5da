import { View } from 'react-native';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';

interface ConfirmButtonsProps {
  no: string;
  yes: string;
  /** The question goes once the server has told of the answer. */
  onAnswer: (yes: boolean) => Promise<void>;
}

/** Whether an agent may go on in the person's name. */
export function ConfirmButtons({ no, yes, onAnswer }: ConfirmButtonsProps) {
  const { busy, run } = useBusy();
  return (
    <View style={{ flexDirection: 'row', gap: 8, marginTop: 2 }}>
      <Button
        size="sm"
        variant="secondary"
        disabled={busy}
        onPress={() => run(() => onAnswer(false))}
        style={{ flex: 1 }}
      >
        {no}
      </Button>
      <Button
        size="sm"
        icon="send"
        disabled={busy}
        onPress={() => run(() => onAnswer(true))}
        style={{ flex: 2 }}
      >
        {yes}
      </Button>
    </View>
  );
}
