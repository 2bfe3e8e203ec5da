/*
 * Keeps a workspace's own emoji, whose pictures lie in the file store. `emojiOf` returns the list
 * itself, so the routes change it in place, and each change is then told to the workspace.
 */
import type { CustomEmoji } from '#/core/records/workspace';
import { removeBytes, storePicture } from '../files/store';
import { badRequest, conflict, forbidden, found } from '../http/refusal';
import type { Router } from '../http/router';
import { newId } from '../state/ids';
import { perSpace, type Space } from '../state/space';
import { requiredUpload } from './profile';

export const emojiOf = perSpace((): CustomEmoji[] => []);

export function emojiRoutes(routes: Router): void {
  routes.member('GET /api/emoji', ({ space }) => emojiOf(space));

  routes.member('POST /api/emoji', ({ space, me, fields, uploads }) => {
    // Takes one colon off each end, so ":Party_Cat:" becomes "party_cat" before it is checked and
    // compared.
    const name = fields.text('name').replace(/^:|:$/g, '').toLowerCase();
    if (!/^[a-z0-9_-]{2,32}$/.test(name)) {
      throw badRequest('Emoji names have 2 to 32 lowercase letters, numbers, dashes and underscores.');
    }
    if (emojiOf(space).some((emoji) => emoji.name === name))
      throw conflict(`:${name}: is taken. Try another name.`);
    // Stored after the name has passed, so a refused name leaves no picture behind.
    const url = storePicture(space.world, requiredUpload(uploads));
    const emoji: CustomEmoji = { id: newId('emoji'), name, url, createdBy: me.id };
    emojiOf(space).push(emoji);
    tell(space);
    return emoji;
  });

  routes.member('DELETE /api/emoji/:emojiId', ({ space, me, params }) => {
    const list = emojiOf(space);
    const emoji = found(
      list.find(({ id }) => id === params.emojiId),
      'That emoji was removed already.',
    );
    if (emoji.createdBy !== me.id && me.role !== 'owner')
      throw forbidden('Only who added it or an owner can do that.');
    // Has to change this very array; a filtered copy would leave the kept list as it was.
    list.splice(list.indexOf(emoji), 1);
    removeBytes(space.world, emoji.url);
    tell(space);
  });
}

/**
 * Sends the whole list and not the difference, so whoever listens can simply replace theirs.
 */
function tell(space: Space): void {
  space.push({ type: 'emoji.updated', emoji: emojiOf(space) });
}
