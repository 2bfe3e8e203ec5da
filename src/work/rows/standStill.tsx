import { createContext, type ReactNode, use, useEffect, useState } from 'react';

/** How long a finger can have been on its way to what stood there before. */
const ON_ITS_WAY = 500;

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
  const [settled, setSettled] = useState<string>();
  useEffect(() => {
    const timer = setTimeout(setSettled, ON_ITS_WAY, order);
    return () => clearTimeout(timer);
  }, [order]);
  return <StillContext value={settled === order}>{children}</StillContext>;
}

export const useStandsStill = () => use(StillContext);
