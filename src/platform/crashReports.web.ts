/*
 * Offers a browser the same two functions as the phone: starting only notes the key, and the root
 * component comes back as it was given.
 */
import type { ComponentType } from 'react';
import { noteAsked } from './testing';
import type { CrashFilters } from './types';

export type { CrashEvent, CrashFilters, CrashTrace } from './types';

/** Only the phone's app reports its crashes. */
export function startCrashReports(key: string, _filters: CrashFilters): void {
  noteAsked('crash reports', key);
}

export function wrapCrashReports<Props extends Record<string, unknown>>(
  root: ComponentType<Props>,
): ComponentType<Props> {
  return root;
}
