import { router } from 'expo-router';
import { isUnfinished } from '#/platform/unfinished';

/**
 * Shows a message in the conversation or thread on screen, which begins anew there. Where that would lose something
 * unfinished, such as picked files, the open screen goes to the message instead.
 */
export function showInPlace(path: string): void {
  if (isUnfinished()) {
    const parameters = new URLSearchParams(path.slice(path.indexOf('?')));
    router.setParams({ message: undefined, ...Object.fromEntries(parameters) });
  } else router.replace(path);
}
