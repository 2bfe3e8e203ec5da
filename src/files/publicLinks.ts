/*
 * Turns the life of a public link into dates and words: the lengths on offer, the moment a length
 * ends, and short lines for expiry and status.
 */
import type { PublicLink } from '#/core/records/files';
import { monthAndDay } from '#/core/text/format';

const HOUR_MS = 3_600_000;
const DAY_MS = 24 * HOUR_MS;

/** How long a public link may live. */
export const LINK_DAYS = [
  { days: 1, label: '1 day' },
  { days: 7, label: '7 days' },
  { days: 30, label: '30 days' },
  { days: 90, label: '90 days' },
] as const;

/** The end of the day that many days from now, a minute before midnight. */
export function daysFromNow(days: number, from = new Date()): Date {
  // Works on a copy, since the setters change a Date in place. setDate counts calendar days and
  // rolls over months: 31 January 2027 plus 30 gives 2 March.
  const end = new Date(from);
  end.setDate(end.getDate() + days);
  end.setHours(23, 59, 0, 0);
  return end;
}

export function expiryLine(expiresAt: string | null | undefined, now: Date): string {
  if (!expiresAt) return 'No expiry';
  const end = new Date(expiresAt);
  const left = end.getTime() - now.getTime();
  if (left <= 0) return `Expired ${monthAndDay(end)}`;
  // Ten minutes would round to 0, so 1 is the least shown.
  if (left < DAY_MS) return `Expires in ${Math.max(1, Math.round(left / HOUR_MS))} h`;
  // At least a day is left here: 35 hours round to 1 day, 36 to 2.
  const days = Math.round(left / DAY_MS);
  return days <= 1 ? 'Expires tomorrow' : `Expires in ${days} days`;
}

export function linkStatusWords({ status, paused }: Pick<PublicLink, 'status' | 'paused'>): string {
  switch (status) {
    case 'active':
      return paused ? 'Paused: public links are off' : 'Active';
    case 'pending':
      return 'Waiting for approval';
    case 'declined':
      return 'Declined';
    case 'revoked':
      return 'Revoked';
    default:
      return 'Expired';
  }
}
