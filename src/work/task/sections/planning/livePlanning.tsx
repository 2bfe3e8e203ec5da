/*
 * Shows a planning that is still going on: the round, the minutes left, whose turn it is, the plan
 * so far and what was said. The plan is passed without `onToggle`, so its steps are numbered and
 * can't be picked, and a plan that is still null draws nothing. Members who may edit can stop the
 * planning.
 */
import type { Planning } from '#/core/records/work';
import { useNow } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Button } from '#/ui/controls/button';
import { useTask } from '../../taskContext';
import { useDecisions } from '../decisions';
import { Exchange, PlanBody, PlanCard, Said, usePlannerNames } from './pieces';
import { minutesLeft } from './planningWords';

/** The agents are still making the plan. */
export function LivePlanning({ planning }: { planning: Planning }) {
  const { todo, access } = useTask();
  const { round, roundsLimit, deadlineAt, turnAgentId, plan } = planning;
  // When `member` finds nobody for `turnAgentId`, `turn` is undefined and the card says that it
  // waits for the next turn.
  const { api, turn } = useWorkspaceValue(({ api, member }) => ({
    api,
    turn: member(turnAgentId)?.displayName,
  }));
  const names = usePlannerNames(planning);
  const { busy, decide } = useDecisions();
  const now = useNow();

  return (
    <PlanCard title="Planning">
      <Said text={`Round ${round} of ${roundsLimit} · ${minutesLeft(deadlineAt, now)} min left · ${names}`} />
      <Said
        text={`${turn ? `${turn} has the floor.` : 'Waiting for the next turn.'} Nothing is done to the task until a plan is approved.`}
      />
      <PlanBody plan={plan} />
      <Exchange />
      {access.canEdit && (
        <Button
          size="sm"
          variant="ghost"
          busy={busy}
          style={{ paddingHorizontal: 0 }}
          onPress={() => decide(() => api.stopPlanning(todo.id), 'Planning stopped.')}
        >
          Stop planning
        </Button>
      )}
    </PlanCard>
  );
}
