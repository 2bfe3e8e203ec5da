import type { ReactNode } from 'react';

/** The phone itself tells how much of the window its status bar and its gestures take. */
export function SafeEdges({ children }: { children: ReactNode }) {
  return children;
}
