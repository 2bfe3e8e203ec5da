import * as Updates from 'expo-updates';

/** Updates over the air: newer scripts for the installed package. */

export function updatesEnabled(): boolean {
  return Updates.isEnabled;
}

export async function updateAvailable(): Promise<boolean> {
  return (await Updates.checkForUpdateAsync()).isAvailable;
}

export async function fetchUpdate(): Promise<void> {
  await Updates.fetchUpdateAsync();
}

/** Whether a fetched update waits for the next start. */
export function useUpdatePending(): boolean {
  return Updates.useUpdates().isUpdatePending;
}

/** Starts the app anew, with the fetched update. */
export async function reloadApp(): Promise<void> {
  await Updates.reloadAsync();
}
