import { memo, type ReactNode, startTransition, useEffect, useState } from 'react';
import { inOrder } from './inOrder';

interface GraduallyProps<T> {
  parts: readonly T[];
  draw: (part: T) => ReactNode;
}

/**
 * Draws what is long from its beginning on, part after part. All at once, a phone would stand still for as long as
 * thousands of lines take.
 */
export function Gradually<T>({ parts, draw }: GraduallyProps<T>) {
  const drawn = useDrawn(parts.length);
  return inOrder(parts.slice(0, drawn), (part) => <Part part={part} draw={draw as Draw} />);
}

/** How many of so many parts are to be drawn by now. */
export function useDrawn(count: number): number {
  const [drawn, setDrawn] = useState(1);
  const more = drawn < count;
  useEffect(() => {
    if (!more) return;
    const timer = setTimeout(() => startTransition(() => setDrawn(drawn + 1)));
    return () => clearTimeout(timer);
  }, [drawn, more]);
  return drawn;
}

type Draw = (part: unknown) => ReactNode;

/** Kept as drawn. Otherwise each new part would have all parts before it drawn again. */
const Part = memo(({ part, draw }: { part: unknown; draw: Draw }) => draw(part));
