import type { IconName } from '#/ui/icon';

interface CapabilityKind {
  /** Follows the agent's name. */
  label: string;
  icon: IconName;
}

export const CAPABILITY_KINDS: ReadonlyMap<string, CapabilityKind> = new Map([
  ['install', { label: 'needs a program installed', icon: 'download' }],
  ['permission', { label: 'asks to be allowed something', icon: 'shield-alert' }],
  ['access', { label: 'asks for permission', icon: 'key-round' }],
  ['denials', { label: 'was refused during its run', icon: 'circle-slash' }],
]);

const SHELL_WORDS = 'for while until if case select function do then { ( (( [[ !'.split(' ');
const WRAPPER_WORDS =
  'bash sh zsh fish dash eval exec source . sudo doas xargs env nohup nice timeout time watch'.split(' ');
const TOO_WIDE = new Set([...SHELL_WORDS, ...WRAPPER_WORDS]);

/**
 * The rule, if the person may allow it for good. A rule that begins with a wrapper, such as `sudo`, or with a
 * part of a script would allow whatever comes after that.
 */
export function usableRule(rule: string | null | undefined): string | null | undefined {
  const command = rule && /^Bash\((.+?)(?::\*)?\)$/s.exec(rule)?.[1];
  if (!command) return rule;
  const [program = ''] = command.trim().split(/\s/, 1);
  return TOO_WIDE.has(program.slice(program.lastIndexOf('/') + 1)) ? null : rule;
}
