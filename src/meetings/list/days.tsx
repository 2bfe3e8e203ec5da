/*
 * Splits a list into runs of items that fall on the same day and draws each run under a day label.
 * The caller supplies how to read an item's start and how to draw it.
 */
import { Fragment, type ReactNode } from 'react';
import { daysAgo } from '#/core/text/format';
import { ActionList } from '#/ui/controls/lists';
import { DayLabel } from '../guests/headings';
import { dayHeading } from '../times/words';

interface DaysProps<Item extends { id: string }> {
  items: readonly Item[];
  startOf: (item: Item) => string;
  now: Date;
  draw: (item: Item) => ReactNode;
}

/** What happens on the same day stands together under its name, in the order of the list. */
export function Days<Item extends { id: string }>({ items, startOf, now, draw }: DaysProps<Item>) {
  // The tuple type says that a group has at least one item, so `first` can give the key and the
  // heading unchecked.
  const groups: { day: number; items: [Item, ...Item[]] }[] = [];
  for (const item of items) {
    const day = daysAgo(new Date(startOf(item)), now);
    // Just the latest group is compared, so items must come sorted by start, or a day gets two
    // labels.
    const last = groups.at(-1);
    if (last?.day === day) last.items.push(item);
    else groups.push({ day, items: [item] });
  }
  return groups.map(({ items: [first, ...rest] }) => (
    <Fragment key={first.id}>
      <DayLabel>{dayHeading(startOf(first), now)}</DayLabel>
      <ActionList>
        {[first, ...rest].map((item) => (
          <Fragment key={item.id}>{draw(item)}</Fragment>
        ))}
      </ActionList>
    </Fragment>
  ));
}
