import type { LegendListRef } from '@legendapp/list/react-native';
import { useIsFocused } from 'expo-router';
import { type RefObject, useEffect } from 'react';
import { useHoldingPlace } from '#/content/blocks/held';
import { setLookedAt } from '#/core/push/lookedAt';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';

/** How long a list has to rest before its position counts. */
const REST_MS = 150;

let holder: object | null = null;

/**
 * Marks a conversation, or one of its threads, as what the person reads for as long as the calling screen is in
 * front. While an earlier chat with an agent covers the live one, `inPast`, the person doesn't see what is new.
 */
export function useReadingPlace(conversationId: string, rootId: string | null = null, inPast = false): void {
  useHoldingPlace(conversationId);
  const focused = useIsFocused();
  const setActiveConversation = useWorkspaceValue((workspace) => workspace.setActiveConversation);

  useEffect(() => {
    if (!focused || !conversationId) return;
    const self = {};
    holder = self;
    setActiveConversation(conversationId, rootId);
    return () => {
      // A thread that opened over its own conversation holds the mark already, with the same id.
      if (holder !== self) return;
      holder = null;
      setActiveConversation(null);
    };
  }, [focused, conversationId, rootId, setActiveConversation]);

  useEffect(() => {
    if (!focused || !conversationId || inPast) return;
    return setLookedAt(conversationId, rootId);
  }, [focused, conversationId, rootId, inPast]);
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
    // The list was led to a message, which may stand at the end after all.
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
