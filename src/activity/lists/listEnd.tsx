import { Text, View } from 'react-native';
import type { Pages } from '#/core/pages';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Icon, type IconName } from '#/ui/icon';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';

interface ListEndProps {
  list: Pick<Pages<unknown>, 'items' | 'current' | 'error' | 'more'>;
  icon: IconName;
  /** What to say when there is nothing; null when other things stand above. */
  empty: string | null;
}

/** Goes on with a list, or says why there is none. */
export function ListEnd({ list: { items, current, error, more }, icon, empty }: ListEndProps) {
  const styles = useStyles();
  const { busy, run } = useBusy();
  if (items?.length) {
    if (!more) return null;
    return (
      <Button full variant="secondary" busy={busy} onPress={() => run(more)} style={styles.older}>
        Older
      </Button>
    );
  }
  if (error !== undefined) return <Nothing icon="circle-alert" text={error} />;
  return current && empty !== null ? <Nothing icon={icon} text={empty} /> : null;
}

export function Nothing({ icon, text }: { icon: IconName; text: string }) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <View style={styles.nothing}>
      <Icon name={icon} size={26} color={c.textFaint} />
      <Text style={styles.words}>{text}</Text>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  older: { marginTop: 12, marginHorizontal: 16 },
  nothing: { alignItems: 'center', gap: 12, paddingVertical: 56, paddingHorizontal: 40 },
  words: { ...type.body, color: c.textMuted, textAlign: 'center' },
}));
