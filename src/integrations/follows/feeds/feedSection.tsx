/*
 * Shows what a room follows of one service, and lets people add a follow or end one. Both calls
 * run through `useFollowing`, are wrapped in `noted` under the room's key from `feedsOf`, and then
 * work the server's answer into the list with `change`. That list holds the room's follows of all
 * services, so edits must leave the others alone. When the service isn't ready, a hint about who
 * sets it up replaces the rows and the field.
 */
import { Text, View } from 'react-native';
import {
  FEED_NAME,
  FEED_SCOPE,
  type FeedSource,
  type FeedSubscription,
  scopeLabel,
} from '#/core/records/feeds';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Button } from '#/ui/controls/button';
import { Hint, Label } from '#/ui/controls/text';
import { relayIcon } from '#/ui/faces';
import { Icon } from '#/ui/icon';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { useFeedsApi } from '../../feeds/api';
import { FollowField } from '../followField';
import { noted } from '../unanswered';
import { useFollowing } from '../useFollowing';

/** Names a room's follows of such services among all lists of follows. */
export const feedsOf = (roomId: string) => `feeds of ${roomId}`;

interface FeedSectionProps {
  roomId: string;
  source: FeedSource;
  /** The room's follows of this service. */
  follows: FeedSubscription[];
  /** Changes all follows of the room. */
  change: (edit: (all: FeedSubscription[]) => FeedSubscription[]) => void;
}

/** What a room follows of one service. */
export function FeedSection({ roomId, source, follows, change }: FeedSectionProps) {
  const { service, ready } = source;
  const styles = useStyles();
  const api = useFeedsApi();
  const name = FEED_NAME[service];
  const { noun, placeholder, upper } = FEED_SCOPE[service];
  // The list changes only after the server has answered, so a refused follow leaves it as it was.
  const following = useFollowing(async (scope) => {
    const made = await noted(feedsOf(roomId), api.subscribe(roomId, { service, scope }));
    // The answer may be a follow that is in the list already. Its id is taken out first, so it
    // doesn't stand there twice: a, b with the answer a becomes b, a.
    change((all) => [...all.filter(({ id }) => id !== made.id), made]);
  });
  // Shares `following` with the field, so its busy flag covers both adding and ending. The server
  // is told the service and scope; the id only finds the follow in our list.
  const stop = ({ id, scope }: FeedSubscription) =>
    following.run(async () => {
      const ended = noted(feedsOf(roomId), api.unsubscribe(roomId, { service, scope }));
      const { subscription: rest } = await ended;
      // One step either replaces or drops the follow: what the server says is left takes its
      // place, and with nothing left the empty list adds no item. Ending b in a, b, c leaves a, c.
      change((all) => all.flatMap((one) => (one.id === id ? (rest ?? []) : one)));
    }, "Couldn't stop it.");

  return (
    <View>
      <Label>{name}</Label>
      {ready ? (
        <View style={styles.follows}>
          {follows.length === 0 && (
            <Hint style={styles.none}>
              {`This room doesn't follow any ${name} ${noun} yet. You can also type /${service} subscribe.`}
            </Hint>
          )}
          {follows.map((follow) => (
            <FollowRow key={follow.id} follow={follow} busy={following.busy} onStop={() => stop(follow)} />
          ))}
          <FollowField
            following={following}
            label={`${name} ${noun} to follow`}
            placeholder={placeholder}
            upper={upper}
          />
        </View>
      ) : (
        <NotSetUp name={name} />
      )}
    </View>
  );
}

/** A service that the room follows and that has gone from the workspace since. */
function NotSetUp({ name }: { name: string }) {
  const styles = useStyles();
  // The role decides the advice: an owner is sent to the Services page, others learn who can help.
  const isOwner = useWorkspaceValue(({ me }) => me.role === 'owner');
  const who = isOwner ? 'Set it up in You › Services.' : 'A workspace owner sets it up.';
  return <Hint style={styles.none}>{`${name} isn't set up for the workspace yet. ${who}`}</Hint>;
}

interface FollowRowProps {
  follow: FeedSubscription;
  /**
   * The same flag for all rows, so while one follow is being ended the other Unfollow buttons wait
   * too.
   */
  busy: boolean;
  onStop: () => void;
}

/**
 * The button's label for screen readers names scope and service, since "Unfollow" alone would
 * sound the same on every row.
 */
function FollowRow({ follow: { service, scope, features }, busy, onStop }: FollowRowProps) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <View style={styles.row}>
      <Icon name={relayIcon(service)} size={19} color={c.textMuted} />
      <View style={styles.words}>
        <Text numberOfLines={1} style={styles.scope}>
          {scopeLabel(service, scope)}
        </Text>
        <Text numberOfLines={1} style={styles.features}>
          {features.join(', ')}
        </Text>
      </View>
      <Button
        size="sm"
        variant="ghost"
        disabled={busy}
        accessibilityLabel={`Stop following ${scope} on ${FEED_NAME[service]}`}
        onPress={onStop}
        style={styles.stop}
      >
        Unfollow
      </Button>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  follows: { gap: 10 },
  none: { marginTop: 0 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingVertical: 10,
    paddingLeft: 14,
    borderWidth: 1,
    borderRadius: 14,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
  },
  words: { flex: 1, gap: 2 },
  stop: { alignSelf: 'center' },
  scope: { ...type.ui, fontWeight: '600', color: c.textStrong },
  features: { ...type.meta, color: c.textFaint },
}));
