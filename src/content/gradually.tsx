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
  const [drawn, setDrawn] = useState(1);
  const more = drawn < parts.length;
  useEffect(() => {
    if (!more) return;
    const timer = setTimeout(() => startTransition(() => setDrawn(drawn + 1)));
    return () => clearTimeout(timer);
  }, [drawn, more]);
  return inOrder(parts.slice(0, drawn), (part) => <Part part={part} draw={draw as Draw} />);
}

type Draw = (part: unknown) => ReactNode;

/** Kept, or each new part would have all those before it drawn again. */
const Part = memo(({ part, draw }: { part: unknown; draw: Draw }) => draw(part));
