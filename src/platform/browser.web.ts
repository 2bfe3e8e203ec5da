import { askAlert } from './alert';
import { isSafeAddress, isWebAddress } from './safeAddress';
import { noteAsked } from './testing';

export async function openAddress(url: string): Promise<boolean> {
  if (!isSafeAddress(url)) return false;
  noteAsked('address', url);
  if (isWebAddress(url)) return openWindow(url) !== null;
  window.location.assign(url);
  return true;
}

export async function openInApp(url: string): Promise<void> {
  const visit = isWebAddress(url) ? openWindow(url) : null;
  if (!visit) {
    await openAddress(url);
    return;
  }
  noteAsked('address', url);
  // A page of another site tells nothing but whether its window is closed, and who comes back may leave it open.
  await new Promise<void>((resolve) => {
    const end = () => {
      clearInterval(watch);
      window.removeEventListener('focus', end);
      resolve();
    };
    const watch = setInterval(() => visit.closed && end(), 250);
    window.addEventListener('focus', end);
  });
}

export function openSettings(): void {
  noteAsked('settings');
  askAlert({
    title: 'Site settings',
    message: 'A page can’t open them. Press the sign beside the address to change what it may do.',
  });
}

function openWindow(url: string): Window | null {
  const opened = window.open(url, '_blank');
  // The page must not be able to steer the app's own window. "noopener" would also hide its closing.
  if (opened) opened.opener = null;
  return opened;
}
