export function languageTag(): string {
  return navigator.language;
}

export function timeZone(): string {
  return new Intl.DateTimeFormat().resolvedOptions().timeZone;
}

/** Browsers count 1 for Monday to 7 for Sunday. Those that don't tell get Monday. */
export function firstWeekday(): number {
  // biome-ignore lint/plugin: only browsers run this file, and they have `Intl.Locale`
  const locale = new Intl.Locale(languageTag()) as Intl.Locale & { getWeekInfo?: () => { firstDay: number } };
  return (locale.getWeekInfo?.().firstDay ?? 1) % 7;
}
