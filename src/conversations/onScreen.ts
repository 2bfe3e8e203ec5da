import type { LegendListRef } from '@legendapp/list/react-native';
import { useIsFocused } from 'expo-router';
import { type RefObject, useEffect } from 'react';
import { useHoldingPlace } from '#/content/blocks/held';
import { setOnScreenConversation } from '#/core/push/onScreen';
import { serverHas } from '#/core/server/features';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';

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
 * what is new there isn't read before they are back. A list that is still being led to a message is on its way there.
 */
export function useReadingPosition(
  list: RefObject<LegendListRef | null>,
  placeId: string,
  led: boolean,
): void {
  const workspaceNow = useWorkspaceNow();
  useEffect(() => {
    if (led) return;
    const { setFarUp, state } = workspaceNow();
    let resting: ReturnType<typeof setTimeout> | undefined;
    // A list that follows its end has left it for a moment whenever something new comes.
    const tell = (followsEnd: boolean) => {
      clearTimeout(resting);
      resting = setTimeout(() => setFarUp(placeId, !followsEnd), REST_MS);
    };
    const position = list.current?.getState();
    const stop = position?.listen('isWithinMaintainScrollAtEndThreshold', tell);
    // It was led here, which may be the end after all.
    if (position && state.farUp.has(placeId)) tell(position.isWithinMaintainScrollAtEndThreshold);
    return () => {
      stop?.();
      clearTimeout(resting);
    };
  }, [list, placeId, led, workspaceNow]);
}

/** Counts a place as out of sight while its list, which opens at its end, is led to a message further up. */
export function useLedUp(placeId: string, led: boolean): void {
  const setFarUp = useWorkspaceValue((workspace) => workspace.setFarUp);
  useEffect(() => {
    if (led) setFarUp(placeId, true);
  }, [placeId, led, setFarUp]);
  useEffect(() => () => setFarUp(placeId, false), [placeId, setFarUp]);
}
