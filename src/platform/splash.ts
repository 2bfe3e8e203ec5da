import { hide, preventAutoHideAsync } from 'expo-splash-screen';

/** Keeps the start picture up until `hideSplash`. Called while the app loads, before anything draws. */
export function holdSplash(): void {
  preventAutoHideAsync().catch(() => {});
}

export function hideSplash(): void {
  hide();
}
