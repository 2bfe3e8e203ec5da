import { router } from 'expo-router';

const handlers = new Set<() => boolean>();

export function onBackAction(handle: () => boolean): () => void {
  handlers.add(handle);
  return () => {
    handlers.delete(handle);
  };
}

/** What the phone's back key does: it puts the keyboard away before it leaves a screen. */
export function goBack(): void {
  const { activeElement } = document;
  if (activeElement instanceof HTMLElement && activeElement.matches('input, textarea')) activeElement.blur();
  else if (![...handlers].some((handle) => handle()) && router.canGoBack()) router.back();
}
