/*
 * Shows the agent's face, name, state and access, with quick buttons to ask it, mention it in a
 * room, and stop its run or open its memory. What can be pressed follows from the workspace:
 * whether the viewer may use the agent, whether they manage it, and whether a run is on. Ask and
 * Stop run are carried out here under one busy flag, while the room sheet and the memory tab
 * belong to the profile and are reached through callbacks. A viewer who can't use the agent gets a
 * hint that says whom to turn to.
 */
import { Text, View } from 'react-native';
import { firstName } from '#/core/text/format';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { yielding } from '#/platform/yielding';
import { LiveDot } from '#/ui/animations';
import { useBusy } from '#/ui/busy';
import { Chip, Dot } from '#/ui/controls/marks';
import { Hint } from '#/ui/controls/text';
import { AgentFace, facesOf } from '#/ui/faces';
import { Icon, type IconName } from '#/ui/icon';
import { openAgentChat } from '#/ui/navigation';
import { Pressable } from '#/ui/pressable';
import { Steady } from '#/ui/steady';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, serif, type } from '#/ui/tokens';
import { accessLabel } from '../vocabulary/access';
import { runtimeLabel } from '../vocabulary/runtimes';
import type { Agent } from './draft';
import { NowWorking } from './nowWorking';

interface ProfileHeaderProps {
  agent: Agent;
  onUseInRoom: () => void;
  onMemory: () => void;
}

/** Who the agent is, how it is doing, and what one can start with it. */
export function ProfileHeader({ agent, onUseInRoom, onMemory }: ProfileHeaderProps) {
  const styles = useStyles();
  // A getter and not a value: the buttons call it when pressed, so they act on the workspace of
  // that moment and not of the last render.
  const workspaceNow = useWorkspaceNow();
  const faces = useWorkspaceValue(facesOf);
  // Undefined when the owner isn't among the members, which changes both the "whose" words and the
  // hint at the foot.
  const owner = useWorkspaceValue(({ member }) => member(agent.agent.ownerMemberId));
  const usable = useWorkspaceValue(({ canUseAgent }) => canUseAgent(agent));
  const manages = useWorkspaceValue(({ canManageAgent }) => canManageAgent(agent));
  // Shared by Ask and Stop run, so while one of them is under way the other is disabled too.
  const { busy, run } = useBusy();
  // The agent's current run, or undefined when it has none. It drives the state chip, the Stop
  // button and the NowWorking part.
  const working = faces.agentRunning(agent.id);
  // People who don't manage the agent can stop only what they asked for themselves.
  const stoppable = manages || working?.requestedBy === faces.me.id ? working : undefined;
  const { runtime, acp } = agent.agent;

  const whose = owner?.id === faces.me.id ? 'yours' : owner ? `${owner.displayName}'s` : "someone's";
  // Null for the usual runtime and for none at all; the filter on the meta line then drops it
  // together with its separator.
  const tool = runtime && runtime !== 'claude-code' ? runtimeLabel(runtime, acp) : null;

  return (
    <View collapsable={false} style={[styles.header, yielding]}>
      <AgentFace workspace={faces} agent={agent} size={84} />
      <Text role="heading" style={styles.name}>
        {agent.displayName}
      </Text>
      <Text style={styles.meta}>{[`@${agent.handle}`, whose, tool].filter(Boolean).join(' · ')}</Text>
      <View style={styles.chips}>
        <StateChip agent={agent} working={working !== undefined} />
        <AccessChip level={agent.agent.accessLevel} />
      </View>
      <View style={styles.buttons}>
        <QuickButton
          icon="message-circle"
          label="Ask"
          brand
          disabled={!usable || busy}
          onPress={() => run(() => openAgentChat(workspaceNow(), agent.id))}
        />
        <QuickButton icon="hash" label="Use in room" disabled={!usable} onPress={onUseInRoom} />
        <Steady style={{ flex: 1 }}>
          {stoppable ? (
            <QuickButton
              key={stoppable.id}
              icon="square"
              label="Stop run"
              disabled={busy}
              onPress={() => run(() => workspaceNow().api.cancelRun(stoppable.id))}
            />
          ) : (
            <QuickButton icon="brain" label="Memory" onPress={onMemory} />
          )}
        </Steady>
      </View>
      {working && <NowWorking run={working} />}
      {!usable && (
        <Hint style={styles.hint}>
          {owner
            ? `${agent.displayName} isn't shared with you. Ask ${firstName(owner.displayName)} to share it.`
            : `${agent.displayName}'s owner left the workspace. It can't be used until someone takes it over.`}
        </Hint>
      )}
    </View>
  );
}

/**
 * Puts the agent's condition into one chip. The words come from the first case that holds, while
 * the chip's tone goes only by whether its computer is online.
 */
function StateChip({ agent, working }: { agent: Agent; working: boolean }) {
  const computer = useWorkspaceValue(({ agentGateway }) => agentGateway(agent.id));
  // No computer at all counts as offline here; state() tells the two apart in words.
  const online = computer?.online ?? false;
  const state = () => {
    // The order decides: a paused agent says "Paused" even while a run is still on, and a working
    // one says so whether or not its computer is online.
    if (agent.agent.pausedAt) return 'Paused';
    if (working) return 'Working now';
    if (online) return 'Ready';
    // Reached only when nothing is online. A known computer is named, as in "Studio offline";
    // otherwise there is none yet.
    return computer ? `${computer.name} offline` : 'No computer yet';
  };
  return (
    <Chip
      tone={online ? 'agent' : 'off'}
      lead={working ? <LiveDot size={7} /> : <Dot status={online ? 'agent' : 'off'} />}
      style={{ flexShrink: 1 }}
    >
      {state()}
    </Chip>
  );
}

/**
 * Levels missing here, and an absent level, fall back to the eye icon in AccessChip. Only "full"
 * also gets the warning tone.
 */
const ACCESS_ICONS: Record<string, IconName> = { edit: 'file-pen', full: 'shield-alert' };

function AccessChip({ level }: { level: string | undefined }) {
  return (
    <Chip tone={level === 'full' ? 'warn' : undefined} icon={ACCESS_ICONS[level ?? ''] ?? 'eye'}>
      {accessLabel(level)}
    </Chip>
  );
}

interface QuickButtonProps {
  icon: IconName;
  label: string;
  /** In the colours of agents. */
  brand?: boolean;
  disabled?: boolean;
  onPress: () => void;
}

/**
 * One of three equal columns in the header, with the label kept to a single line. The later styles
 * win, so a pressed button takes the opacity of `pressed`, 0.7.
 */
function QuickButton({ icon, label, brand, disabled, onPress }: QuickButtonProps) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <Pressable
      role="button"
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        styles.button,
        brand && styles.brand,
        disabled && styles.dimmed,
        pressed && styles.pressed,
      ]}
    >
      <Icon name={icon} size={20} color={brand ? c.agentOn : c.textStrong} />
      <Text numberOfLines={1} style={[styles.buttonLabel, brand && styles.brandLabel]}>
        {label}
      </Text>
    </Pressable>
  );
}

/**
 * Each button has flex 1, so they share the row evenly; Stop run and Memory sit in a Steady with
 * the same flex and take one column between them.
 */
const useStyles = createStyles((c) => ({
  header: { alignItems: 'center', paddingHorizontal: 16, paddingTop: 12 },
  name: { ...serif(30), alignSelf: 'stretch', marginTop: 14, textAlign: 'center', color: c.textStrong },
  meta: { ...type.meta, alignSelf: 'stretch', marginTop: 8, textAlign: 'center', color: c.textFaint },
  chips: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: 8, marginTop: 14 },
  buttons: { alignSelf: 'stretch', flexDirection: 'row', gap: 8, marginTop: 18 },
  button: {
    flex: 1,
    minHeight: 64,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    paddingHorizontal: 4,
    borderWidth: 1,
    borderRadius: 16,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
  },
  brand: { borderColor: c.agent, backgroundColor: c.agent },
  dimmed: { opacity: 0.4 },
  pressed: { opacity: 0.7 },
  buttonLabel: { fontFamily: fonts.sans, fontSize: 13, fontWeight: '600', color: c.textStrong },
  brandLabel: { color: c.agentOn },
  hint: { marginTop: 14, textAlign: 'center' },
}));
