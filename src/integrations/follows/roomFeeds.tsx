/*
 * Lists the feed services of a room, a section for each that can be used. It needs two answers,
 * what the workspace offers and what the room follows, and shows nothing else until both are
 * there. Each section gets only its own follows, but they share one change function, as all
 * follows live in a single list.
 */
import { View } from 'react-native';
import { useLoaded } from '#/core/loaded';
import type { ConversationRecord } from '#/core/records/conversations';
import { FEED_NAME, FEED_SERVICES } from '#/core/records/feeds';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Spinner } from '#/ui/controls/marks';
import { ErrorLine, Hint } from '#/ui/controls/text';
import { createStyles, useTheme } from '#/ui/theme';
import { useFeedsApi } from '../feeds/api';
import { useFeedSources } from '../feeds/sources';
import { FeedSection, feedsOf } from './feeds/feedSection';
import { changesAnswered } from './unanswered';

/** The outside services that a room follows. */
export function RoomFeeds({ room }: { room: ConversationRecord }) {
  const { c } = useTheme();
  const styles = useStyles();
  const isOwner = useWorkspaceValue(({ me }) => me.role === 'owner');
  const offers = useFeedSources();
  const api = useFeedsApi();
  const followed = useLoaded(room.id, (id) => changesAnswered(feedsOf(id)).then(() => api.subscriptions(id)));
  const [sources, follows] = [offers.value, followed.value];
  if (!sources || !follows) {
    // With either answer missing, an error takes the place of the spinner. If both failed, only
    // the one about the room's follows is shown.
    const error = followed.error ?? offers.error;
    return (
      <View style={styles.waiting}>
        {error ? <ErrorLine>{error}</ErrorLine> : <Spinner size={18} color={c.textFaint} />}
      </View>
    );
  }

  // Puts the sources in the order of FEED_SERVICES, whatever order they came in, and drops
  // services for which there is no source.
  const offered = FEED_SERVICES.flatMap((service) => sources.find((one) => one.service === service) ?? []);
  // A service that isn't ready keeps its section as long as the room follows something there, so
  // those follows stay in sight. Not ready and without follows, it is only named in the hint
  // below.
  const sections = offered.filter(
    ({ service, ready }) => ready || follows.some((follow) => follow.service === service),
  );
  const others = offered.filter((source) => !sections.includes(source));
  // With no section above it, the hint has to stand alone, hence the second wording.
  const notSetUp =
    sections.length > 0 ? 'Not set up for the workspace yet' : 'Nothing is set up for the workspace yet';
  const who = isOwner ? 'Set them up in You › Services.' : 'A workspace owner sets them up.';
  return (
    <View>
      {sections.map((source) => (
        <FeedSection
          key={source.service}
          roomId={room.id}
          source={source}
          follows={follows.filter(({ service }) => service === source.service)}
          change={followed.change}
        />
      ))}
      {others.length > 0 && (
        <Hint style={styles.others}>
          {`${notSetUp}: ${others.map(({ service }) => FEED_NAME[service]).join(', ')}. ${who}`}
        </Hint>
      )}
    </View>
  );
}

const useStyles = createStyles(() => ({
  waiting: { alignItems: 'center', paddingVertical: 20 },
  others: { marginTop: 20 },
}));
