/*
 * Draws the top and the bottom of a connection's card as separate list rows, with the rows of its
 * grants standing between them. Each piece goes through one shared wrapper that paints the side
 * borders and the background, so rows directly under one another look like a single card. The
 * start adds the upper border and corners, the end the lower ones. No state is kept here:
 * switching, granting and removing go to the parent's callbacks, and members who can't manage get
 * none of those controls.
 */
import type { ReactNode } from 'react';
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import type { Connection } from '#/core/records/integrations';
import { plural } from '#/core/text/format';
import { Button } from '#/ui/controls/button';
import { Switch } from '#/ui/controls/switch';
import { Icon } from '#/ui/icon';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { kindLabel, runsCommand, secretNames, target } from './connection';

interface PartProps {
  connection: Connection;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** A piece of a connection's card, between its start and its end. */
export function CardPart({ connection: { enabled }, style, children }: PartProps) {
  const styles = useStyles();
  // The pieces have no common parent in the list, so each one dims itself when the connection is
  // off. The caller's style comes last and wins over both others.
  return <View style={[styles.part, !enabled && styles.off, style]}>{children}</View>;
}

interface StartProps {
  connection: Connection;
  canManage: boolean;
  busy: boolean;
  /**
   * Gets the wanted state, not the present one.
   */
  onToggle: (connection: Connection, enabled: boolean) => void;
}

/** A connection as the server last had it. The agents that may use it stand below. */
export function CardStart({ connection, canManage, busy, onToggle }: StartProps) {
  const { c } = useTheme();
  const styles = useStyles();
  // The switch is given enabled straight from the record, with no local copy, so the new state
  // arrives with the next overview.
  const { name, kind, description, enabled, grants } = connection;
  // Key names of the environment variables and headers, never their values. Two of them read "A,
  // B: saved, never shown", and with none the line is left out.
  const secrets = secretNames(connection);
  // Matters only for connections that aren't of the api kind, since those get the globe. A stdio
  // server shows a terminal, one reached by its URL a server.
  const kindIcon = runsCommand(connection) ? 'terminal' : 'server';
  return (
    <CardPart connection={connection} style={styles.start}>
      <View style={styles.head}>
        <Icon name={kind === 'api' ? 'globe' : kindIcon} size={20} color={c.textMuted} />
        <View style={styles.titles}>
          <Text numberOfLines={1} style={styles.name}>
            {name}
          </Text>
          <Text style={styles.kind}>{`${kindLabel(connection)}${enabled ? '' : ' · off'}`}</Text>
        </View>
        {canManage && (
          <Switch
            on={enabled}
            label={`Use ${name}`}
            disabled={busy}
            onChange={(on) => onToggle(connection, on)}
          />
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
    </CardPart>
  );
}

/**
 * Two wordings, because a manager is told about any agent, while another member is told only about
 * their own.
 */
function nobody(canManage: boolean): string {
  return canManage ? 'Not granted to any agent yet' : 'None of your agents has it';
}

interface EndProps {
  connection: Connection;
  canManage: boolean;
  busy: boolean;
  onGrant: (connection: Connection) => void;
  onRemove: (connection: Connection) => void;
}

/**
 * Drawn even for members who get nothing inside it, because it closes the card's border and rounds
 * its lower corners. Busy concerns the removal alone; the grant button only opens a sheet and
 * stays enabled.
 */
export function CardEnd({ connection, canManage, busy, onGrant, onRemove }: EndProps) {
  const styles = useStyles();
  const { uses30d } = connection;
  return (
    <CardPart connection={connection} style={styles.end}>
      {canManage && (
        <>
          <View style={styles.buttons}>
            <Button size="sm" variant="secondary" icon="plus" onPress={() => onGrant(connection)}>
              Grant to an agent
            </Button>
            <Button size="sm" variant="ghost" icon="trash-2" busy={busy} onPress={() => onRemove(connection)}>
              Remove
            </Button>
          </View>
          <Text style={styles.faint}>
            {uses30d ? `${plural(uses30d, 'use')} in 30 days` : 'Not used in 30 days'}
          </Text>
        </>
      )}
    </CardPart>
  );
}

/**
 * The shared part has left and right borders only, since a top or bottom one would draw a line
 * between the rows of one card. Space between rows has to be padding for the same reason: a margin
 * would interrupt the side borders, so only the end has one, below the card.
 */
const useStyles = createStyles((c) => ({
  part: {
    marginHorizontal: 16,
    paddingHorizontal: 16,
    borderLeftWidth: 1,
    borderRightWidth: 1,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
  },
  off: { opacity: 0.7 },
  start: {
    gap: 10,
    paddingTop: 14,
    borderTopWidth: 1,
    borderTopLeftRadius: 18,
    borderTopRightRadius: 18,
  },
  end: {
    gap: 10,
    marginBottom: 12,
    paddingBottom: 14,
    borderBottomWidth: 1,
    borderBottomLeftRadius: 18,
    borderBottomRightRadius: 18,
  },
  head: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  titles: { flex: 1, gap: 2 },
  name: { fontFamily: fonts.sans, fontSize: 16, lineHeight: 20, fontWeight: '600', color: c.textStrong },
  kind: { ...type.meta, color: c.textFaint },
  text: { ...type.body, color: c.textBody },
  target: { ...type.code, color: c.textMuted },
  small: { ...type.small, color: c.textMuted },
  heading: { ...type.label, marginTop: 4, marginBottom: 8, color: c.textFaint },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginTop: 12 },
  faint: { ...type.small, color: c.textFaint },
}));
