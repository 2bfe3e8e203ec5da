import { View } from 'react-native';
import type { Loaded } from '#/core/loaded';
import { Button } from '#/ui/controls/button';
import { Spinner } from '#/ui/controls/marks';
import { Hint } from '#/ui/controls/text';

type NotLoadedProps = Pick<Loaded<unknown>, 'gone' | 'error' | 'reload'>;

/** Stands in place of a page that isn't there: not yet, not any more, or not for want of an answer. */
export function NotLoaded({ gone, error, reload }: NotLoadedProps) {
  const words = gone ? "This page was deleted, or isn't one you can see any more." : error;
  return (
    <View style={{ flex: 1, alignItems: 'center', justifyContent: 'center', gap: 14, padding: 32 }}>
      {words ? <Hint style={{ textAlign: 'center' }}>{words}</Hint> : <Spinner size={22} />}
      {error && !gone && (
        <Button size="sm" variant="secondary" onPress={reload} style={{ alignSelf: 'center' }}>
          Try again
        </Button>
      )}
    </View>
  );
}
