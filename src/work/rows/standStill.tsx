import { createContext, type ReactNode, use } from 'react';
import { useSettled } from '#/ui/steady';

const StillContext = createContext(true);

interface StandStillProps {
  /** The rows to decide about and those above them, in their order. */
  order: string;
  children: ReactNode;
}

/**
 * Around a list whose rows are decided about with one tap. Once one has gone, the next moves up under the finger: for
 * a moment after that it takes no tap, which was meant for the one before.
 */
export function StandStill({ order, children }: StandStillProps) {
  return <StillContext value={useSettled(order)}>{children}</StillContext>;
}

export const useStandsStill = () => use(StillContext);
