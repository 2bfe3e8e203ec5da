import type { Meeting, PastHuddle } from '#/core/records/meetings';
import { daysAgo } from '#/core/text/format';
import { dayHeading } from '../times/words';

/** Where a row stands among those of its day. */
interface Place {
  id: string;
  first: boolean;
  last: boolean;
}

export type Entry =
  | { kind: 'day'; id: string; name: string }
  | (Place & { kind: 'planned'; meeting: Meeting })
  /** Stands between what is coming up and what has ended. */
  | { kind: 'history'; id: string }
  | (Place & { kind: 'past'; huddle: PastHuddle });

/** What happens on the same day stands together under its name, in the order of each list. */
export function entriesOf(planned: Meeting[], past: PastHuddle[], now: Date): Entry[] {
  return [
    ...inDays(
      planned.map((meeting) => ({ kind: 'planned' as const, id: meeting.id, meeting })),
      ({ meeting }) => meeting.startsAt,
      now,
    ),
    { kind: 'history', id: 'history' },
    ...inDays(
      past.map((huddle) => ({ kind: 'past' as const, id: huddle.id, huddle })),
      ({ huddle }) => huddle.startedAt,
      now,
    ),
  ];
}

function inDays<Row extends { id: string }>(rows: Row[], startOf: (row: Row) => string, now: Date) {
  const days = rows.map((row) => daysAgo(new Date(startOf(row)), now));
  return rows.flatMap((row, index) => {
    const first = days[index] !== days[index - 1];
    const placed = { ...row, first, last: days[index] !== days[index + 1] };
    if (!first) return [placed];
    return [{ kind: 'day' as const, id: `day of ${row.id}`, name: dayHeading(startOf(row), now) }, placed];
  });
}
