/*
 * The line where the name of something to follow is typed and sent off, by the button or the
 * return key. It keeps no state: text, busy flag and start come from `following`, which the caller
 * owns.
 */
import { View } from 'react-native';
import { Button } from '#/ui/controls/button';
import { Input } from '#/ui/controls/input';
import { createStyles } from '#/ui/theme';
import type { Following } from './useFollowing';

interface FollowFieldProps {
  following: Following;
  label: string;
  placeholder: string;
  /** Offers capitals; what is typed counts as it is. */
  upper?: boolean;
}

export function FollowField({ following, label, placeholder, upper }: FollowFieldProps) {
  const { typed, type, busy, start } = following;
  const styles = useStyles();
  // Spaces alone count as nothing. The return key needs this check of its own, because it doesn't
  // go through the disabled button. Trimming only decides this; `start` gets the text as typed.
  const empty = typed.trim() === '';
  return (
    <View style={styles.line}>
      <Input
        value={typed}
        onChangeText={type}
        placeholder={placeholder}
        aria-label={label}
        autoCapitalize={upper ? 'characters' : 'none'}
        autoCorrect={false}
        submitBehavior="submit"
        onSubmitEditing={() => !empty && start(typed)}
        style={styles.field}
      />
      <Button icon="plus" disabled={busy || empty} onPress={() => start(typed)} style={styles.button}>
        Follow
      </Button>
    </View>
  );
}

const useStyles = createStyles(() => ({
  line: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  field: { flex: 1, minWidth: 0 },
  button: { alignSelf: 'center' },
}));
