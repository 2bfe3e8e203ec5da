import { View } from 'react-native';
import type { Loaded } from '#/core/loaded';
import { NotYet } from '#/ui/notYet';

type NotLoadedProps = Pick<Loaded<unknown>, 'gone' | 'error' | 'reload'>;

/** Stands in place of a page that isn't there: not yet, not any more, or not for want of an answer. */
export function NotLoaded({ gone, error, reload }: NotLoadedProps) {
  return (
    <View style={{ flex: 1, alignItems: 'center', justifyContent: 'center', gap: 14, padding: 32 }}>
      {gone ? (
        <NotYet error="This page was deleted, or isn't one you can see any more." />
      ) : (
        <NotYet error={error} onRetry={reload} />
      )}
    </View>
  );
}
