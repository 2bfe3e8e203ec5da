/*
 * Lists, adds and deletes the comments on a file. Handlers get the file through openable first, so
 * someone who can't open it can't reach its comments either. The comments live on the stored file
 * itself, and adding or deleting one sends an event to the file's readers.
 */
import type { FileComment } from '#/core/records/files';
import type { Member } from '#/core/records/workspace';
import { badRequest, forbidden } from '../http/refusal';
import type { Router } from '../http/router';
import { newId } from '../state/ids';
import type { Space } from '../state/space';
import { openable, readersOf } from './access';
import { currentOf, type StoredComment, type StoredFile } from './files';

const COMMENT_MAX = 8000;

/** What people say about a file, beside it. */
export function discussionRoutes(all: Router): void {
  const routes = all.needing('files-share');

  routes.member('GET /api/files/:fileId/comments', ({ space, me, params }) => ({
    comments: openable(space, params.fileId, me).comments.map((comment) => shown(comment, me)),
  }));

  routes.member('POST /api/files/:fileId/comments', ({ space, me, params, fields }) => {
    const file = openable(space, params.fileId, me);
    const body = fields.text('body', 'Write something first.');
    if (body.length > COMMENT_MAX) throw badRequest(`A comment has at most ${COMMENT_MAX} characters.`);
    // The version number is fixed at writing, so a comment stays with the version it was made on
    // when newer ones are saved.
    const comment: StoredComment = {
      id: newId('comment'),
      authorId: me.id,
      createdAt: space.now(),
      version: currentOf(file).number,
      body,
    };
    file.comments.push(comment);
    tell(space, file);
    return shown(comment, me);
  });

  routes.member('DELETE /api/files/:fileId/comments/:commentId', ({ space, me, params }) => {
    const file = openable(space, params.fileId, me);
    const comment = file.comments.find(({ id }) => id === params.commentId);
    // Somebody else was quicker.
    if (!comment) return;
    if (!mayDelete(comment, me)) throw forbidden('Only its author can delete a comment.');
    file.comments = file.comments.filter((one) => one !== comment);
    tell(space, file);
  });
}

/**
 * The flag is worked out for whoever is asking and not stored, since the same comment can be
 * deletable for its author and not for another reader.
 */
function shown(comment: StoredComment, me: Member): FileComment {
  return { ...comment, canDelete: mayDelete(comment, me) };
}

function mayDelete({ authorId }: StoredComment, me: Member): boolean {
  return authorId === me.id || me.role === 'owner';
}

/**
 * Carries the file's id and not the comment, whose canDelete differs between readers. For a public
 * file readersOf gives undefined, which means everybody.
 */
function tell(space: Space, file: StoredFile): void {
  space.push({ type: 'file.changed', fileId: file.id, what: 'discussion' }, readersOf(space, file));
}
