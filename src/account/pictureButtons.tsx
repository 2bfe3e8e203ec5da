/*
 * Offers to change a picture and, while there is one, to remove it. The caller supplies the work
 * as two promises, and each button runs its own through its own busy state. While one of them runs
 * the other is disabled, so an upload and a removal can't be started on top of each other.
 */
import { View } from 'react-native';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import type { IconName } from '#/ui/icon';

interface PictureButtonsProps {
  icon: IconName;
  /** "photo" */
  what: string;
  /** Whether there is a picture. */
  set: boolean;
  disabled?: boolean;
  onChange: () => Promise<unknown>;
  onRemove: () => Promise<unknown>;
}

/** Change or remove a picture. Each counts at once. */
export function PictureButtons({
  icon,
  what,
  set,
  disabled = false,
  onChange,
  onRemove,
}: PictureButtonsProps) {
  // Two states instead of one, so that only the pressed button shows as busy.
  const upload = useBusy();
  const removal = useBusy();
  return (
    <View style={{ flexDirection: 'row', gap: 4 }}>
      <Button
        size="sm"
        variant="secondary"
        icon={icon}
        busy={upload.busy}
        disabled={disabled || removal.busy}
        onPress={() => upload.run(onChange, "Couldn't upload it.")}
      >
        {`${set ? 'Change' : 'Add a'} ${what}`}
      </Button>
      {set && (
        <Button
          size="sm"
          variant="ghost"
          busy={removal.busy}
          disabled={upload.busy}
          accessibilityLabel={`Remove the ${what}`}
          onPress={() => removal.run(onRemove)}
        >
          Remove
        </Button>
      )}
    </View>
  );
}
