/** A browser goes on with the screen off. */
export function keepScreenOn(): () => void {
  return () => {};
}
