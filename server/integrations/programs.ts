import { HELPDESK } from './helpdesk';
import { LOCKER } from './locker';
import type { Program } from './program';
import { TIDE_TABLE } from './tides';

export const PROGRAMS: readonly Program[] = [HELPDESK, LOCKER, TIDE_TABLE];

export function programOf(relayId: string | undefined): Program | undefined {
  return PROGRAMS.find(({ relay }) => relay.id === relayId);
}
