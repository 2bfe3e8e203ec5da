/*
 * Draws the card of one relay: its switch, rooms, token hint, event choices and buttons. Changes
 * go out through `care`, which also knows which relays are busy and whose activity is open, so the
 * card keeps no state of its own. Once the server has answered a change, `care` puts the new relay
 * into its list, and the card follows the `relay` it is handed.
 */
import { Text, View } from 'react-native';
import type { Relay } from '#/core/records/integrations';
import { serverHas } from '#/core/server/features';
import { formatAgo, plural } from '#/core/text/format';
import { useNow } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { askAlert } from '#/platform/alert';
import { Button } from '#/ui/controls/button';
import { Card } from '#/ui/controls/card';
import { Switch } from '#/ui/controls/switch';
import { Icon } from '#/ui/icon';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { hostOf, RELAY_EVENTS } from './events';
import { RelayActivityList } from './relayActivity';
import type { RelayCare } from './useRelayCare';

interface RelayPanelProps {
  relay: Relay;
  care: RelayCare;
  /** People can open a direct message with it. */
  takesDms: boolean;
}

/** One relay, for those who manage it. */
export function RelayPanel({ relay, care, takesDms }: RelayPanelProps) {
  const now = useNow();
  const { id, name, kind, source, description, disabled, lastUsedAt, rooms, token, webhooks } = relay;
  const { c } = useTheme();
  const styles = useStyles();
  // Decides on the event choices as a whole; `Events` then checks single events for a feature of
  // their own.
  const hasEvents = useWorkspaceValue((workspace) => serverHas(workspace, 'relays'));
  // Holds back the switch, the events, and the message and delete buttons while something runs for
  // this relay. The activity button stays usable, since it changes only what is shown.
  const busy = care.busy.has(id);
  const opened = care.opened.includes(id);
  // `care.remove` hangs on the second button alone, so nothing is deleted before the person
  // confirms.
  const askToDelete = () =>
    askAlert({
      title: `Delete ${name}?`,
      message: 'Its token and webhooks stop working at once.',
      buttons: [
        { text: 'Cancel', style: 'cancel' },
        { text: 'Delete relay', style: 'destructive', onPress: () => care.remove(relay) },
      ],
    });

  // Only a custom relay without a `source` gets event choices. With no older webhooks the `&&`
  // yields false, which React draws as nothing.
  return (
    <Card pad style={[styles.panel, disabled && styles.off]}>
      <View style={styles.head}>
        <Icon name="bot" size={19} color={c.textMuted} />
        <View style={styles.names}>
          <Text numberOfLines={2} style={styles.name}>
            {name}
          </Text>
          <Text style={styles.age}>
            {lastUsedAt ? `Last posted ${formatAgo(lastUsedAt, now)}` : "Hasn't posted yet"}
          </Text>
        </View>
        <Switch
          on={!disabled}
          label={`${name} is on`}
          disabled={busy}
          onChange={(on) => care.turn(relay, on)}
        />
      </View>
      <Text style={styles.text}>{description || 'No description.'}</Text>
      <View>
        <Text numberOfLines={8} style={styles.fact}>
          {rooms.length > 0
            ? `In ${rooms.map((room) => `#${room.name}`).join(', ')}`
            : "Not in any room yet: it can't post anywhere."}
        </Text>
        <Text style={styles.fact}>
          {token ? `Token …${token.hint}` : 'No token'}
          {webhooks.length > 0 && ` · ${plural(webhooks.length, 'older incoming webhook')}`}
        </Text>
      </View>
      {hasEvents && kind === 'custom' && !source && <Events relay={relay} care={care} />}
      <View style={[styles.buttons, styles.actions]}>
        {takesDms && (
          <Button size="sm" disabled={busy} onPress={() => care.message(id)}>
            Message
          </Button>
        )}
        <Button size="sm" variant="secondary" onPress={() => care.toggleActivity(id)}>
          {opened ? 'Hide activity' : 'Activity'}
        </Button>
        <Button size="sm" variant="ghost" icon="trash-2" disabled={busy} onPress={askToDelete}>
          Delete
        </Button>
      </View>
      {opened && <RelayActivityList relayId={id} />}
    </Card>
  );
}

/** What its webhook hears. */
function Events({ relay, care }: Omit<RelayPanelProps, 'takesDms'>) {
  const { id, eventUrl, events } = relay;
  const styles = useStyles();
  // An event without a `feature` is offered everywhere. Where 'relay-dms' is lacking, 'dm' and
  // 'reply' drop out and three choices are left. An event that is heard but not offered gets no
  // button, yet it survives a change, because `withEvent` keeps the others.
  const choices = useWorkspaceValue((workspace) =>
    RELAY_EVENTS.filter(({ feature }) => !feature || serverHas(workspace, feature)),
  );
  // The choices wait for an address, because `care.hear` hands back the one the relay has and
  // can't set a new one.
  if (!eventUrl) {
    return (
      <Text style={styles.fact}>
        No webhook yet: give it one on the desktop, then choose what it sends there.
      </Text>
    );
  }
  const host = hostOf(eventUrl);
  return (
    <View style={styles.events}>
      <Text style={styles.fact}>{`Sends to its webhook${host ? ` at ${host}` : ''}`}</Text>
      <View role="group" aria-label="What it hears" style={styles.buttons}>
        {choices.map((choice) => {
          // A press asks for the opposite of what is drawn. `care.hear` applies that to the events
          // it has just loaded, not to `events` here, which may be out of date by then.
          const on = events.includes(choice.id);
          return (
            <Button
              key={choice.id}
              size="sm"
              variant={on ? 'primary' : 'secondary'}
              icon={on ? 'check' : undefined}
              selected={on}
              disabled={care.busy.has(id)}
              onPress={() => care.hear(relay, choice.id, !on)}
            >
              {choice.label}
            </Button>
          );
        })}
      </View>
    </View>
  );
}

/**
 * `off` merely fades a relay that is turned off; its controls keep working, or nobody could turn
 * it on again.
 */
const useStyles = createStyles((c) => ({
  panel: { gap: 12, marginTop: 12 },
  off: { opacity: 0.7 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  names: { flex: 1, gap: 2 },
  name: { ...type.ui, fontSize: 16, fontWeight: '700', color: c.textStrong },
  age: { ...type.meta, color: c.textFaint },
  text: { ...type.small, color: c.textBody },
  fact: { ...type.small, color: c.textMuted },
  events: { gap: 8 },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  actions: { paddingTop: 12, borderTopWidth: 1, borderTopColor: c.lineFaint },
}));
