/*
 * Joins the commands about messages, notifications and the room into one table. The first four
 * open something on screen through the hooks and are done at once, without waiting for what the
 * person does there. The others are passed on to carriers that work with the place.
 */
import { DONE } from '../outcomes';
import type { Carriers } from '../place';
import { carryInvite } from './invite';
import { carryNotify } from './notify';
import { carryExport, carryPin, carrySchedule } from './posted';
import { carryLeave, carryRename, carryTopic } from './room';

type Sheets = 'attach' | 'clip' | 'search' | 'poll';
type Notifications = 'mute' | 'unmute' | 'notify';
type Room = 'topic' | 'rename' | 'invite' | 'leave';

export const messageCarriers: Carriers<Sheets | Notifications | Room | 'schedule' | 'pin' | 'export'> = {
  attach(_, __, hooks) {
    hooks.attach();
    return DONE;
  },
  clip({ video }, _, hooks) {
    hooks.clip(video);
    return DONE;
  },
  search({ text }, _, hooks) {
    hooks.search(text);
    return DONE;
  },
  poll(start, _, hooks) {
    hooks.poll(start);
    return DONE;
  },

  // `where` holds the place and the hooks; the command's own arguments are dropped for a fixed
  // level.
  mute: (_, ...where) => carryNotify({ level: 'off' }, ...where),
  // Unmuting sets mentions, whatever the level was before muting.
  unmute: (_, ...where) => carryNotify({ level: 'mentions' }, ...where),
  notify: carryNotify,

  topic: carryTopic,
  rename: carryRename,
  invite: carryInvite,
  leave: carryLeave,

  schedule: carrySchedule,
  pin: carryPin,
  export: carryExport,
};
