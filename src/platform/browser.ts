import { openBrowserAsync } from 'expo-web-browser';
import { Linking } from 'react-native';
import { onReturn } from './appState';
import { isOpening } from './opening';
import { isSafeAddress, isWebAddress } from './safeAddress';

/** Hands an address to the system: only http, https and mailto. Tells whether something opened. */
export async function openAddress(url: string): Promise<boolean> {
  if (!isSafeAddress(url)) return false;
  try {
    await Linking.openURL(url);
    return true;
  } catch {
    return false;
  }
}

/**
 * Each web page gets a window of its own beside the app, which stays open when the person looks up a code
 * elsewhere. Otherwise Android would show the page that was left open last in place of the next one.
 */
const OWN_TASK = { useProxyActivity: false, showInRecents: true };

/**
 * Opens a web address in the browser inside the app and answers when the person comes back from it. What
 * can't open there (mail, or a phone without such a browser) goes to the system.
 */
export async function openInApp(url: string): Promise<void> {
  if (!isWebAddress(url)) {
    await openAddress(url);
    return;
  }
  if (isOpening(url)) return;
  // The browser only tells that it opened; its end is the person's return to the app.
  let forget = () => {};
  const visit = new Promise<void>((resolve) => {
    forget = onReturn(resolve);
  });
  try {
    await openBrowserAsync(url, OWN_TASK);
  } catch {
    if (!(await openAddress(url))) return forget();
  }
  await visit;
}

export function openSettings(): void {
  Linking.openSettings().catch(() => {});
}
