/*
 * Lists the attempts on a task in the order given, each with a heading and a line of facts below
 * it. Names come from the workspace, and the day is worded relative to today.
 */
import { Text, View } from 'react-native';
import type { TaskAttempt } from '#/core/records/work';
import { formatDay } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { GradualRows } from '#/ui/gradualRows';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { runWord } from '../words';

/** Each time that an agent took a task on. */
export function AttemptList({ attempts }: { attempts: readonly TaskAttempt[] }) {
  if (attempts.length === 0) return null;
  return (
    <View style={{ gap: 8 }}>
      <GradualRows
        items={attempts}
        keyOf={({ messageId }) => messageId}
        draw={(attempt) => <Attempt attempt={attempt} />}
      />
    </View>
  );
}

/**
 * Added right after the agent's name. A plain handoff needs no words, and a kind that isn't listed
 * here adds none either.
 */
const CAUSES = { handoff: '', send_back: ', sent back', recurring: ', repeating' };

function Attempt({ attempt }: { attempt: TaskAttempt }) {
  const styles = useStyles();
  const today = useToday();
  const { number, kind, run, delegated, createdAt } = attempt;
  // Without a requester this stays empty and "asked by" is dropped; a requester who can't be found
  // is "someone".
  const { agent, asker } = useWorkspaceValue(({ member }) => ({
    agent: member(attempt.agentId)?.displayName ?? 'An agent',
    asker: attempt.requestedBy && (member(attempt.requestedBy)?.displayName ?? 'someone'),
  }));
  // Parts that are false are filtered out before joining: with 2 delegated the middle says "asked
  // 2 more", with 0 it leaves no gap.
  const facts = [
    run ? runWord(run.status) : 'No run',
    delegated > 0 && `asked ${delegated} more`,
    formatDay(createdAt, today),
  ];
  return (
    <View style={{ gap: 2 }}>
      <Text style={styles.attempt}>
        {`#${number} ${agent}${CAUSES[kind] ?? ''}${asker ? ` · asked by ${asker}` : ''}`}
      </Text>
      <Text style={styles.facts}>{facts.filter(Boolean).join(' · ')}</Text>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  attempt: { ...type.small, color: c.textBody },
  facts: { ...type.meta, color: c.textFaint },
}));
