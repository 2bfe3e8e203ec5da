import { getCalendars, getLocales } from 'expo-localization';

/** The phone's language and region, such as "en-GB". */
export function languageTag(): string {
  return getLocales()[0].languageTag;
}

/** The phone's time zone, such as "Europe/Lisbon". */
export function timeZone(): string {
  return getCalendars()[0].timeZone ?? 'UTC';
}

/** The day that weeks begin with here: 0 for Sunday to 6 for Saturday. Monday where the phone doesn't tell. */
export function firstWeekday(): number {
  return (getCalendars()[0].firstWeekday ?? 2) - 1;
}
