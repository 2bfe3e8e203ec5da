/*
 * Draws the card of one computer: its name and state, the agents that run on it, and a band with
 * help while it is offline. Three values are read from the workspace: the agents, the requests
 * held up for them, and the owner's name. Being online or not steers much of the rest, from the
 * colours to whether the requests are counted. The card doesn't keep the open state of the help
 * itself but passes it from its parent to the band.
 */
import { Text, View } from 'react-native';
import type { Gateway } from '#/core/records/workspace';
import { firstName, formatLastSeen } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Avatar } from '#/ui/controls/avatar';
import { Card } from '#/ui/controls/card';
import { Chip, Dot } from '#/ui/controls/marks';
import { GradualRows } from '#/ui/gradualRows';
import { Icon } from '#/ui/icon';
import { openScreen } from '#/ui/navigation';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { computerIcon } from './kind';
import { OfflineBand } from './offlineBand';
import { agentsOn, waitingFor } from './work';

interface ComputerProps {
  computer: Gateway;
  /** Whether the way to reconnect it is shown. */
  open: boolean;
  onToggle: () => void;
}

/** A computer, and which agents run on it. */
export function Computer({ computer, open, onToggle }: ComputerProps) {
  const today = useToday();
  const { c } = useTheme();
  const styles = useStyles();
  const { id, name, online, ownerMemberId, lastSeenAt } = computer;
  // The next value is counted over these agents, so this must come first.
  const agents = useWorkspaceValue((workspace) => agentsOn(id, workspace.agents));
  // An online computer gives 0 without a look at the runs. For an offline one, only queued runs
  // that wait because the computer is offline count: agents with 2 and 1 of them give 3.
  const waiting = useWorkspaceValue(({ state }) => (online ? 0 : waitingFor(agents, state.runs)));
  // Left undefined when the computer is the member's own. Two things follow from that: the status
  // line names no owner, and OfflineBand offers the way to reconnect instead of saying whom to
  // ask.
  const owner = useWorkspaceValue(({ me, member }) =>
    ownerMemberId === me.id ? undefined : firstName(member(ownerMemberId)?.displayName),
  );
  // The agents' part needs at least one agent and the band needs the computer to be offline, so an
  // online computer without agents is just the head of the card.
  return (
    <Card style={styles.card}>
      <View style={styles.head}>
        <View style={[styles.tile, online && styles.tileOn]}>
          <Icon name={computerIcon(computer)} size={20} color={online ? c.agentInk : c.textFaint} />
        </View>
        <View style={styles.words}>
          <Text numberOfLines={1} style={styles.name}>
            {name}
          </Text>
          <View style={styles.status}>
            <Dot status={online ? 'on' : 'off'} />
            <Text style={[styles.statusText, !online && styles.offline]}>
              {online ? 'Online' : `Offline · ${formatLastSeen(lastSeenAt, today)}`}
              {owner && ` · ${owner}'s`}
            </Text>
          </View>
        </View>
      </View>
      {agents.length > 0 && (
        <View style={styles.agents}>
          <GradualRows
            items={agents}
            keyOf={({ id: agentId }) => agentId}
            draw={(agent) => (
              <Pressable
                role="link"
                hitSlop={4}
                onPress={() => openScreen(`/agent/${agent.id}`)}
                style={({ pressed }) => [styles.agent, pressed && styles.pressed]}
              >
                <Chip lead={<Avatar kind="agent" name={agent.displayName} size={18} offline={!online} />}>
                  {agent.displayName}
                </Chip>
              </Pressable>
            )}
          />
        </View>
      )}
      {!online && <OfflineBand waiting={waiting} owner={owner} open={open} onToggle={onToggle} />}
    </Card>
  );
}

/**
 * In the style arrays above, tileOn and offline come after tile and statusText. The later style
 * wins, so each needs to name only the colour it changes.
 */
const useStyles = createStyles((c) => ({
  card: { marginBottom: 10 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 12, padding: 14 },
  tile: {
    width: 40,
    height: 40,
    borderRadius: 12,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: c.surfaceSunken,
  },
  tileOn: { backgroundColor: c.agentWash },
  words: { flex: 1, gap: 3 },
  name: { fontFamily: fonts.sans, fontSize: 16, lineHeight: 20, fontWeight: '600', color: c.textStrong },
  status: { flexDirection: 'row', alignItems: 'center', gap: 7 },
  statusText: { ...type.small, flexShrink: 1, color: c.textMuted },
  offline: { color: c.warningText },
  agents: { flexDirection: 'row', flexWrap: 'wrap', gap: 6, paddingHorizontal: 14, paddingBottom: 14 },
  agent: { maxWidth: '100%' },
  pressed: { opacity: 0.7 },
}));
