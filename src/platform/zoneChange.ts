import { reloadAppAsync } from 'expo';
import { onForeground } from './appState';
import { timeZone } from './locale';
import { isScreenKeptOn } from './screen';
import { isUnfinished } from './unfinished';

/** The engine learns the time zone when the scripts start, and keeps to it. They may outlive the app's window. */
const known = timeZone();

/**
 * After a journey, times would be told and dates set by the old time zone. Whoever comes back to the app from another one
 * finds it begun anew, or at their next return when that would end something. Returns what stops it.
 */
export function restartInOtherZone(): () => void {
  const look = () => {
    if (timeZone() !== known && !isScreenKeptOn() && !isUnfinished()) reloadAppAsync().catch(() => {});
  };
  look();
  return onForeground((active) => active && look());
}
