import { ApiError } from '#/core/server/request';
import type { AwayArgs } from '../../slash/readers/presence';
import { describeWhen } from '../../slash/times/describeWhen';
import type { Carrier, CommandPlace } from '../place';
import { statusNow } from './status';

export const carryAway: Carrier<AwayArgs> = async (args, place) => {
  const { commands } = place;
  const before = statusNow(place);
  const when = whenBack(args);
  const period = await leave(args, place);
  const standIn = await commands.myStandIn().catch(() => null);

  const endPeriod = async () => {
    // `standIn` is also null if asking for it has failed: then we ask again.
    const covering = period && (standIn ?? (await commands.myStandIn()));
    if (covering) await commands.endStandInPeriod(covering.agentId, period.id);
  };
  return place.done(
    `Away until ${when}. ${aboutStandIn(Boolean(period), Boolean(standIn))}`,
    place.button('Undo', () => Promise.all([place.changeMe({ status: before }), endPeriod()])),
  );
};

/** Answers the period in which the person's stand-in covers for them, if there is one. */
async function leave(args: AwayArgs, place: CommandPlace): Promise<{ id: string } | null> {
  const until = args.until.toISOString();
  try {
    return (await place.commands.away(until, args.note)).period;
  } catch (error) {
    if (!(error instanceof ApiError) || error.status !== 404) throw error;
  }
  // Where the server has no such periods, a status says the same.
  const text = args.note || `Away until ${whenBack(args)}`;
  await place.changeMe({ status: { emoji: '🌴', text, expiresAt: until } });
  return null;
}

/** Midnight means the whole day, and isn't named. */
function whenBack({ until }: AwayArgs): string {
  return describeWhen(until, new Date(), until.getHours() + until.getMinutes() > 0);
}

function aboutStandIn(covers: boolean, exists: boolean): string {
  if (covers) return 'Your stand-in covers for you until then.';
  return exists
    ? 'Your stand-in is switched off: turn it on in the desktop app.'
    : "A stand-in can reply for you while you're away: set one up in the desktop app.";
}
