import { timeZone } from '#/platform/locale';
import { CITIES } from './cities';

/** The zones to choose from, the phone's own among them whatever it is. */
export function zones(): string[] {
  const listed = Object.entries(CITIES).flatMap(([region, cities]) =>
    cities
      .trim()
      .split(/\s+/)
      .map((city) => `${region}/${city}`),
  );
  listed.push('UTC');
  const own = timeZone();
  return listed.includes(own) ? listed : [own, ...listed];
}

/** "America/New_York" reads "America/New York". */
export function zoneName(zone: string): string {
  return zone.replaceAll('_', ' ');
}
