import { Text, View } from 'react-native';
import type { Automation } from '#/core/records/integrations';
import { plural } from '#/core/text/format';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Card, KeyValues } from '#/ui/controls/card';
import { Label } from '#/ui/controls/text';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { DESTINATIONS, zonedTime } from '../words';

/** What an automation is told, and how it runs. */
export function Facts({ automation }: { automation: Automation }) {
  const { createdBy, nextRunAt, timeZone, destination, keepSession, instructions } = automation;
  const styles = useStyles();
  const agent = useAgentLine(automation.agentId);
  const maker = useWorkspaceValue(({ displayName }) => displayName(createdBy));
  const rows: [string, string][] = [
    ['Agent', agent],
    ['Runs for', `${maker}: their access to the agent applies`],
    ['When', whenItRuns(automation)],
    ...(nextRunAt ? [['Next run', zonedTime(nextRunAt, timeZone)] satisfies [string, string]] : []),
    ['Answers go to', DESTINATIONS[destination] ?? destination],
    ['Session', keepSession ? "Continues the last run's" : 'Fresh each run'],
    ['Pauses after', failuresAllowed(automation)],
  ];
  return (
    <View>
      <Label>What it does</Label>
      <Card pad style={styles.card}>
        <KeyValues rows={rows} lines={5} />
        <Text selectable style={styles.instructions}>
          {instructions}
        </Text>
      </Card>
    </View>
  );
}

function useAgentLine(id: string | null): string {
  return useWorkspaceValue(({ state, member, agentOnline }) => {
    const agent = member(id);
    if (!agent) return state.ready ? 'Removed: pick another' : '…';
    return agentOnline(agent.id) ? agent.displayName : `${agent.displayName} (its computer is offline)`;
  });
}

function whenItRuns({ scheduleLabel, timeZone, webhook }: Automation): string {
  const schedule = scheduleLabel && `${scheduleLabel} (${timeZone.replaceAll('_', ' ')})`;
  return `${schedule || 'When someone runs it'}${webhook ? ', and when its webhook is called' : ''}`;
}

function failuresAllowed({ failureLimit, consecutiveFailures }: Automation): string {
  const soFar = consecutiveFailures > 0 ? ` (${consecutiveFailures} so far)` : '';
  return `${plural(failureLimit, 'failed run')} in a row${soFar}`;
}

const useStyles = createStyles((c) => ({
  card: { marginHorizontal: 0, gap: 14 },
  instructions: {
    ...type.small,
    padding: 12,
    borderRadius: 12,
    color: c.textBody,
    backgroundColor: c.surfaceSunken,
  },
}));
