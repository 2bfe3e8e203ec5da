/*
 * Shows the approved plan as a list of steps, each marked as done or still to do, under a title
 * that counts them. The steps are a prop of their own, since these records carry `done`; from
 * `planning.plan` only the approach is read, and it is left out when there is no plan.
 */
import { Text, View } from 'react-native';
import type { Planning, PlanningStep } from '#/core/records/work';
import { useWorkspaceValue } from '#/core/workspace/context';
import { inOrder } from '#/ui/inOrder';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { StatusGlyph } from '../../../pieces/statusGlyph';
import { PlanCard, Said, usePlannerNames } from './pieces';

interface PlanStepsProps {
  planning: Planning;
  steps: readonly PlanningStep[];
}

/** How far the approved plan has come. */
export function PlanSteps({ planning, steps }: PlanStepsProps) {
  const styles = useStyles();
  const names = usePlannerNames(planning);
  // The fallbacks differ because of where they stand in the last line: "someone" ends a sentence,
  // and "An agent" begins one.
  const { approver, agent } = useWorkspaceValue(({ member }) => ({
    approver: member(planning.approvedBy)?.displayName ?? 'someone',
    agent: member(planning.chosenAgentId)?.displayName ?? 'An agent',
  }));
  // Counted from the steps on every render: two done out of five gives "2 of 5 done".
  const done = steps.filter((step) => step.done).length;
  return (
    <PlanCard title={`The plan · ${done} of ${steps.length} done`}>
      {planning.plan && <Text style={styles.title}>{planning.plan.approach}</Text>}
      <View style={{ gap: 8 }}>
        {inOrder(steps, (step) => (
          <View style={styles.step}>
            <View style={styles.mark}>
              <StatusGlyph stage={step.done ? 'done' : 'todo'} size={17} />
            </View>
            <Text style={[styles.title, styles.wide, step.done && styles.done]}>{step.title}</Text>
          </View>
        ))}
      </View>
      <Said text={`Agreed by ${names}, approved by ${approver}. ${agent} carries it out.`} />
    </PlanCard>
  );
}

const useStyles = createStyles((c) => ({
  step: { flexDirection: 'row', gap: 10 },
  mark: { marginTop: 2 },
  wide: { flex: 1, minWidth: 0 },
  title: { ...type.body, color: c.textBody },
  done: { color: c.textMuted },
}));
