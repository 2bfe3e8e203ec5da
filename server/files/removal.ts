import type { MessageRecord } from '#/core/records/messages';
import { changed } from '../messages/posting';
import { removeLinksTo } from '../publicLinks/store';
import type { Space } from '../state/space';
import { filesOf, type StoredFile } from './files';
import { removeBytes } from './store';

/** Deletes a file everywhere. Messages that carried it say that one was removed. */
export function deleteFile(space: Space, file: StoredFile): void {
  filesOf(space).delete(file.id);
  removeLinksTo(space, file.id);
  for (const { url } of file.versions) removeBytes(space.world, url);
  space.push({ type: 'file.removed', fileId: file.id });
  for (const { messageId } of file.places) {
    const message = space.messages.get(messageId ?? '');
    if (!message?.attachments?.some(({ id }) => id === file.id)) continue;
    message.attachments = message.attachments.filter(({ id }) => id !== file.id);
    message.filesRemoved = (message.filesRemoved ?? 0) + 1;
    changed(space, message);
  }
}

/** What a message that is deleted carried goes with it, unless it was shared elsewhere, too. */
export function removeFilesOf(space: Space, { id }: MessageRecord): void {
  leave(space, ({ messageId }) => messageId === id);
}

/** The same for a conversation that is deleted. */
export function removeFilesIn(space: Space, gone: string): void {
  leave(space, ({ roomId }) => roomId === gone);
}

function leave(space: Space, left: (place: StoredFile['places'][number]) => boolean): void {
  for (const file of filesOf(space).values()) {
    if (file.places.every(left)) deleteFile(space, file);
    else file.places = file.places.filter((place) => !left(place));
  }
}
