import type { LegendListRef } from '@legendapp/list/react-native';
import { useRoute } from 'expo-router';
import { useEffect, useEffectEvent, useState } from 'react';
import { useOnChange } from '#/core/onChange';
import type { MessageRecord, Thread } from '#/core/records/messages';
import { useWorkspaceNow } from '#/core/workspace/context';
import { isGone, RETRY_DELAY } from '#/core/workspace/retry';
import { useStillOpen } from '#/ui/stillOpen';
import { useToast } from '#/ui/toast';
import type { ListRow } from '../types';

const SEARCHED_PAGES = 5;

/** How long a message stands out. */
const FLASH_MS = 4000;

/** The message that should stand out: first the one in the address, later any that the screen sets. */
export function useFlashId(addressed: string | null) {
  const flash = useState(addressed);
  const [, setFlashId] = flash;
  // The address's parameters are a new object after each change, also when it names the same message again.
  useOnChange(useRoute().params, () => setFlashId(addressed));
  return flash;
}

interface Flash {
  list: React.RefObject<LegendListRef | null>;
  rows: ListRow[];
  flashId: string | null | undefined;
  /** The newest messages are still missing, and the one to show may be among them. */
  behind: boolean;
  /** Loads an older page; absent when there is none. */
  searchOlder?: () => Promise<boolean>;
  /** The list has scrolled to the message. */
  onReached: (messageId: string) => void;
  onEnd: () => void;
  /**
   * The message exists, but not in this list: it is a reply, lies further back or in another conversation
   * with an agent.
   */
  onElsewhere?: (message: MessageRecord) => void;
}

/**
 * Scrolls once to the message that should stand out, and looks for it in older pages first. The message
 * stands out for a while from when the list has it, however long the search took. If it can't be found,
 * `onEnd` is called at once.
 */
export function useFlash({ list, rows, flashId, behind, searchOlder, onReached, onEnd, onElsewhere }: Flash) {
  const [searched, setSearched] = useState(0);
  const found = Boolean(flashId) && rows.some(({ key }) => key === flashId);
  const searchable = searchOlder !== undefined && searched < SEARCHED_PAGES;
  const search = useEffectEvent(async () => searchOlder?.());
  const reach = useEffectEvent(onReached);
  const end = useEffectEvent(onEnd);
  const lookElsewhere = useEffectEvent(useElsewhere(onElsewhere));

  // New messages must not run this effect again: they would scroll the list back.
  useEffect(() => {
    if (!flashId || !found) return;
    setSearched(0);
    const scrolling = setTimeout(async () => {
      await list.current?.scrollToKey({ key: flashId, viewPosition: 0.4, animated: true });
      reach(flashId);
    }, 350);
    const standingOut = setTimeout(() => end(), FLASH_MS);
    return () => {
      clearTimeout(scrolling);
      clearTimeout(standingOut);
    };
  }, [flashId, found, list]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each page without the message leads to the next one
  useEffect(() => {
    if (!flashId || found || behind) return;
    if (!searchable) {
      end();
      lookElsewhere(flashId);
      return;
    }
    let again: ReturnType<typeof setTimeout>;
    let wanted = true;
    const look = async () => {
      const came = await search();
      if (!wanted) return;
      if (came) setSearched((pages) => pages + 1);
      else again = setTimeout(look, RETRY_DELAY);
    };
    look();
    return () => {
      wanted = false;
      clearTimeout(again);
    };
  }, [flashId, found, behind, searchable, searched]);
}

/** A list that lacks a message doesn't say that it is gone: only the server knows. */
function useElsewhere(onElsewhere: Flash['onElsewhere']): (messageId: string) => Promise<void> {
  const workspaceNow = useWorkspaceNow();
  const toast = useToast();
  const stillOpen = useStillOpen();
  const show = ({ root, replies }: Thread, messageId: string) => {
    const message = [root, ...replies].find(({ id }) => id === messageId);
    if (message && stillOpen()) onElsewhere?.(message);
  };
  return async (messageId) => {
    try {
      show(await workspaceNow().api.thread(messageId), messageId);
    } catch (failure) {
      if (!isGone(failure) || !stillOpen()) return;
      toast.fail("This message isn't there any more, or isn't yours to see.");
    }
  };
}
