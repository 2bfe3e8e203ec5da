import { View } from 'react-native';
import { Button } from '#/ui/controls/button';

interface DecisionProps {
  busy: boolean;
  /** Set while the member writes a version of their own: whether it can be approved. */
  mine: { ready: boolean } | undefined;
  onEdit: () => void;
  onApprove: () => void;
  /** Whether the member is asked why not. */
  refusing: boolean;
  onRefuse: (refusing: boolean) => void;
  onReject: () => void;
}

export function Decision({ busy, mine, onEdit, onApprove, refusing, onRefuse, onReject }: DecisionProps) {
  if (refusing) {
    return (
      <View style={row}>
        <Button variant="ghost" disabled={busy} onPress={() => onRefuse(false)}>
          Back
        </Button>
        <Button variant="danger" busy={busy} onPress={onReject} style={rest}>
          Turn it down
        </Button>
      </View>
    );
  }
  return (
    <View style={row}>
      <Button variant="ghost" disabled={busy} onPress={() => onRefuse(true)}>
        Turn down
      </Button>
      {!mine && (
        <Button variant="secondary" disabled={busy} onPress={onEdit}>
          Edit first
        </Button>
      )}
      <Button busy={busy} disabled={mine && !mine.ready} onPress={onApprove} style={rest}>
        {mine ? 'Approve mine' : 'Approve'}
      </Button>
    </View>
  );
}

// With large letters the buttons don't fit beside each other.
const row = { flexDirection: 'row', flexWrap: 'wrap', gap: 8 } as const;
const rest = { flexGrow: 1 } as const;
