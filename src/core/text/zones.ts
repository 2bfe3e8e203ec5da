/**
 * Zones that phones from before 2026 may not know, each with one that all of them know and whose clocks show the same
 * today. A meeting in Kyiv would otherwise be planned by the clocks where the phone is.
 */
export const OLDER_ZONES: Readonly<Record<string, string>> = {
  'America/Ciudad_Juarez': 'America/Denver',
  'America/Coyhaique': 'America/Argentina/Buenos_Aires',
  'America/Nuuk': 'America/Godthab',
  'America/Punta_Arenas': 'America/Argentina/Buenos_Aires',
  'Asia/Atyrau': 'Asia/Tashkent',
  'Asia/Famagusta': 'Asia/Nicosia',
  'Asia/Qostanay': 'Asia/Tashkent',
  'Asia/Yangon': 'Asia/Rangoon',
  'Europe/Kyiv': 'Europe/Kiev',
  'Europe/Saratov': 'Europe/Samara',
  'Pacific/Kanton': 'Pacific/Enderbury',
};

/** Makes something by the clocks of a zone. Nothing if the phone knows neither the zone nor its older one. */
export function inKnownZone<T>(zone: string, make: (timeZone: string) => T): T | undefined {
  for (const name of [zone, OLDER_ZONES[zone]]) {
    try {
      if (name) return make(name);
    } catch {
      // The phone may know the older zone.
    }
  }
  return undefined;
}
