import { OLDER_ZONES } from '#/meetings/times/olderZones';
import { formatDate } from '#/ui/dateSheet/moments';

/** What time it is for somebody, or nothing where the phone doesn't know the zone: people type it themselves. */
export function localTime(timeZone: string | null | undefined, now: Date): string | undefined {
  if (!timeZone) return;
  return timeIn(timeZone, now) ?? timeIn(OLDER_ZONES[timeZone] ?? timeZone, now);
}

function timeIn(timeZone: string, now: Date): string | undefined {
  try {
    return formatDate(now, 'time', timeZone);
  } catch {
    return;
  }
}
