/*
 * Draws one pending request as a card that says who asks for what, why and from where, with two
 * buttons to answer it. Names are looked up in the workspace by the request's ids, with generic
 * wording for an agent that isn't found there. The card keeps no state: both buttons hand the
 * whole request to the parent's callback, and the busy flag from the parent holds them meanwhile.
 */
import { Text, View } from 'react-native';
import type { ConnectionRequest } from '#/core/records/integrations';
import { firstName, formatTime } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Avatar } from '#/ui/controls/avatar';
import { Button } from '#/ui/controls/button';
import { Card } from '#/ui/controls/card';
import { Strong } from '#/ui/controls/text';
import { createStyles } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';

interface AskProps {
  request: ConnectionRequest;
  busy: boolean;
  /**
   * True grants and false declines. The agent's name goes along for the parent's message, and
   * stays undefined for an unknown agent so that the receiver's default wording applies.
   */
  onDecide: (request: ConnectionRequest, grants: boolean, agentName: string | undefined) => void;
}

/** Somebody asks for a connection, and the member decides. */
export function Ask({ request, busy, onDecide }: AskProps) {
  const styles = useStyles();
  const today = useToday();
  // The reason and the place may be missing. Without a reason the quote is left out, and without a
  // place the last line starts with "From its settings".
  const { agentId, requestedBy, connectionName, why, place, createdAt } = request;
  const agent = useWorkspaceValue(({ member }) => member(agentId)?.displayName);
  const person = useWorkspaceValue(({ member }) => firstName(member(requestedBy)?.displayName));
  // An agent can ask on its own behalf, and then both ids are equal. The sentence names it once,
  // as in "agent asks for github", while a person's request reads "person asks for github for
  // agent".
  const forItself = requestedBy === agentId;

  return (
    <Card pad style={styles.card}>
      <View style={styles.head}>
        <Avatar kind="agent" name={agent ?? 'Agent'} size={32} />
        <View style={styles.words}>
          <Text style={styles.text}>
            <Strong>{forItself ? (agent ?? 'An agent') : person}</Strong> asks for{' '}
            <Text style={styles.connection}>{connectionName}</Text>
            {!forItself && (
              <>
                {' for '}
                <Strong>{agent ?? 'an agent'}</Strong>
              </>
            )}
          </Text>
          {why ? <Text style={styles.text}>{`“${why}”`}</Text> : null}
          <Text style={styles.faint}>
            {`${place ? `In ${place}` : 'From its settings'} · ${formatTime(createdAt, today)}`}
          </Text>
        </View>
      </View>
      <View style={styles.buttons}>
        <Button size="sm" busy={busy} onPress={() => onDecide(request, true, agent)}>
          Grant
        </Button>
        <Button size="sm" variant="ghost" disabled={busy} onPress={() => onDecide(request, false, agent)}>
          Decline
        </Button>
      </View>
      <Text style={styles.faint}>
        Granting gives it wherever the agent works. To limit it to some rooms, grant it from the connection
        below.
      </Text>
    </Card>
  );
}

const useStyles = createStyles((c) => ({
  card: { gap: 12, marginBottom: 12, borderColor: c.warningLine, backgroundColor: c.warningSoft },
  head: { flexDirection: 'row', gap: 12 },
  words: { flex: 1, gap: 4 },
  text: { ...type.body, color: c.textBody },
  connection: { fontFamily: fonts.mono, fontSize: 13, color: c.textStrong },
  faint: { ...type.small, color: c.textFaint },
  buttons: { flexDirection: 'row', gap: 8 },
}));
