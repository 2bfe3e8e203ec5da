import { Fragment, type ReactNode } from 'react';

/** Draws a list that came with a message: its items have nothing to be told apart by but their places. */
export function inOrder<T>(items: readonly T[], draw: (item: T, place: number) => ReactNode): ReactNode[] {
  return items.map((item, place) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: see above
    <Fragment key={place}>{draw(item, place)}</Fragment>
  ));
}
