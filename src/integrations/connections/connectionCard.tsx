import { useState } from 'react';
import { Text, View } from 'react-native';
import type { Connection, ConnectionsOverview } from '#/core/records/integrations';
import { plural } from '#/core/text/format';
import { askAlert } from '#/platform/alert';
import { useBusyRows } from '#/ui/busyRows';
import { Button } from '#/ui/controls/button';
import { Card } from '#/ui/controls/card';
import { Switch } from '#/ui/controls/switch';
import { Icon } from '#/ui/icon';
import { createStyles, useTheme } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { fonts, type } from '#/ui/tokens';
import { useConnectionsApi } from './api';
import { kindLabel, runsCommand, secretNames, target, withEnabled } from './connection';
import { Grant } from './grant';
import { GrantSheet } from './grantSheet';

interface ConnectionCardProps {
  connection: Connection;
  canManage: boolean;
  /** The rooms that a grant can be limited to. */
  rooms: ConnectionsOverview['rooms'];
  reload: () => Promise<void>;
}

/** A connection as the server last had it, and which agents may use it. */
export function ConnectionCard({ connection, canManage, rooms, reload }: ConnectionCardProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const [granting, setGranting] = useState(false);
  const { busy, toggle, revoke, askToRemove } = useChanges(connection, reload);
  const { name, kind, description, enabled, grants, uses30d } = connection;
  const secrets = secretNames(connection);
  const kindIcon = runsCommand(connection) ? 'terminal' : 'server';

  return (
    <>
      <Card pad style={[styles.card, !enabled && styles.off]}>
        <View style={styles.head}>
          <Icon name={kind === 'api' ? 'globe' : kindIcon} size={20} color={c.textMuted} />
          <View style={styles.titles}>
            <Text numberOfLines={1} style={styles.name}>
              {name}
            </Text>
            <Text style={styles.kind}>{`${kindLabel(connection)}${enabled ? '' : ' · off'}`}</Text>
          </View>
          {canManage && (
            <Switch on={enabled} label={`Use ${name}`} disabled={busy.has('switch')} onChange={toggle} />
          )}
        </View>
        {description ? <Text style={styles.text}>{description}</Text> : null}
        <Text selectable numberOfLines={3} style={styles.target}>
          {target(connection)}
        </Text>
        {secrets.length > 0 && (
          <Text style={styles.small}>
            {`${secrets.join(', ')}: saved, never shown${kind === 'api' ? ' · stays on the server' : ''}`}
          </Text>
        )}

        <Text style={grants.length > 0 ? styles.heading : styles.small}>
          {grants.length > 0 ? 'Granted to' : nobody(canManage)}
        </Text>
        {grants.length > 0 && (
          <View>
            {grants.map((grant) => (
              <Grant
                key={grant.agentId}
                grant={grant}
                connectionName={name}
                busy={busy.has(grant.agentId)}
                onRevoke={canManage ? (agent) => revoke(grant.agentId, agent) : undefined}
              />
            ))}
          </View>
        )}

        {canManage && (
          <>
            <View style={styles.buttons}>
              <Button size="sm" variant="secondary" icon="plus" onPress={() => setGranting(true)}>
                Grant to an agent
              </Button>
              <Button
                size="sm"
                variant="ghost"
                icon="trash-2"
                busy={busy.has('remove')}
                onPress={askToRemove}
              >
                Remove
              </Button>
            </View>
            <Text style={styles.faint}>
              {uses30d ? `${plural(uses30d, 'use')} in 30 days` : 'Not used in 30 days'}
            </Text>
          </>
        )}
      </Card>
      {granting && (
        <GrantSheet
          connection={connection}
          rooms={rooms}
          onGranted={reload}
          onClose={() => setGranting(false)}
        />
      )}
    </>
  );
}

function nobody(canManage: boolean): string {
  return canManage ? 'Not granted to any agent yet' : 'None of your agents has it';
}

function useChanges(connection: Connection, reload: () => Promise<void>) {
  const api = useConnectionsApi();
  const toast = useToast();
  const { busy, run } = useBusyRows();
  const { id, name } = connection;

  const change = (part: string, work: () => Promise<void>, done: string) =>
    run(part, async () => {
      await work();
      toast.show(done);
      await reload();
    });

  const setEnabled = async (enabled: boolean) => {
    // All settings go back together: older ones would undo what somebody changed meanwhile.
    const { connections } = await api.overview();
    const current = connections.find((one) => one.id === id) ?? connection;
    await api.update(id, withEnabled(current, enabled));
  };

  return {
    busy,
    toggle: (enabled: boolean) =>
      change(
        'switch',
        () => setEnabled(enabled),
        enabled ? `${name} is on` : `${name} is off: no run gets it`,
      ),
    revoke: (agentId: string, agent = 'The agent') =>
      change(agentId, () => api.revoke(id, agentId), `${agent} no longer has ${name}`),
    askToRemove: () =>
      askAlert({
        title: `Remove ${name}?`,
        message: "It's taken from every agent that has it.",
        buttons: [
          { text: 'Cancel', style: 'cancel' },
          {
            text: 'Remove',
            style: 'destructive',
            onPress: () => change('remove', () => api.remove(id), `${name} is removed`),
          },
        ],
      }),
  };
}

const useStyles = createStyles((c) => ({
  card: { gap: 10 },
  off: { opacity: 0.7 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  titles: { flex: 1, gap: 2 },
  name: { fontFamily: fonts.sans, fontSize: 16, lineHeight: 20, fontWeight: '600', color: c.textStrong },
  kind: { ...type.meta, color: c.textFaint },
  text: { ...type.body, color: c.textBody },
  target: { ...type.code, color: c.textMuted },
  small: { ...type.small, color: c.textMuted },
  heading: { ...type.label, marginTop: 4, color: c.textFaint },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginTop: 2 },
  faint: { ...type.small, color: c.textFaint },
}));
