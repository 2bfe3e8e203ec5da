/*
 * Builds the cards that messages show for an app, and changes them when a request moves on. A card
 * is a snapshot: name, icon, labels and counts are taken when it is made and don't follow the app
 * later.
 */
import type { AppMoveRequest, MessageAppCard, MessageRecord } from '#/core/records/messages';
import { placeLabel } from '../../agents/runs';
import { changed } from '../../messages/posting';
import type { Space } from '../../state/space';
import { peopleOf, type StoredApp } from './apps';
import { countRecords } from './records';

type Card = Pick<MessageAppCard, 'card'> & Partial<MessageAppCard>;

export function cardOf({ id, name, icon }: StoredApp, fields: Card): MessageAppCard {
  return { appId: id, appName: name, appIcon: icon, ...fields };
}

/** What a request to move an app, or to archive it, says to those who read it. */
export function moveOf(
  space: Space,
  app: StoredApp,
  toRoomId: string | null,
  fields: Pick<AppMoveRequest, 'requestId' | 'requesterId' | 'why'>,
): AppMoveRequest {
  // Archiving compares the room with itself, so nobody counts as losing the app. For a move from a
  // room with Ann, Ben and Cem to one with Ben, Cem and Dee, people is 3 and lose is 1.
  const [from, to] = [app.roomId, toRoomId ?? app.roomId];
  const after = peopleOf(space, to);
  const label = (id: string) => placeLabel(space, space.conversations.get(id));
  return {
    kind: toRoomId ? 'move' : 'archive',
    status: 'open',
    ...fields,
    fromLabel: label(from),
    toLabel: label(to),
    people: after.length,
    lose: peopleOf(space, from).filter((id) => !after.includes(id)).length,
    records: countRecords(space, app.id),
  };
}

/** Shows everybody how what a card asks for stands now. */
export function updateCard(
  space: Space,
  messageId: string,
  change: (card: MessageAppCard) => Partial<MessageAppCard>,
): MessageRecord | undefined {
  const message = space.messages.get(messageId);
  if (!message?.app) return undefined;
  // The merge is shallow, so a change to a nested part such as move has to bring that whole part
  // along.
  message.app = { ...message.app, ...change(message.app) };
  return changed(space, message);
}
