import { HELPDESK } from './helpdesk';
import { LOCKER } from './locker';
import type { Program } from './program';

export const PROGRAMS: readonly Program[] = [HELPDESK, LOCKER];

export function programOf(relayId: string | undefined): Program | undefined {
  return PROGRAMS.find(({ relay }) => relay.id === relayId);
}
