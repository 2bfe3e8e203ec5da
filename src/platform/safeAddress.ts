/**
 * The one test that every address from outside passes before it opens: only the web and mail get through,
 * so no message can start another app or run a script.
 */
export function isSafeAddress(url: string): boolean {
  return /^(https?:\/\/|mailto:)\S/i.test(url);
}

export function isWebAddress(url: string): boolean {
  return /^https?:\/\/\S/i.test(url);
}
