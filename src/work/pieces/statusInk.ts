import type { Colours } from '#/ui/tokens';
import type { AgentStatus } from '../rules/agentStatus';

/** The colour of the words for how an agent's work stands. */
export function statusInk(tone: AgentStatus['tone'] | undefined, c: Colours): string {
  switch (tone) {
    case 'warning':
      return c.warningText;
    case 'danger':
      return c.dangerText;
    case 'ok':
      return c.successText;
    default:
      return c.agentInk;
  }
}
