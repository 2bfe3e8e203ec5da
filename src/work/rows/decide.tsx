import { View } from 'react-native';
import { RunWish } from '#/content/runs/wish';
import { useWorkspaceNow } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { useSuggestion } from '../suggestion';
import { useStandsStill } from './standStill';

/** Approves or declines an agent's run. `decide` never fails: what went wrong is said in a toast. */
export function useDecideRun() {
  const workspace = useWorkspaceNow();
  const { busy, run } = useBusy();
  const decide = (runId: string, approve: boolean, after?: () => unknown) =>
    run(async () => {
      const { api, approveRun, loadApprovals } = workspace();
      await (approve ? approveRun(runId) : api.declineRun(runId));
      await loadApprovals();
      // The buttons stay busy until the lists know of the decision: another press would decide again.
      await after?.();
    });
  return { busy, decide };
}

/** In line with the words of the row above. */
const UNDER_WORDS = { paddingLeft: 52, paddingRight: 16, paddingBottom: 12 };

interface DecideProps {
  yes: string;
  no: string;
  /** Yes sets an agent to work. */
  agent?: boolean;
  busy?: boolean;
  onPick: (yes: boolean) => void;
}

/** The two answers to what a row asks. */
export function Decide({ yes, no, agent, busy, onPick }: DecideProps) {
  // In a browser, 'auto' would take presses even while `RunWish` around it takes none.
  const pointerEvents = useStandsStill() ? undefined : 'none';
  return (
    <View style={{ ...UNDER_WORDS, flexDirection: 'row', gap: 8, pointerEvents }}>
      <Button
        size="sm"
        variant={agent ? 'agent' : 'secondary'}
        icon={agent ? 'check' : undefined}
        disabled={busy}
        onPress={() => onPick(true)}
      >
        {yes}
      </Button>
      <Button size="sm" variant="ghost" disabled={busy} onPress={() => onPick(false)}>
        {no}
      </Button>
    </View>
  );
}

interface RunDecisionProps {
  runId: string;
  /** The task's, where it stands above in full. */
  title?: string;
  /** The caller loads its lists again. */
  onChanged: () => void;
}

export function RunDecision({ runId, title, onChanged }: RunDecisionProps) {
  const { busy, decide } = useDecideRun();
  return (
    <RunWish runId={runId} title={title} style={UNDER_WORDS}>
      <Decide agent yes="Approve" no="Decline" busy={busy} onPick={(yes) => decide(runId, yes, onChanged)} />
    </RunWish>
  );
}

interface SuggestionDecisionProps {
  taskId: string;
  /** The caller loads its lists again. The buttons stay busy until then: another press would be refused. */
  onChanged: () => unknown;
}

/** Whether the member takes on what an agent suggested. */
export function SuggestionDecision({ taskId, onChanged }: SuggestionDecisionProps) {
  const decide = useSuggestion(taskId);
  const { busy, run } = useBusy();
  const pick = async (keep: boolean) => {
    await decide(keep);
    await onChanged();
  };
  return <Decide yes="Keep" no="Dismiss" busy={busy} onPick={(keep) => run(() => pick(keep))} />;
}
