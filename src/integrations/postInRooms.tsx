/*
 * Draws the row with the switch for posting in rooms, and words the toast for after it was turned.
 * The row holds no state: it reports a turn through onChange and shows whatever on says next.
 */
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { Switch } from '#/ui/controls/switch';
import { createStyles } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';

interface PostInRoomsProps {
  /** Who posts. */
  name: string;
  /**
   * Comes from the caller, so the switch shows the new position only once the caller passes it.
   */
  on: boolean;
  disabled: boolean;
  onChange: (on: boolean) => void;
  /** What the switch does. */
  detail: ReactNode;
}

export function PostInRooms({ name, on, disabled, onChange, detail }: PostInRoomsProps) {
  const styles = useStyles();
  return (
    <View style={styles.row}>
      <View style={styles.words}>
        <Text style={styles.title}>Post in rooms</Text>
        <Text style={styles.detail}>{detail}</Text>
      </View>
      <Switch on={on} label={`${name} posts in rooms`} disabled={disabled} onChange={onChange} />
    </View>
  );
}

/** What to say once the switch has been turned. */
export function postingToast(name: string, on: boolean): string {
  // Takes the new state, not the old one: ("GitHub", false) gives "GitHub stopped posting in
  // rooms".
  return on ? `${name} posts in rooms again` : `${name} stopped posting in rooms`;
}

const useStyles = createStyles((c) => ({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  words: { flex: 1, gap: 2 },
  title: { fontFamily: fonts.sans, fontSize: 15, lineHeight: 20, fontWeight: '600', color: c.textStrong },
  detail: { ...type.small, color: c.textMuted },
}));
