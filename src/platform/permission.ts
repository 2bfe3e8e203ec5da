import type { Permission } from './types';

/** The system's answer about a permission, in the three states that matter to a screen. */
export function permissionOf(answer: { granted: boolean; canAskAgain: boolean }): Permission {
  if (answer.granted) return 'granted';
  return answer.canAskAgain ? 'undetermined' : 'denied';
}
