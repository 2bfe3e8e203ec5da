import { useTask } from '../taskContext';
import { LivePlanning } from './planning/livePlanning';
import { PlanDecision } from './planning/planDecision';
import { PlanReview } from './planning/planReview';
import { PlanSteps } from './planning/planSteps';

/** The plan that several agents make for the task. */
export function TaskPlanning() {
  const { planning } = useTask().todo;
  switch (planning?.state) {
    case 'planning':
      return <LivePlanning planning={planning} />;
    case 'proposed':
      // The key lets the review of a revised plan begin anew, with all its steps.
      return (
        <PlanReview key={[planning.id, ...(planning.plan?.steps ?? [])].join('|')} planning={planning} />
      );
    case 'escalated':
      return <PlanDecision planning={planning} />;
    case 'approved':
      return planning.steps?.length ? <PlanSteps planning={planning} steps={planning.steps} /> : null;
    default:
      return null;
  }
}
