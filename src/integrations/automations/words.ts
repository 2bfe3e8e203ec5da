import type { Automation, AutomationRun } from '#/core/records/integrations';
import { inKnownZone } from '#/core/text/zones';

/** Where an automation's answers go. */
export const DESTINATIONS: Record<Automation['destination'], string> = {
  main: "The room's main conversation",
  thread: 'A new thread for each run',
  authoring: 'The thread it was made in',
  history: 'Its run history only',
};

/** What set a run off. */
export const TRIGGER_LABELS: Record<AutomationRun['trigger'], string> = {
  manual: 'Run now',
  schedule: 'Schedule',
  webhook: 'Webhook',
  event: 'App record',
  trial: 'Try it once',
  replay: 'Replayed webhook',
};

/** How long a run took: "42s", "1m 0s", "2h 5m". */
export function formatRunTime(ms: number | null | undefined): string {
  if (ms == null) return '';
  const seconds = Math.max(1, Math.round(ms / 1000));
  if (seconds < 60) return `${seconds}s`;
  const minutes = Math.floor(seconds / 60);
  if (minutes < 60) return `${minutes}m ${seconds % 60}s`;
  return `${Math.floor(minutes / 60)}h ${minutes % 60}m`;
}

/** What a run cost: "$12.50". */
export function formatCost(usd: number | null | undefined): string {
  if (usd == null) return '';
  return usd < 0.01 ? '<$0.01' : `$${usd.toFixed(2)}`;
}

/** A moment by the clocks of a zone: "Thu, Dec 17, 09:05 AM". */
export function zonedTime(time: string, zone: string): string {
  const date = new Date(time);
  if (Number.isNaN(date.getTime())) return '';
  // A system that is older than the zone tells the phone's own time, in another form.
  const words = formatOf(zone)?.formatToParts(date).map(inTwoDigits).join('') ?? date.toLocaleString('en-US');
  // Some systems put a narrow space before "AM".
  return words.replace(/\s/g, ' ');
}

/** Some systems write the hour with one digit, whatever is asked for. */
function inTwoDigits({ type, value }: Intl.DateTimeFormatPart): string {
  return type === 'hour' ? value.padStart(2, '0') : value;
}

const formats = new Map<string, Intl.DateTimeFormat | undefined>();

/** Kept for each zone: making one takes a phone long. */
function formatOf(zone: string): Intl.DateTimeFormat | undefined {
  if (!formats.has(zone)) formats.set(zone, inKnownZone(zone, makeFormat));
  return formats.get(zone);
}

function makeFormat(timeZone: string): Intl.DateTimeFormat {
  return new Intl.DateTimeFormat('en-US', {
    timeZone,
    weekday: 'short',
    month: 'short',
    day: 'numeric',
    hour: '2-digit',
    minute: '2-digit',
    hour12: true,
  });
}
