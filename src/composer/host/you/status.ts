/*
 * Sets or clears the person's status, and turns do not disturb on and off, which is itself a
 * status with a fixed emoji. Both carriers prepare Undo, send the change through `changeMe` and
 * then show a toast.
 */
import { ownStatus } from '#/account/status/ownStatus';
import type { MemberStatus } from '#/core/records/workspace';
import type { DndArgs, StatusArgs } from '../../slash/readers/presence';
import { describeWhen } from '../../slash/times/describeWhen';
import { refused } from '../outcomes';
import type { Carrier, CommandPlace } from '../place';

/**
 * Also how the status is recognized: any status with this emoji counts as do not disturb, whatever
 * its text.
 */
const DO_NOT_DISTURB = '🔕';

export const carryStatus: Carrier<StatusArgs> = async (args, place) => {
  const undo = undoStatus(place);
  if (args.clear) {
    await place.changeMe({ status: null });
    return place.done('Status cleared.', undo);
  }
  const { emoji, text, until } = args;
  // Without an end the expiry is null, and the toast names no time.
  await place.changeMe({ status: { emoji, text, expiresAt: until?.toISOString() ?? null } });
  const end = until ? ` until ${describeWhen(until, new Date())}` : '';
  return place.done(`Status set${end}.`, undo);
};

/** "Do not disturb" is a status that the server keeps quiet for. */
export const carryDnd: Carrier<DndArgs> = async (args, place) => {
  const undo = undoStatus(place);
  if (args.off) {
    // Keeps "off" from clearing some other status.
    if (statusNow(place)?.emoji !== DO_NOT_DISTURB) return refused("Do not disturb isn't on.");
    await place.changeMe({ status: null });
    return place.done('Do not disturb is off. Notifications are back.', undo);
  }
  const { until } = args;
  await place.changeMe({
    status: { emoji: DO_NOT_DISTURB, text: 'Do not disturb', expiresAt: until.toISOString() },
  });
  const when = describeWhen(until, new Date());
  return place.done(`Do not disturb until ${when}: no notifications on any device.`, undo);
};

export function statusNow(place: CommandPlace): MemberStatus | null {
  const { me, user } = place.workspace();
  return ownStatus(me, user);
}

/** The button that brings back the status which the person has now. */
function undoStatus(place: CommandPlace) {
  // Read when the button is made, not when it is pressed, so callers must make it before they
  // change the status.
  const status = statusNow(place);
  return place.button('Undo', () => place.changeMe({ status }));
}
