/*
 * Shows what a person sees for a run that has not started: one panel for a run that waits behind
 * others in its agent's queue, one for a run whose agent's computer is offline. Both describe the
 * wait as a list of steps and hand it to Checklist, which draws a marker and a label for each.
 * Both end with PendingActions, which offers a notification switch and, where one is free, another
 * agent to take over. The run comes in through props and the rest from workspace selectors, so the
 * panels keep no state of their own. The caller chooses between the two panels.
 */
import { Text, View } from 'react-native';
import Animated from 'react-native-reanimated';
import type { Run } from '#/core/records/runs';
import { firstName, formatLastSeen } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Blink } from '#/ui/animations';
import { Badge } from '#/ui/controls/marks';
import { Switch } from '#/ui/controls/switch';
import { Icon } from '#/ui/icon';
import { createStyles, useTheme } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { type } from '#/ui/tokens';
import { setNotifyOnStart, useNotifyOnStart } from './notifyOnStart';
import { CallButton, fadeIn } from './pieces';

interface WaitingPanelProps {
  run: Run;
  agentName: string;
  /**
   * Stands inside a sentence, between "reads" and "and starts", so it has to make sense as the
   * thing that is read.
   */
  scope: string;
  /**
   * Already formatted, and without "ago", which OfflinePanel adds: "5 min" becomes "5 min ago".
   * QueuedPanel takes the same props but doesn't read this one.
   */
  waited: string;
}

/** What has to happen before a run in an agent's queue starts. */
export function QueuedPanel({ run, agentName, scope }: WaitingPanelProps) {
  const styles = useStyles();
  // A missing position counts as 0. Only a number above 1 is spelled out: 3 gives "Waiting for 3
  // runs to finish", while 1, 0 and a missing position give "the current run".
  const ahead = run.position ?? 0;
  return (
    <Animated.View entering={fadeIn} style={styles.panel}>
      <Checklist
        steps={[
          { label: 'Request received', state: 'done' },
          {
            label: `Waiting for ${ahead > 1 ? `${ahead} runs` : 'the current run'} to finish`,
            state: 'current',
          },
          { label: `${agentName} reads ${scope} and starts`, state: 'next' },
        ]}
      />
      <Text style={styles.info}>An agent works on one request at a time, in the order they arrive.</Text>
      <PendingActions run={run} />
    </Animated.View>
  );
}

/** What has to happen before a run starts while the agent's computer is offline. */
export function OfflinePanel({ run, agentName, scope, waited }: WaitingPanelProps) {
  const today = useToday();
  const { c } = useTheme();
  const styles = useStyles();
  // There may be no gateway for the agent. Then `computer` is undefined, and each text below that
  // names it has its own fallback, such as "Its computer".
  const { computer, owner } = useWorkspaceValue(({ agentGateway, displayName, me }) => {
    const gateway = agentGateway(run.agentMemberId);
    // Falsy without a gateway as well as for the person's own one, so `owner` is null in both
    // cases. The advice then reads "Wake the computer", and otherwise "Ask Ada to wake the
    // computer".
    const theirs = gateway && gateway.ownerMemberId !== me.id;
    return { computer: gateway, owner: theirs ? firstName(displayName(gateway.ownerMemberId)) : null };
  });
  // "Never connected" depends only on there being no gateway. Where there is one, its last time is
  // formatted relative to `today`.
  const seen = computer ? `Last seen ${formatLastSeen(computer.lastSeenAt, today)}` : 'Never connected';
  return (
    <Animated.View entering={fadeIn} style={styles.panel}>
      <View style={styles.computer}>
        <Icon name="monitor-off" size={18} color={c.warningText} />
        <View style={{ flex: 1, gap: 2 }}>
          <View style={styles.computerTop}>
            <Text numberOfLines={1} style={styles.computerName}>
              {computer?.name ?? 'Its computer'}
            </Text>
            <Badge tone="neutral">offline</Badge>
          </View>
          <Text style={styles.info}>
            {seen}
            {owner && ` · ${owner}'s`}
          </Text>
        </View>
      </View>
      <Checklist
        steps={[
          { label: 'Request received', state: 'done', time: `${waited} ago` },
          { label: `Waiting for ${computer?.name ?? 'its computer'} to connect`, state: 'current' },
          { label: `${agentName} reads ${scope} and starts`, state: 'next' },
          { label: 'Reply lands in this thread', state: 'next' },
        ]}
      />
      <Text style={styles.info}>
        Nothing is lost while it waits. {owner ? `Ask ${owner} to wake the computer` : 'Wake the computer'}:
        its gateway reconnects on its own. Requests expire after 24 hours.
      </Text>
      <PendingActions run={run} />
    </Animated.View>
  );
}

interface ChecklistStep {
  /**
   * Also the React key of the row, so no two steps of a list may have the same label.
   */
  label: string;
  /**
   * Also picks the styles by name: "done" uses `doneMarker` for the circle and `done` for the
   * text. A new state therefore needs both entries in `useStyles`, and a search for `doneMarker`
   * finds no direct use.
   */
  state: 'done' | 'current' | 'next';
  time?: string;
}

/**
 * Draws the steps in the order given and works nothing out from them: the caller has to put
 * finished steps first and mark the current one. A step still to come gets an empty circle.
 */
function Checklist({ steps }: { steps: ChecklistStep[] }) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <View style={{ gap: 8 }}>
      {steps.map(({ label, state, time }) => (
        <View key={label} style={styles.step}>
          <View style={[styles.marker, styles[`${state}Marker`]]}>
            {state === 'done' && <Icon name="check" size={10} strokeWidth={3} color={c.textInverse} />}
            {state === 'current' && (
              <Blink>
                <View style={styles.markerDot} />
              </Blink>
            )}
          </View>
          <Text style={[styles.stepText, styles[state]]}>{label}</Text>
          {time && <Text style={styles.time}>{time}</Text>}
        </View>
      ))}
    </View>
  );
}

/** What the person can do about a run that hasn't started. */
function PendingActions({ run }: { run: Run }) {
  const styles = useStyles();
  const toast = useToast();
  // The switch has no copy of its own. It shows what this hook returns for the run, and a flip is
  // written through `setNotifyOnStart` under the same run id.
  const notify = useNotifyOnStart(run.id);
  const api = useWorkspaceValue((workspace) => workspace.api);
  // The first agent in the workspace's order that passes every test: it isn't the one already
  // asked, this person may use it, it is online and it has nothing running. If none passes, the
  // button is left out.
  const other = useWorkspaceValue(({ state, agents, canUseAgent, agentOnline, agentRunning }) => {
    // A conversation of kind "agent" never offers a replacement. A room that isn't found among the
    // conversations does, because the missing kind isn't equal to "agent".
    if (state.conversations.get(run.roomId)?.kind === 'agent') return;
    return agents.find(
      (agent) =>
        agent.id !== run.agentMemberId &&
        canUseAgent(agent) &&
        agentOnline(agent.id) &&
        !agentRunning(agent.id),
    );
  });
  // The toast waits for the server call, so it can't announce a change that failed. On failure it
  // is skipped, and the rejection goes on to CallButton through the promise that `call` returns.
  const askOther = async (agentId: string, name: string) => {
    await api.reassignRun(run.id, agentId);
    toast.show(`Asked ${name} instead`);
  };
  return (
    <View style={styles.actions}>
      <View style={styles.notify}>
        <Text style={styles.notifyText}>Notify me when it starts</Text>
        <Switch
          label="Notify me when it starts"
          on={notify}
          onChange={(on) => setNotifyOnStart(run.id, on)}
        />
      </View>
      {other && (
        <CallButton
          variant="secondary"
          icon="arrow-right-left"
          call={() => askOther(other.id, other.displayName)}
        >
          Ask {other.displayName} instead
        </CallButton>
      )}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  panel: {
    gap: 12,
    padding: 12,
    borderTopWidth: 1,
    borderColor: c.lineFaint,
  },
  info: { ...type.small, color: c.textMuted },
  computer: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingVertical: 10,
    paddingHorizontal: 12,
    borderWidth: 1,
    borderRadius: 10,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
  },
  computerTop: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  computerName: { ...type.ui, flexShrink: 1, color: c.textStrong },
  step: { flexDirection: 'row', gap: 10 },
  marker: {
    width: 16,
    height: 16,
    borderRadius: 8,
    borderWidth: 1.5,
    marginTop: 1,
    alignItems: 'center',
    justifyContent: 'center',
  },
  doneMarker: { borderColor: c.textMuted, backgroundColor: c.textMuted },
  currentMarker: { borderColor: c.warning },
  nextMarker: { borderColor: c.lineStrong },
  markerDot: { width: 6, height: 6, borderRadius: 3, backgroundColor: c.warning },
  stepText: { ...type.small, fontSize: 13, flex: 1 },
  done: { color: c.textMuted },
  current: { fontWeight: '600', color: c.textStrong },
  next: { color: c.textFaint },
  time: { ...type.meta, fontSize: 11, marginTop: 1.5, color: c.textFaint },
  actions: { gap: 10 },
  notify: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
  notifyText: { ...type.ui, flex: 1, color: c.textBody },
}));
