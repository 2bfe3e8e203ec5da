import type { Pages } from '#/core/pages';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import type { IconName } from '#/ui/icon';
import { Nothing, NotLoaded } from '#/ui/standIns';
import { createStyles } from '#/ui/theme';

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
  if (!items || error !== undefined) return <NotLoaded error={error} />;
  return current && empty !== null ? <Nothing icon={icon} text={empty} /> : null;
}

const useStyles = createStyles(() => ({
  older: { marginTop: 12, marginHorizontal: 16 },
}));
