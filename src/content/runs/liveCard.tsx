/*
 * Draws the ticket of a run that is queued or running. Steps and permission requests are first
 * reduced to one standing, and that standing decides the tone, the words of the header and which
 * panel appears below it. The current time from useSeconds feeds both the waiting time and the
 * elapsed time. Whether the card is unfolded is the parent's state: header and footer merely call
 * onToggle.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import type { Run, RunStep } from '#/core/records/runs';
import { formatDuration, plural, secondsBetween } from '#/core/text/format';
import { useWorkspaceValue } from '#/core/workspace/context';
import { SweepLine } from '#/ui/animations';
import { Note } from '#/ui/controls/card';
import { Pressable } from '#/ui/pressable';
import { Steady } from '#/ui/steady';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts } from '#/ui/tokens';
import { type Asks, deciderOf, useAsks } from './asks';
import { LiveHeader } from './liveHeader';
import { liveWords, type Standing } from './liveWords';
import { PermissionAsk, PermissionWaiting } from './permissionAsk';
import { TicketCard } from './pieces';
import { useSeconds, waitedFor } from './seconds';
import { StopButton, useMayStop } from './stopButton';
import { Timeline } from './timeline';
import { OfflinePanel, QueuedPanel } from './waitingPanels';

interface LiveCardProps {
  run: Run;
  agentName: string;
  scope: string;
  expanded: boolean;
  onToggle: () => void;
}

/** A run that isn't over: what it does or waits for, for how long, and what the person may do about it. */
export function LiveCard({ run, agentName, scope, expanded, onToggle }: LiveCardProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const steps = useShownSteps(run);
  const asks = useAsks(run);
  const standing = standingOf(run, steps, asks);
  const running = run.status === 'running';
  const now = useSeconds();
  // Counted from the moment the run was created. A running run has no waiting text, because its
  // header shows the time since it started instead.
  const waited = running ? '' : waitedFor(secondsBetween(run.createdAt, now) ?? 0);
  // The decider is looked up only when none of the requests is the person's own. With one own
  // request and one of somebody else, it stays undefined and the headline says "needs your OK".
  const { computer, decider } = useWorkspaceValue((workspace) => ({
    computer: workspace.agentGateway(run.agentMemberId)?.name,
    decider: asks.own.length === 0 && asks.others[0] ? deciderOf(asks.others[0], workspace) : undefined,
  }));
  const { position } = run;
  const asked = run.permissions[0]?.summary;
  // Both standings need a human's answer, so both give the card its warning tone; they differ in
  // where the answer is given, here or on the agent's computer.
  const asking = standing === 'permission' || standing === 'attention';
  const panel = { run, agentName, scope, waited };
  return (
    <TicketCard
      tone={asking ? 'warning' : running ? 'plain' : 'quiet'}
      style={expanded && standing === 'offline' && { borderColor: c.warningLine }}
    >
      {standing === 'queued' && (
        <View style={styles.sweep}>
          <SweepLine colour={c.textFaint} track="transparent" duration={2600} />
        </View>
      )}
      <LiveHeader
        agentName={agentName}
        standing={standing}
        words={liveWords({ standing, steps, scope, position, waited, computer, decider, asked })}
        elapsed={running ? formatDuration(secondsBetween(run.startedAt, run.finishedAt ?? now)) : null}
        expanded={expanded}
        onToggle={!running || steps.length > 0 ? onToggle : undefined}
      />
      <Footer run={run} steps={steps.length} expanded={expanded} onToggle={onToggle} />
      {standing === 'attention' && (
        <Note tone="warn" style={styles.note}>
          {agentName} asked to do something its access level doesn't allow. Approve or deny it on its
          computer, and it carries on.
        </Note>
      )}
      {standing === 'permission' && (
        <Steady>
          {asks.own.map((request) => (
            <PermissionAsk key={request.id} request={request} agentName={agentName} />
          ))}
          {asks.others.map((ask) => (
            <PermissionWaiting key={ask.id} ask={ask} agentName={agentName} />
          ))}
        </Steady>
      )}
      {expanded && standing === 'offline' && <OfflinePanel {...panel} />}
      {expanded && standing === 'queued' && <QueuedPanel {...panel} />}
      {expanded && running && steps.length > 0 && (
        <Timeline steps={steps} startedAt={run.startedAt} live={standing === 'working'} />
      )}
    </TicketCard>
  );
}

/**
 * The order matters: a queued run is never shown as asking, even if it has permissions, and an
 * open permission outranks the steps. "attention" counts just while it is the newest step, so the
 * steps "attention", "tool" give "working" again.
 */
function standingOf(run: Run, steps: readonly RunStep[], { own, others }: Asks): Standing {
  if (run.status === 'queued') return run.waitReason === 'computer_offline' ? 'offline' : 'queued';
  if (own.length + others.length > 0) return 'permission';
  return steps.at(-1)?.kind === 'attention' ? 'attention' : 'working';
}

/** A running run can come without its steps. Those that were shown stay then. */
function useShownSteps({ status, activity }: Run): readonly RunStep[] {
  // Remembers the last list that was shown. If a running run had 4 steps and its next record has
  // none, the 4 stay; once it is no longer running, an empty list is taken as it is.
  const [shown, setShown] = useState(activity);
  const steps = status === 'running' && activity.length === 0 ? shown : activity;
  // Set while rendering, and it settles at once: on the repeated render both are the same array.
  // The comparison is by reference, so the list must not be copied on the way.
  if (steps !== shown) setShown(steps);
  return steps;
}

interface FooterProps {
  run: Run;
  steps: number;
  expanded: boolean;
  onToggle: () => void;
}

function Footer({ run, steps, expanded, onToggle }: FooterProps) {
  const styles = useStyles();
  const mayStop = useMayStop(run);
  const running = run.status === 'running';
  // A queued run gets no activity button here, since its panel is unfolded from the header. If it
  // can't be stopped either, the footer takes no space at all.
  const hasSteps = running && steps > 0;
  if (!mayStop && !hasSteps) return null;
  return (
    <View style={styles.footer}>
      {hasSteps && (
        <Pressable role="button" hitSlop={8} onPress={onToggle}>
          <Text style={styles.steps}>{expanded ? 'Hide activity' : `${plural(steps, 'step')} so far`}</Text>
        </Pressable>
      )}
      <View style={{ flex: 1 }} />
      {mayStop && (
        <StopButton run={run} label={running ? 'Stop' : 'Cancel'} icon={running ? 'square' : 'x'} />
      )}
    </View>
  );
}

/**
 * The footer's paddingLeft of 52 lines it up with the header's words: 12 of padding, 30 of avatar
 * and 10 of gap. Change them together.
 */
const useStyles = createStyles((c) => ({
  sweep: { position: 'absolute', top: 0, left: 0, right: 0 },
  note: { marginHorizontal: 12, marginBottom: 12 },
  footer: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 34,
    marginTop: -8,
    paddingLeft: 52,
    paddingRight: 2,
    paddingBottom: 4,
  },
  steps: { fontFamily: fonts.sans, fontSize: 12.5, fontWeight: '500', color: c.textMuted },
}));
