/*
 * Lists the costliest runs in the order they are given, each as a row that opens the conversation
 * it ran in. A row joins workspace data (who asked) with the run's own figures into one line of
 * details, and ending adds a word when the run didn't succeed.
 */
import { Text, View } from 'react-native';
import type { CostlyRun } from '#/core/records/usage';
import { firstName, formatTime } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { ActionList } from '#/ui/controls/lists';
import { Hint } from '#/ui/controls/text';
import { openConversation } from '#/ui/navigation';
import { Pressable } from '#/ui/pressable';
import { createStyles } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { formatCount, formatSpan, formatUsd } from './formats';

/** The runs that cost the most, each with the way to where it ran. */
export function CostlyRuns({ runs }: { runs: CostlyRun[] }) {
  // An empty list gets a hint in place of an empty frame.
  if (runs.length === 0) return <Hint>No runs in this range.</Hint>;
  return (
    <ActionList>
      {runs.map((run) => (
        <RunRow key={run.runId} run={run} />
      ))}
    </ActionList>
  );
}

function RunRow({ run }: { run: CostlyRun }) {
  const styles = useStyles();
  const today = useToday();
  const { agentLabel, place, costUsd, requestedBy, startedAt, seconds, model, roomId } = run;
  // The reader's own id is tested first, so their runs say "you" and not their name. An id without
  // a member means "someone who left" only once the workspace state is ready; before that the
  // member may just not be there yet, so it stays "someone".
  const requester = useWorkspaceValue(({ state, me, member }) => {
    if (requestedBy === me.id) return 'you';
    const person = member(requestedBy);
    return person ? firstName(person.displayName) : state.ready ? 'someone who left' : 'someone';
  });
  // The order here is the order on screen. Entries that are false or empty are filtered out before
  // joining, so a run that succeeded leaves no double separator where its ending would be.
  const details = [
    `For ${requester}`,
    formatTime(startedAt, today),
    formatSpan(seconds),
    model,
    ending(run),
    `${formatCount(run.inputTokens + run.outputTokens)} tokens`,
  ];
  // A run without a room can't be opened, so its row is disabled; the check inside onPress also
  // narrows the id to one that is present.
  return (
    <Pressable
      role="button"
      disabled={!roomId}
      onPress={() => roomId && openConversation(roomId)}
      style={({ pressed }) => [styles.run, pressed && styles.pressed]}
    >
      <View style={styles.head}>
        <Text style={styles.agent}>
          {agentLabel}
          <Text style={styles.place}> · {place}</Text>
        </Text>
        <Text style={[styles.cost, costUsd === null && styles.unknown]}>
          {costUsd === null ? 'No cost' : formatUsd(costUsd)}
        </Text>
      </View>
      <Text style={styles.details}>{details.filter(Boolean).join(' · ')}</Text>
    </Pressable>
  );
}

/**
 * Cancelled gives "stopped", succeeded gives false, and any other status counts as not finished.
 */
function ending({ status }: CostlyRun): string | false {
  return status === 'cancelled' ? 'stopped' : status !== 'succeeded' && "didn't finish";
}

const useStyles = createStyles((c) => ({
  run: { gap: 4, paddingVertical: 12, paddingHorizontal: 14 },
  pressed: { backgroundColor: c.surfaceHover },
  head: { flexDirection: 'row', alignItems: 'baseline', gap: 12 },
  agent: { ...type.body, flex: 1, fontWeight: '600', color: c.textStrong },
  place: { ...type.small, fontWeight: '400', color: c.textMuted },
  cost: {
    fontFamily: fonts.sans,
    fontSize: 14,
    fontWeight: '600',
    fontVariant: ['tabular-nums'],
    color: c.textStrong,
  },
  unknown: { fontWeight: '400', color: c.textFaint },
  details: { ...type.small, color: c.textFaint },
}));
