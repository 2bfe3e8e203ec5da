import { Text, View } from 'react-native';
import type { AutomationRun } from '#/core/records/integrations';
import { formatDay } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { RunStatusPill } from '../status';
import { formatCost, formatRunTime, TRIGGER_LABELS, zonedTime } from '../words';
import { RunDetails } from './runDetails';

interface AutomationRunRowProps {
  run: AutomationRun;
  timeZone: string;
  expanded: boolean;
  onToggle: () => void;
}

/** One run of an automation, opened to read what came of it. */
export function AutomationRunRow({ run, timeZone, expanded, onToggle }: AutomationRunRowProps) {
  const { trigger, triggeredBy, createdAt, durationMs, costUsd, revision } = run;
  const { c } = useTheme();
  const styles = useStyles();
  const today = useToday();
  const byItself = trigger === 'schedule' || trigger === 'webhook';
  const who = useWorkspaceValue(({ displayName }) => triggeredBy && !byItself && displayName(triggeredBy));
  const runStatus = useWorkspaceValue(({ state }) => state.runs.get(run.runId ?? '')?.status);
  const effort = [formatRunTime(durationMs), formatCost(costUsd)].filter(Boolean).join(' · ');
  return (
    <View style={styles.run}>
      <Pressable
        role="button"
        aria-expanded={expanded}
        onPress={onToggle}
        style={({ pressed }) => [styles.head, pressed && styles.pressed]}
      >
        <View style={styles.top}>
          <RunStatusPill run={run} now={runStatus} />
          <Text numberOfLines={2} style={styles.what}>
            {[TRIGGER_LABELS[trigger] ?? trigger, who, formatDay(createdAt, today)]
              .filter(Boolean)
              .join(' · ')}
          </Text>
          <Icon name={expanded ? 'chevron-up' : 'chevron-down'} size={16} color={c.textMuted} />
        </View>
        <Text style={styles.effort}>
          {`${effort || `Revision ${revision}`} · ${zonedTime(createdAt, timeZone)}`}
        </Text>
      </Pressable>
      {expanded && <RunDetails run={run} />}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  run: { borderBottomWidth: 1, borderBottomColor: c.lineFaint },
  head: { gap: 4, paddingVertical: 12, paddingHorizontal: 16 },
  pressed: { backgroundColor: c.surfaceHover },
  top: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  what: { ...type.small, flex: 1, color: c.textBody },
  effort: { ...type.meta, color: c.textFaint },
}));
