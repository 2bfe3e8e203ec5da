import { View } from 'react-native';
import { useTheme } from '#/ui/theme';
import { useOptionalInbox } from './inbox';
import { InboxActivity } from './inboxActivity';
import { OlderActivity } from './older/olderActivity';

/** What concerns the person and what waits for them. Servers without an inbox leave that to the phone. */
export function ActivityScreen() {
  const { c } = useTheme();
  const inbox = useOptionalInbox();
  return (
    <View style={{ flex: 1, backgroundColor: c.surfaceRoom }}>
      {inbox ? <InboxActivity inbox={inbox} /> : <OlderActivity />}
    </View>
  );
}
