import { memo, type ReactNode, useState } from 'react';
import { isSame } from '#/core/workspace/reuse';
import { useDrawn } from './gradually';

interface GradualRowsProps<Item> {
  items: readonly Item[];
  keyOf: (item: Item) => string | number;
  draw: (item: Item) => ReactNode;
}

/**
 * Rows within a page that scrolls as a whole, where there may be hundreds. Every answer of the server brings
 * all rows anew, but only those that have changed are drawn again.
 */
export function GradualRows<Item>({ items, keyOf, draw }: GradualRowsProps<Item>) {
  const drawn = AT_ONCE * useDrawn(Math.ceil(items.length / AT_ONCE));
  // Once all rows were drawn, all stay: when a new one comes first, the last would otherwise go for a moment,
  // with all that was done in it.
  const [whole, setWhole] = useState(false);
  if (!whole && items.length > 0 && items.length <= drawn) setWhole(true);
  return (whole ? items : items.slice(0, drawn)).map((item) => (
    <Row key={keyOf(item)} item={item} draw={draw as Draw} />
  ));
}

const AT_ONCE = 10;

type Draw = (item: unknown) => ReactNode;

const Row = memo(({ item, draw }: { item: unknown; draw: Draw }) => draw(item), isSame);
