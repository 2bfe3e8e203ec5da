import { memo, type ReactNode } from 'react';
import { isSame } from '#/core/workspace/reuse';
import { Gradually } from './gradually';

interface GradualRowsProps<Item> {
  items: readonly Item[];
  keyOf: (item: Item) => string | number;
  draw: (item: Item) => ReactNode;
}

/**
 * Rows within a page that scrolls as a whole, where there may be hundreds. Every answer brings all of them anew: only
 * one that says something else is drawn again.
 */
export function GradualRows<Item>({ items, keyOf, draw }: GradualRowsProps<Item>) {
  return (
    <Gradually
      parts={inTens(items)}
      draw={(ten) => ten.map((item) => <Row key={keyOf(item)} item={item} draw={draw as Draw} />)}
    />
  );
}

type Draw = (item: unknown) => ReactNode;

const Row = memo(({ item, draw }: { item: unknown; draw: Draw }) => draw(item), isSame);

function inTens<Item>(items: readonly Item[]): Item[][] {
  const count = Math.ceil(items.length / 10);
  return Array.from({ length: count }, (_, index) => items.slice(10 * index, 10 * index + 10));
}
