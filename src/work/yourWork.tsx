import type { ReactNode } from 'react';

export function YourWorkProvider({ children }: { children: ReactNode }) {
  return children;
}
