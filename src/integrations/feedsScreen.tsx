/*
 * Lists the outside services of the workspace, a card for each, if the server offers them at all.
 * The sources come from a shared list; a card reports a changed source, and `put` sets it into
 * that list without loading it again.
 */
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { FEED_SERVICES, type FeedSource } from '#/core/records/feeds';
import { serverHas } from '#/core/server/features';
import { useWorkspaceValue } from '#/core/workspace/context';
import { PageWithFields } from '#/platform/pageWithFields';
import { NavBar } from '#/ui/navBar';
import { goBack } from '#/ui/navigation';
import { NeedsNewerServer } from '#/ui/newerServer';
import { usePull } from '#/ui/pull';
import { NotLoaded } from '#/ui/standIns';
import { createStyles } from '#/ui/theme';
import { SourceCard } from './feeds/sourceCard';
import { useFeedSources } from './feeds/sources';

/**
 * Feeds is a component of its own so that its hooks, `useFeedSources` among them, run only when
 * the server has the feature.
 */
export function FeedsScreen() {
  const offered = useWorkspaceValue((workspace) => serverHas(workspace, 'feeds'));
  return offered ? <Feeds /> : <NeedsNewerServer feature="feeds" icon="plug-zap" />;
}

/** The outside services whose news rooms can follow. */
function Feeds() {
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  const owner = useWorkspaceValue(({ me }) => me.role === 'owner');
  const { value: sources, error, reload, change } = useFeedSources();
  // Passes the error on only when there are sources to show; without them NotLoaded tells it.
  const refreshControl = usePull(reload, sources && error);

  // Matches by service and keeps the order. A source that isn't in the list yet is not added.
  const put = (source: FeedSource) =>
    change((all) => all.map((one) => (one.service === source.service ? source : one)));

  return (
    <View style={styles.screen}>
      <NavBar title="Services" sub="Followed in rooms" onBack={goBack} />
      <PageWithFields
        bottomOffset={48}
        refreshControl={refreshControl}
        contentContainerStyle={{ paddingBottom: insets.bottom + 24 }}
      >
        {!sources && <NotLoaded error={error} />}
        {FEED_SERVICES.map((service) => {
          // `FEED_SERVICES` sets the order of the cards, and a service missing from the server's
          // answer gets none.
          const source = sources?.find((one) => one.service === service);
          return source && <SourceCard key={service} source={source} owner={owner} onChange={put} />;
        })}
      </PageWithFields>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  screen: { flex: 1, backgroundColor: c.surfaceRoom },
}));
