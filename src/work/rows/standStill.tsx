import { createContext, type ReactNode, use } from 'react';
import { orderOf } from '#/content/runs/wish';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useSettled } from '#/ui/steady';

const StillContext = createContext(true);

interface StandStillProps {
  /** The rows to decide about and those above them, in their order. */
  order: string;
  children: ReactNode;
}

/**
 * Goes around a list whose rows have buttons that decide with one tap. When a row has gone, the next one
 * moves up under the finger. For a moment its buttons take no tap: it was meant for the row before.
 */
export function StandStill({ order, children }: StandStillProps) {
  // A row grows once the phone knows what is to be approved there.
  const approvals = useWorkspaceValue(({ state }) => state.approvals);
  return <StillContext value={useSettled(order + orderOf(approvals))}>{children}</StillContext>;
}

export const useStandsStill = () => use(StillContext);
