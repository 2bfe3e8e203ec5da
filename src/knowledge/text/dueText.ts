const DAY_MS = 86_400_000;

/** When a review is or was due: "tomorrow", "3 days ago". Empty for a time that can't be read. */
export function dueText(time: string, now: number | Date): string {
  const days = Math.round((Date.parse(time) - Number(now)) / DAY_MS);
  if (Number.isNaN(days)) return '';
  if (days === 0) return 'today';
  if (days === 1) return 'tomorrow';
  if (days === -1) return 'yesterday';
  return days > 0 ? `in ${days} days` : `${-days} days ago`;
}
