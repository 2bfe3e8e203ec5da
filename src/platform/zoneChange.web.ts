/** Browsers follow the time zone themselves. */
export function restartInOtherZone(): () => void {
  return () => {};
}
