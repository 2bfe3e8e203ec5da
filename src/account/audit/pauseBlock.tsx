/*
 * Draws a card with one switch that pauses or resumes the workspace, and text that tells which
 * state holds. The card keeps no copy of that state: it comes in as a prop, a flip of the switch
 * sends the wanted state to the server, and the answer goes up through onChanged. The switch
 * therefore turns over once the parent passes the new state back down.
 */
import { Text, View } from 'react-native';
import type { WorkspacePause } from '#/core/records/account';
import { formatDay } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { Card } from '#/ui/controls/card';
import { Switch } from '#/ui/controls/switch';
import { createStyles } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { fonts, type } from '#/ui/tokens';

interface PauseBlockProps {
  pause: WorkspacePause;
  /** The state that the server answers. */
  onChanged: (pause: WorkspacePause) => void;
}

/** Lets an owner hold back all agents' new work. */
export function PauseBlock({ pause, onChanged }: PauseBlockProps) {
  const styles = useStyles();
  const today = useToday();
  const toast = useToast();
  const api = useWorkspaceValue((workspace) => workspace.api);
  const { busy, run } = useBusy();
  const { workspacePausedAt, pausedAgentIds } = pause;
  // A known member gives the display name, an id without a member or with an empty name gives
  // 'Someone who left', and an empty id gives 'an agent'. No list, or an empty one, joins to '',
  // which hides the line at the bottom of the card.
  const pausedAgents = useWorkspaceValue(({ member }) =>
    (pausedAgentIds ?? [])
      .map((id) => (id ? member(id)?.displayName || 'Someone who left' : 'an agent'))
      .join(', '),
  );

  // State and toast both wait for the server. If the call fails, neither line has its effect and
  // the rejection goes to run.
  const change = async (paused: boolean) => {
    onChanged(await api.pauseWorkspace(paused));
    toast.show(paused ? 'New starts are paused. Queued work waits.' : 'The workspace carries on');
  };

  return (
    <Card pad style={styles.block}>
      <View style={styles.head}>
        <Text style={styles.title}>{workspacePausedAt ? 'New starts are paused' : 'Pause new starts'}</Text>
        <Switch
          label="Pause the workspace"
          on={Boolean(workspacePausedAt)}
          disabled={busy}
          onChange={(paused) => run(() => change(paused))}
        />
      </View>
      <Text style={styles.text}>
        {workspacePausedAt
          ? `Since ${formatDay(workspacePausedAt, today)}. Requests wait until you resume; whatever was running finishes.`
          : "Every agent's new and queued work waits until you resume. Whatever is running finishes."}
      </Text>
      {pausedAgents !== '' && <Text style={styles.text}>Paused agents: {pausedAgents}</Text>}
    </Card>
  );
}

const useStyles = createStyles((c) => ({
  block: { gap: 6, marginTop: 16, marginHorizontal: 0 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  title: {
    flex: 1,
    fontFamily: fonts.sans,
    fontSize: 16,
    lineHeight: 21,
    fontWeight: '600',
    color: c.textStrong,
  },
  text: { ...type.small, color: c.textMuted },
}));
