/*
 * Answers for updates over the air from what a journey has set. One flag is shared by the page: a
 * fetch raises it and wakes the mounted hooks, and a reload loads this module anew with the flag
 * down.
 */
import { useSyncExternalStore } from 'react';
import { noteAsked, phoneAnswers } from './testing';

let pending = false;
const listeners = new Set<() => void>();

/** A page is new whenever it loads, so only a journey has updates. */
export function updatesEnabled(): boolean {
  // With 'none' updates count as enabled, though `updateAvailable` then gives false.
  return phoneAnswers().update !== undefined;
}

export async function updateAvailable(): Promise<boolean> {
  return phoneAnswers().update === 'available';
}

export async function fetchUpdate(): Promise<void> {
  pending = true;
  for (const listener of listeners) listener();
}

export function useUpdatePending(): boolean {
  return useSyncExternalStore(
    (listener) => {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
    () => pending,
  );
}

export async function reloadApp(): Promise<void> {
  noteAsked('reload');
  window.location.reload();
}
