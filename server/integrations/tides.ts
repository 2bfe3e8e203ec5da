/*
 * Declares a program whose one command, `tide`, posts the same high-water line that direct
 * messages get, worked out from the space's clock at each run.
 */
import type { Program } from './program';
import { highWaterLine } from './relays';

/** Knows when the water is high. */
export const TIDE_TABLE: Program = {
  relay: { id: 'relay_tides', name: 'Tides', kind: 'custom' },
  rooms: ['room_log', 'room_random', 'room_release'],
  commands: [
    {
      id: 'command_tide',
      name: 'tide',
      description: 'Posts when the water is high next',
      run: ({ space }) => ({ private: false, text: highWaterLine(space.world.clock.now()) }),
    },
  ],
  answers: {},
};
