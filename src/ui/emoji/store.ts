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
/** The load whose answer still counts: none came after it, and no event told more since. */
let pendingLoad: object | null = null;

/** Holds this workspace's own emoji from now on, and keeps them current. */
export function loadCustomEmoji(api: Pick<Api, 'customEmoji'>, workspaceId: string): void {
  // Those who draw the list keep the old one until the new one is there.
  if (held?.workspaceId !== workspaceId) held = { workspaceId, emoji: NONE };

  const publish = (emoji: CustomEmoji[]) => {
    pendingLoad = null;
    // Another list has every text on screen drawn anew, and most loads bring the same.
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

/** Shows a change that the person made, and loads them again, unless the person is in another workspace by now. */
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
