import { Text, View } from 'react-native';
import type { Automation } from '#/core/records/integrations';
import { formatDay } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Avatar } from '#/ui/controls/avatar';
import { Icon } from '#/ui/icon';
import { openScreen } from '#/ui/navigation';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { useRoomName } from '../roomName';
import { isUrgent, needsAttention } from './attention';
import { AutomationStatus } from './status';
import { zonedTime } from './words';

export function AutomationRow({ automation }: { automation: Automation }) {
  const { id, name, agentId, roomId, paused, scheduleLabel, webhook } = automation;
  const { c } = useTheme();
  const styles = useStyles();
  const today = useToday();
  const agent = useWorkspaceValue(({ member }) => member(agentId));
  const room = useRoomName(roomId);
  const reason = needsAttention(automation);
  const urgent = isUrgent(automation);
  const when = scheduleLabel || (webhook ? 'On its webhook' : 'When someone runs it');
  return (
    <Pressable
      role="button"
      onPress={() => openScreen(`/automations/${encodeURIComponent(id)}`)}
      style={({ pressed }) => [styles.row, urgent ? styles.urgent : pressed && styles.pressed]}
    >
      <View style={styles.head}>
        <Icon name="zap" size={16} color={paused ? c.textFaint : c.textMuted} />
        <Text numberOfLines={1} style={styles.name}>
          {name}
        </Text>
        <AutomationStatus automation={automation} />
      </View>
      <View style={styles.facts}>
        {agent && <Avatar kind="agent" name={agent.displayName} size={18} />}
        <Text numberOfLines={2} style={styles.factsText}>
          {[agent?.displayName ?? 'No agent', when, room].filter(Boolean).join(' · ')}
        </Text>
      </View>
      {reason && <Text style={[styles.reason, urgent && styles.urgentReason]}>{reason}</Text>}
      <Text style={styles.time}>{timeOf(automation, today)}</Text>
    </Pressable>
  );
}

function timeOf({ nextRunAt, timeZone, lastRun }: Automation, today: Date): string {
  if (nextRunAt) return `Next ${zonedTime(nextRunAt, timeZone)}`;
  return lastRun ? `Last ran ${formatDay(lastRun.createdAt, today)}` : 'Not run yet';
}

const useStyles = createStyles((c) => ({
  row: {
    gap: 4,
    paddingVertical: 12,
    paddingHorizontal: 16,
    borderBottomWidth: 1,
    borderBottomColor: c.lineFaint,
  },
  pressed: { backgroundColor: c.surfaceHover },
  urgent: { backgroundColor: c.warningSoft },
  head: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  name: {
    flex: 1,
    fontFamily: fonts.sans,
    fontSize: 16,
    lineHeight: 20,
    fontWeight: '600',
    color: c.textStrong,
  },
  facts: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  factsText: { ...type.small, flex: 1, color: c.textMuted },
  reason: { ...type.small, color: c.textMuted },
  urgentReason: { color: c.warningText },
  time: { ...type.meta, color: c.textFaint },
}));
