import { getCalendars, getLocales } from 'expo-localization';
import { onForeground } from './appState';

/**
 * Kept, since every date and number on a screen needs the language, and the phone looks up currencies and
 * measures each time it is asked. People can change the language only while they are away from the app.
 */
let language: string | undefined;
onForeground(() => {
  language = undefined;
});

/** The phone's language and region, such as "en-GB". */
export function languageTag(): string {
  language ??= getLocales()[0].languageTag;
  return language;
}

/** The phone's time zone, such as "Europe/Lisbon". */
export function timeZone(): string {
  return getCalendars()[0].timeZone ?? 'UTC';
}

/** The day that weeks begin with here: 0 for Sunday to 6 for Saturday. Monday where the phone doesn't tell. */
export function firstWeekday(): number {
  return (getCalendars()[0].firstWeekday ?? 2) - 1;
}
