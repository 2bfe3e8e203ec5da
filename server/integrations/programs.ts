import type { Space } from '../state/space';
import { HELPDESK } from './helpdesk';
import { LOCKER } from './locker';
import type { Program } from './program';
import { isOn } from './relays';
import { TIDE_TABLE } from './tides';

const PROGRAMS: readonly Program[] = [HELPDESK, LOCKER, TIDE_TABLE];

/** Those of relays that are on. */
export function programsIn(space: Space): Program[] {
  return PROGRAMS.filter(({ relay }) => isOn(space, relay.id));
}

export function programOf(space: Space, relayId: string | undefined): Program | undefined {
  return programsIn(space).find(({ relay }) => relay.id === relayId);
}
