/*
 * Puts a request to move or archive an app into words: moveText gives the body of the card, by
 * kind and then by status, and moveStanding gives the chip. Both end in a default that takes
 * whatever status they don't name, so a new status would read as replaced, or as not archived,
 * until each switch gets a case for it.
 */
import type { AppMoveRequest } from '#/core/records/messages';
import { plural } from '#/core/text/format';
import type { Standing } from './frame';

const people = (count: number) => plural(count, 'person', 'people');

/** What a request to move an app or to archive it would do, or what came of it. */
export function moveText(name: string, move: AppMoveRequest): string {
  return move.kind === 'move' ? movingText(name, move) : archivingText(name, move);
}

function movingText(name: string, move: AppMoveRequest): string {
  const { status, fromLabel, toLabel, records = 0, lose = 0 } = move;
  switch (status) {
    case 'open': {
      const data = records > 0 ? `its data (${plural(records, 'record')})` : 'it';
      // Brings its own leading space, so the text ends cleanly without it. With 5 records and 1
      // person losing access, the end reads "see its data (5 records). 1 person who can open it
      // now won't."
      const losing = lose > 0 ? ` ${people(lose)} who can open it now won't.` : '';
      return `Move ${name} from ${fromLabel} to ${toLabel}? Everyone in ${toLabel} (${people(move.people)}) will be able to open it and see ${data}.${losing}`;
    }
    case 'done':
      return `Moved from ${fromLabel} to ${toLabel}, with its releases, data and approvals. Everyone there can open it.`;
    case 'cancelled':
      return `Not moved: it stays in ${fromLabel}.`;
    default:
      return 'Not moved: a newer request, or a move from its Settings, took its place.';
  }
}

/**
 * The count is renamed because `people` is also the helper that words it.
 */
function archivingText(name: string, { status, people: count }: AppMoveRequest): string {
  switch (status) {
    case 'open':
      return `Archive ${name}? It's live, so the ${people(count)} who can open it won't any more. Nothing is deleted: a person restores it from its Settings.`;
    case 'done':
      return "Archived. Nothing is deleted: a person restores it from its Settings or the Apps directory's Archived list.";
    // Cancelled and replaced requests read the same here; only the chip tells them apart.
    default:
      return 'Not archived.';
  }
}

/** `decider` names the person who made the request, unless that is the reader. */
export function moveStanding({ kind, status }: AppMoveRequest, decider: string | undefined): Standing {
  switch (status) {
    case 'open':
      return ['waiting', `Waiting for ${decider ?? 'you'}`];
    case 'done':
      return ['live', kind === 'move' ? 'Moved' : 'Archived'];
    case 'cancelled':
      return ['quiet', 'Cancelled'];
    default:
      return ['quiet', 'Replaced'];
  }
}
