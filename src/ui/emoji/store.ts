import { useSyncExternalStore } from 'react';
import type { CustomEmoji } from '#/core/records/workspace';
import type { Api } from '#/core/server/api';
import { onWorkspaceEvent } from '#/core/workspace/buses';

/** The emoji that the active workspace made for itself, known to every text while it draws. */
let held: { workspaceId: string; emoji: CustomEmoji[] } | null = null;
let shown: CustomEmoji[] = [];
let stopFollowing = () => {};
const listeners = new Set<() => void>();

/** Loads a workspace's emoji and keeps them current. */
export function loadCustomEmoji(api: Pick<Api, 'customEmoji'>, workspaceId: string): void {
  stopFollowing();
  if (held?.workspaceId !== workspaceId) held = { workspaceId, emoji: [] };

  let current = true;
  const publish = (emoji: CustomEmoji[]) => {
    if (!current) return;
    held = { workspaceId, emoji };
    shown = emoji;
    for (const listener of listeners) listener();
  };
  const stopListening = onWorkspaceEvent((event) => {
    if (event.type === 'emoji.updated') publish(event.emoji);
  });
  stopFollowing = () => {
    current = false;
    stopListening();
  };
  api.customEmoji().then(publish, () => {});
}

export function useCustomEmoji(): CustomEmoji[] {
  return useSyncExternalStore(
    (listener) => {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
    () => shown,
  );
}

/** The picture of the emoji with that name, written without colons. */
export function customEmojiUrl(name: string): string | undefined {
  return held?.emoji.find((emoji) => emoji.name === name)?.url;
}

/** Whether the text is the code of a custom emoji: ":name:". */
export function isCustom(code: string): boolean {
  return /^:[a-z0-9_-]{2,32}:$/.test(code);
}
