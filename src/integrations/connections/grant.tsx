/*
 * Draws one agent's grant as a middle row of a connection's card: the rooms it holds in, a line
 * while the owner has yet to allow it, and a button to take it back. Names are looked up in the
 * workspace by id, so a grant whose agent is no longer found there still shows up, as a removed
 * agent, and can still be revoked.
 */
import { Text, View } from 'react-native';
import type { Connection, ConnectionGrant } from '#/core/records/integrations';
import { firstName } from '#/core/text/format';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Avatar } from '#/ui/controls/avatar';
import { IconButton } from '#/ui/controls/button';
import { Strong } from '#/ui/controls/text';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { grantWhere } from './connection';
import { CardPart } from './connectionCard';

interface GrantProps {
  connection: Connection;
  grant: ConnectionGrant;
  /**
   * True while this very grant is being changed; other rows have their own flag.
   */
  busy: boolean;
  /** Absent for members who can't take it back. */
  onRevoke?: (connection: Connection, agentId: string, agentName: string | undefined) => void;
}

/** An agent that has the connection, and where. */
export function Grant({ connection, grant, busy, onRevoke }: GrantProps) {
  const { c } = useTheme();
  const styles = useStyles();
  // The owner is two lookups away: the grant gives the agent's id, and the agent's record gives
  // the owner's. Either may find nothing. The agent's name is left undefined then, because the
  // label, the avatar and the revoke callback each choose their own fallback.
  const { agent, owner } = useWorkspaceValue(({ member }) => {
    const record = member(grant.agentId);
    return {
      agent: record?.displayName,
      owner: firstName(member(record?.agent?.ownerMemberId)?.displayName),
    };
  });
  return (
    <CardPart connection={connection} style={styles.row}>
      <Avatar kind="agent" name={agent ?? 'Removed agent'} size={22} />
      <View style={styles.words}>
        <Text style={styles.text}>
          <Strong>{agent ?? 'Removed agent'}</Strong> {`· ${grantWhere(grant)}`}
        </Text>
        {grant.status === 'awaiting_owner' && (
          <Text style={styles.waits}>{`Waits for ${owner} to allow it on their computer`}</Text>
        )}
      </View>
      {onRevoke && (
        <IconButton
          icon="x"
          size={17}
          color={c.textMuted}
          label={`Take ${connection.name} from ${agent ?? 'the agent'}`}
          disabled={busy}
          onPress={() => onRevoke(connection, grant.agentId, agent)}
        />
      )}
    </CardPart>
  );
}

const useStyles = createStyles((c) => ({
  row: { flexDirection: 'row', alignItems: 'center', gap: 10, paddingVertical: 2, paddingRight: 4 },
  words: { flex: 1, gap: 1 },
  text: { ...type.body, color: c.textMuted },
  waits: { ...type.small, color: c.warningText },
}));
