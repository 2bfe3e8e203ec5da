import { reloadAppAsync } from 'expo';
import { onForeground } from './appState';
import { timeZone } from './locale';
import { isScreenKeptOn } from './screen';
import { isUnfinished } from './unfinished';

/** The engine keeps the time zone in which the scripts started, and these may outlive the app's window. */
const known = timeZone();

/**
 * Starts the app anew when the person comes back to it in another time zone: times would be told and dates
 * set by the old one. If a restart would end something, it waits for their next return. Returns how to stop.
 */
export function restartInOtherZone(): () => void {
  const look = () => {
    if (timeZone() !== known && !isScreenKeptOn() && !isUnfinished()) reloadAppAsync().catch(() => {});
  };
  look();
  return onForeground((active) => active && look());
}
