/*
 * Removes an agent once the person has confirmed it. The button only opens an alert, and the
 * alert's Remove starts the deletion through `run`, which is tied to the button's busy state. Page
 * and alert show the same warning.
 */
import { Text } from 'react-native';
import { useWorkspaceNow } from '#/core/workspace/context';
import { askAlert } from '#/platform/alert';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { useLeave } from '#/ui/navigation';
import { createStyles } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { fonts, type } from '#/ui/tokens';
import type { Agent } from '../draft';
import { Group } from '../sectionKit';

const WARNING = 'Its memory is deleted. Past replies stay in their threads.';

export function RemoveAgent({ agent: { id, displayName } }: { agent: Agent }) {
  const styles = useStyles();
  const toast = useToast();
  const leave = useLeave();
  const workspaceNow = useWorkspaceNow();
  const { busy, run } = useBusy();

  const remove = async () => {
    // Must come first: if the deletion fails, neither the toast nor the leaving happens, and the
    // person stays on the page. The workspace is asked for at this moment, not at render, since
    // the alert may have been open for a while.
    await workspaceNow().api.deleteAgent(id);
    toast.show(`Removed ${displayName}`);
    leave();
  };
  // Cancel has no handler, so choosing it leaves the agent untouched and never sets the button
  // busy.
  const ask = () =>
    askAlert({
      title: `Remove ${displayName}?`,
      message: WARNING,
      buttons: [
        { text: 'Cancel', style: 'cancel' },
        { text: 'Remove', style: 'destructive', onPress: () => run(remove) },
      ],
    });

  return (
    <Group title="Danger zone">
      <Text style={styles.label}>Remove {displayName}</Text>
      <Text style={styles.warning}>{WARNING}</Text>
      <Button variant="danger" icon="trash-2" busy={busy} onPress={ask}>
        {`Remove ${displayName}`}
      </Button>
    </Group>
  );
}

const useStyles = createStyles((c) => ({
  label: {
    fontFamily: fonts.sans,
    fontSize: 15,
    fontWeight: '600',
    color: c.textStrong,
    marginHorizontal: 2,
  },
  warning: { ...type.small, marginTop: 4, marginBottom: 12, marginHorizontal: 2, color: c.textMuted },
}));
