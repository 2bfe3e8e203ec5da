/*
 * Draws the card of one service: its state, its last delivery, the rooms that follow it and, for
 * an owner, the controls to set it up. `ready` and `enabled` together give the state, and `owner`
 * decides between controls and plain sentences. The card keeps no copy of the source: a change
 * made in SourceSetup goes up through `onChange` and comes back down as a new `source`.
 */
import { Text, View } from 'react-native';
import { FEED_NAME, FEED_SCOPE, type FeedSource, scopeLabel } from '#/core/records/feeds';
import { formatAgo } from '#/core/text/format';
import { useNow } from '#/core/today';
import { Card } from '#/ui/controls/card';
import { Label } from '#/ui/controls/text';
import { relayIcon } from '#/ui/faces';
import { Icon } from '#/ui/icon';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { SourceSetup } from './sourceSetup';

interface SourceCardProps {
  source: FeedSource;
  /** Whether the member sets services up. */
  owner: boolean;
  /**
   * Gets the whole source as the server answered it, to take the place of the old one.
   */
  onChange: (source: FeedSource) => void;
}

/** How an outside service stands, and which rooms follow it. */
export function SourceCard({ source, owner, onChange }: SourceCardProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const now = useNow();
  // `enabled` counts only when `ready` is true: a service that isn't ready reads "not set up",
  // whatever `enabled` says.
  const { service, ready, enabled, buttons } = source;
  const name = FEED_NAME[service];
  return (
    <View role="group" aria-label={name}>
      <Label style={styles.label}>{name}</Label>
      <Card pad style={styles.card}>
        <View style={styles.head}>
          <Icon name={relayIcon(service)} size={20} color={c.textMuted} />
          <Text numberOfLines={1} style={styles.title}>{`${name} webhook`}</Text>
          {ready ? (
            <Text style={[styles.state, enabled && styles.ready]}>{enabled ? 'ready' : 'off'}</Text>
          ) : (
            <Text style={[styles.state, styles.unset]}>not set up</Text>
          )}
        </View>
        {ready && <Text style={styles.text}>{lastDelivery(source, now)}</Text>}
        {!ready && !owner && (
          <Text style={styles.text}>{`A workspace owner sets ${name} up, here or on the desktop.`}</Text>
        )}
        {owner && <SourceSetup source={source} onChange={onChange} />}
        {!owner && ready && buttons && <Text style={styles.text}>Buttons on</Text>}
        <Text numberOfLines={8} style={styles.text}>
          {followers(source)}
        </Text>
      </Card>
    </View>
  );
}

function lastDelivery({ lastDeliveryAt }: FeedSource, now: Date): string {
  // The card asks only for a ready service, so no time here means that it is set up and still
  // waiting for its first event.
  if (!lastDeliveryAt) return 'Nothing has arrived yet.';
  return `Last delivery ${formatAgo(lastDeliveryAt, now)}`;
}

/**
 * With no rooms, this gives the command that makes one follow, with an example scope for the
 * service.
 */
function followers({ service, rooms }: FeedSource): string {
  const name = FEED_NAME[service];
  if (rooms.length === 0) {
    return `No room follows ${name} yet: /${service} subscribe ${FEED_SCOPE[service].example} in one.`;
  }
  // The scope "*" stands for everything and reads "all", so a room named ops gives "#ops (all)".
  // Other scopes get their wording from `scopeLabel`.
  const each = rooms.map(
    ({ roomName, scope }) => `#${roomName} (${scope === '*' ? 'all' : scopeLabel(service, scope)})`,
  );
  return `Rooms following ${name}: ${each.join(', ')}`;
}

const useStyles = createStyles((c) => ({
  label: { marginHorizontal: 18 },
  card: { gap: 12 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  title: {
    flex: 1,
    fontFamily: fonts.sans,
    fontSize: 16,
    lineHeight: 20,
    fontWeight: '600',
    color: c.textStrong,
  },
  state: { ...type.meta, color: c.textMuted },
  ready: { color: c.successText },
  unset: { color: c.textFaint },
  text: { ...type.small, color: c.textMuted },
}));
