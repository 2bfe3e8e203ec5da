import { inKnownZone } from '#/core/text/zones';
import { formatDate } from '#/ui/dateSheet/moments';

/** What time it is for somebody, or nothing where the phone doesn't know the zone: people type it themselves. */
export function localTime(timeZone: string | null | undefined, now: Date): string | undefined {
  return timeZone ? inKnownZone(timeZone, (known) => formatDate(now, 'time', known)) : undefined;
}
