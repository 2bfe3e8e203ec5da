import type { LegendListRef } from '@legendapp/list/react-native';
import { useIsFocused } from 'expo-router';
import { type RefObject, useEffect } from 'react';
import { useHoldingPlace } from '#/content/blocks/held';
import { setOnScreenConversation } from '#/core/push/onScreen';
import { serverHas } from '#/core/server/features';
import { useWorkspaceValue } from '#/core/workspace/context';

/** For how long a list has to stay where it is. */
const REST_MS = 150;

let holder: object | null = null;

/**
 * Marks a conversation, or one of its threads, as what the person reads for as long as the calling screen is in
 * front.
 */
export function useOnScreenConversation(conversationId: string, rootId: string | null = null): void {
  useHoldingPlace(conversationId);
  const focused = useIsFocused();
  const { setActiveConversation, alone } = useWorkspaceValue((workspace) => ({
    setActiveConversation: workspace.setActiveConversation,
    alone: serverHas(workspace, 'inbox'),
  }));

  useEffect(() => {
    if (!focused || !conversationId) return;
    const mark = (id: string | null) => {
      setActiveConversation(id, id && rootId);
      setOnScreenConversation(id, alone ? rootId : null);
    };
    const self = {};
    holder = self;
    mark(conversationId);
    return () => {
      // A thread that opened over its own conversation holds the mark already, with the same id.
      if (holder !== self) return;
      holder = null;
      mark(null);
    };
  }, [focused, conversationId, rootId, alone, setActiveConversation]);
}

/**
 * Tells when somebody has gone so far up in the list of a conversation or thread that it no longer follows its end:
 * what is new there isn't read before they are back.
 */
export function useReadingPosition(list: RefObject<LegendListRef | null>, placeId: string): void {
  const setFarUp = useWorkspaceValue((workspace) => workspace.setFarUp);
  useEffect(() => {
    let resting: ReturnType<typeof setTimeout> | undefined;
    // A list that follows its end has left it for a moment whenever something new comes.
    const tell = (followsEnd: boolean) => {
      clearTimeout(resting);
      resting = setTimeout(() => setFarUp(placeId, !followsEnd), REST_MS);
    };
    const stop = list.current?.getState().listen('isWithinMaintainScrollAtEndThreshold', tell);
    return () => {
      stop?.();
      clearTimeout(resting);
      setFarUp(placeId, false);
    };
  }, [list, placeId, setFarUp]);
}
