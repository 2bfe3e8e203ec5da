import { useEffect, useState } from 'react';
import { createBus } from '#/core/bus';
import type { CustomEmoji } from '#/core/records/workspace';
import type { Api } from '#/core/server/api';
import { onOutdated, onWorkspaceEvent } from '#/core/workspace/buses';
import { createRetry } from '#/core/workspace/retry';
import { reuse } from '#/core/workspace/reuse';

const NONE: CustomEmoji[] = [];

let held: { workspaceId: string; emoji: CustomEmoji[] } | null = null;
const lists = createBus<CustomEmoji[]>();
let stopFollowing = () => {};
/** The load whose answer still counts: no other has begun since, and no event has brought the list. */
let pendingLoad: object | null = null;

/** Holds this workspace's own emoji from now on, and keeps them current. */
export function loadCustomEmoji(api: Pick<Api, 'customEmoji'>, workspaceId: string): void {
  // Nobody is told of the empty list: what is drawn keeps the old emoji until the new ones come.
  if (held?.workspaceId !== workspaceId) held = { workspaceId, emoji: NONE };

  const publish = (emoji: CustomEmoji[]) => {
    pendingLoad = null;
    // A new list has every text on screen drawn anew, and most loads bring the same emoji.
    held = { workspaceId, emoji: reuse(held?.emoji, emoji) };
    lists.emit(held.emoji);
  };

  const load = () => {
    const asked = {};
    pendingLoad = asked;
    api.customEmoji().then(
      (emoji) => {
        if (pendingLoad === asked) publish(emoji);
      },
      () => pendingLoad === asked && retry.later(),
    );
  };
  const retry = createRetry(load);
  load();

  stopFollowing();
  const stops = [
    onWorkspaceEvent((event) => {
      if (event.type === 'emoji.updated') publish(event.emoji);
    }),
    // The first load may have found no connection.
    onOutdated(load),
    retry.cancel,
  ];
  stopFollowing = () => {
    for (const stop of stops) stop();
  };
}

/**
 * Shows a change that the person made, and loads the emoji again, unless the person is in another workspace
 * by now.
 */
export function changeCustomEmoji(
  api: Pick<Api, 'customEmoji'>,
  workspaceId: string,
  edit: (emoji: CustomEmoji[]) => CustomEmoji[],
): void {
  if (held?.workspaceId !== workspaceId) return;
  held = { workspaceId, emoji: edit(held.emoji) };
  lists.emit(held.emoji);
  loadCustomEmoji(api, workspaceId);
}

export function useCustomEmoji(): CustomEmoji[] {
  const [emoji, setEmoji] = useState(() => held?.emoji ?? NONE);
  useEffect(() => {
    // A list may have come between the first drawing and now.
    setEmoji(held?.emoji ?? NONE);
    return lists.subscribe(setEmoji);
  }, []);
  return emoji;
}

/** The picture of the emoji with this name, without the colons. */
export function customEmojiUrl(name: string): string | undefined {
  return held?.emoji.find((emoji) => emoji.name === name)?.url;
}
