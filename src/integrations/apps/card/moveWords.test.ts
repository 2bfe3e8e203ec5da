/*
 * Checks moveText by looking for a part of its sentence.
 */
import { moveText } from './moveWords';

/**
 * An open move that leaves out `records` and `lose`, so the first row also covers their default of
 * 0.
 */
const move = {
  kind: 'move',
  status: 'open',
  requestId: 'r',
  requesterId: 'm',
  fromLabel: '#log',
  toLabel: '#general',
  people: 12,
};

// Each row's fields are laid over that move: a row with only kind and people is still open.
test.each([
  [{}, 'Everyone in #general (12 people) will be able to open it and see it.'],
  [{ people: 1, records: 1, lose: 0 }, '(1 person) will be able to open it and see its data (1 record).'],
  [{ records: 5, lose: 1 }, "see its data (5 records). 1 person who can open it now won't."],
  [{ kind: 'archive', people: 1 }, "It's live, so the 1 person who can open it won't any more."],
  [{ status: 'cancelled' }, 'Not moved: it stays in #log.'],
  [{ status: 'replaced' }, 'Not moved: a newer request, or a move from its Settings, took its place.'],
  [{ kind: 'archive', status: 'cancelled' }, 'Not archived.'],
])('%j', (fields, words) => expect(moveText('Tides', { ...move, ...fields })).toContain(words));
