/*
 * Shows one budget as a card: its allowance, whose runs it covers, its progress and the requests
 * it holds back. The budget's state picks the border, bar and text colours and the word that goes
 * with them. Editing is left to the parent, while removal runs here: the person confirms, the
 * server deletes, a toast says so, and the parent then refreshes the list. Both buttons appear
 * only for someone who can manage the budget.
 */
import { Text, View } from 'react-native';
import type { Budget } from '#/core/records/usage';
import { firstName } from '#/core/text/format';
import { useWorkspaceValue, type WorkspaceContext } from '#/core/workspace/context';
import { askAlert } from '#/platform/alert';
import { useBusy } from '#/ui/busy';
import { IconButton } from '#/ui/controls/button';
import { Icon } from '#/ui/icon';
import { createStyles, useTheme } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { type } from '#/ui/tokens';
import { Bar } from '../bar';
import { formatAmount, formatProgress, formatReset, PERIOD_EVERY } from '../formats';
import { percentOf } from '../percent';
import { useUsageApi } from '../useUsageReport';
import { PeopleUse } from './peopleUse';
import { stateLook } from './stateLook';

interface BudgetRowProps {
  budget: Budget;
  /** Whether the budget stands among the viewer's own requests. */
  mine: boolean;
  /**
   * Called at the press of the pencil; the row keeps no editing state itself.
   */
  onEdit: () => void;
  /** Ends when the row has gone: until then the button takes no second press. */
  onRemoved: () => Promise<void>;
}

/** What a budget allows, how much of it is used, and what waits on it. */
export function BudgetRow({ budget, mine, onEdit, onRemoved }: BudgetRowProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const toast = useToast();
  const api = useUsageApi();
  const { busy, run } = useBusy();
  const { metric, limit, period, used, state, held, canManage } = budget;
  // Worked out inside the workspace hook, because the text needs names from the workspace records.
  const covers = useWorkspaceValue((workspace) => coverage(budget, mine, workspace));
  // Used twice, as the visible heading and in the group's label for screen readers, so that the
  // two agree.
  const allowance = `${formatAmount(metric, limit)} ${PERIOD_EVERY[period]}`;
  const look = stateLook(state, c);

  // The order matters: if the server refuses, the error leaves this function before the toast, and
  // the parent isn't asked to refresh. The final await keeps the row busy through that refresh.
  const remove = async () => {
    await api.removeBudget(budget.id);
    toast.show('Budget removed');
    await onRemoved();
  };
  // Nothing is sent and the row isn't busy while the question is open. Only the destructive button
  // starts the removal.
  const askToRemove = () =>
    askAlert({
      title: 'Remove this budget?',
      message: 'Its limit stops applying.',
      buttons: [
        { text: 'Cancel', style: 'cancel' },
        { text: 'Remove', style: 'destructive', onPress: () => run(remove) },
      ],
    });

  // A budget with a list of people shows use per person instead of one shared bar. A missing or
  // empty list falls back to the single bar with its progress and reset time. The advice on
  // waiting requests is added only for someone who can act on it.
  return (
    <View
      role="group"
      aria-label={`${allowance}, ${look.word}`}
      style={[styles.budget, { borderColor: look.border }]}
    >
      <View style={styles.head}>
        <View style={styles.about}>
          <Text style={styles.allowance}>
            {allowance}
            <Text style={styles.exceeding}>
              {budget.onExceed === 'pause' ? ' Pauses new runs' : ' Warns only'}
            </Text>
          </Text>
          <Text style={styles.covers}>{covers}</Text>
        </View>
        {canManage && (
          <View style={styles.actions}>
            <IconButton icon="pencil" size={17} label="Change this budget" onPress={onEdit} />
            <IconButton
              icon="trash-2"
              size={17}
              label="Remove this budget"
              disabled={busy}
              onPress={askToRemove}
            />
          </View>
        )}
      </View>
      {budget.people?.length ? (
        <PeopleUse budget={budget} people={budget.people} />
      ) : (
        <>
          <Bar percent={percentOf(used, limit)} colour={look.bar} />
          <Text style={styles.progress}>
            <Text style={{ fontWeight: '600', color: look.ink }}>{look.word}</Text>
            {` · ${formatProgress(metric, used, limit)} ${period === 'day' ? 'today' : `this ${period}`}`}
          </Text>
          <Text style={styles.reset}>Starts again {formatReset(budget.resetsAt)}</Text>
        </>
      )}
      {held > 0 && (
        <View style={styles.held}>
          <Icon name="hand" size={15} color={c.warningText} />
          <Text style={styles.heldText}>
            {held === 1 ? '1 request is waiting on it.' : `${held} requests are waiting on it.`}
            {canManage && ' Raise it, or let one through from its card in Activity.'}
          </Text>
        </View>
      )}
    </View>
  );
}

/** Whose runs count towards a budget. */
function coverage(
  { appliesTo, agentId, memberId }: Budget,
  mine: boolean,
  { displayName, member }: WorkspaceContext,
): string {
  // Stays null for a budget on the whole workspace, which selects the wordings without an agent's
  // name.
  const agent = agentId && displayName(agentId);
  const ofAgent = agent ? ` of ${agent}` : ' of any agent';
  switch (appliesTo) {
    case 'member':
      // For the viewer's own budget on an agent called Ada this gives "Your requests of Ada", and
      // without an agent "Your requests of any agent". Someone else's is described by first name
      // only.
      return mine ? `Your requests${ofAgent}` : `${firstName(member(memberId)?.displayName)}'s requests`;
    case 'each':
      // The same limit applies to each person separately, so the viewer is told that others have
      // it too.
      return mine ? `Your requests${ofAgent}. Everyone has the same.` : "Each person's own requests";
    default:
      // Covers all runs, whoever asked for them, within the agent or the whole workspace.
      return agent ? `Everything ${agent} runs` : 'Every run in the workspace';
  }
}

const useStyles = createStyles((c) => ({
  budget: { gap: 10, padding: 14, borderWidth: 1, borderRadius: 16, backgroundColor: c.surfaceRaised },
  head: { flexDirection: 'row', gap: 8 },
  about: { flex: 1, gap: 2 },
  allowance: { ...type.bodyLg, fontWeight: '600', color: c.textStrong },
  exceeding: { ...type.small, fontWeight: '400', color: c.textFaint },
  covers: { ...type.small, color: c.textMuted },
  // The buttons' own space reaches into the corner.
  actions: { flexDirection: 'row', marginTop: -10, marginRight: -10 },
  progress: { ...type.small, color: c.textBody },
  reset: { ...type.small, marginTop: -6, color: c.textFaint },
  held: { flexDirection: 'row', gap: 8 },
  heldText: { ...type.small, flex: 1, color: c.warningText },
}));
