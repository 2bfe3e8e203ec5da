import { router, useNavigation, useNavigationContainerRef } from 'expo-router';
import { useEffect } from 'react';
import { Keyboard } from 'react-native';
import type { ConversationRecord } from '#/core/records/conversations';
import type { Member } from '#/core/records/workspace';
import { query } from '#/core/server/calls';
import { safeEncodedId } from '#/core/server/ids';
import type { WorkspaceContext } from '#/core/workspace/context';
import { forgetOpening, isOpening } from '#/platform/opening';
import { goneOn, openAfter } from './goingOn';

/** Goes back, or home from a screen that was opened from outside. */
export function goBack() {
  forgetOpening();
  Keyboard.dismiss();
  if (router.canGoBack()) router.back();
  else router.replace('/home');
}

/** Goes back from the caller's screen, unless the person has already left it. */
export function useLeave(): () => void {
  const navigation = useNavigation();
  return () => {
    if (navigation.isFocused()) goBack();
  };
}

/** Whether the screen that was opened last has come. */
let shown = false;

/** Opens a screen once, however often it is tapped. */
export function openScreen(path: string) {
  if (isOpening(path)) return;
  shown = false;
  // If a phone takes away a field that has the keyboard, the keyboard goes to the first field of the next
  // screen.
  Keyboard.dismiss();
  router.push(path);
}

/**
 * Follows every change of the screen, by the app, the phone's back key or the browser's. Once the person has
 * come back from a screen, the next tap opens it again, however soon: it doesn't count as a second tap.
 */
export function useScreensFollowed() {
  const navigation = useNavigationContainerRef();
  useEffect(() => {
    // A browser's way back may begin all screens anew.
    forgetOpening();
    goneOn();
    const screenNow = () => (navigation.getCurrentRoute() as { key: string } | undefined)?.key;
    let last = screenNow();
    return navigation.addListener('state', () => {
      const now = screenNow();
      if (now === last) return;
      last = now;
      goneOn();
      if (shown) forgetOpening();
      shown = true;
    });
  }, [navigation]);
}

/** Opens a conversation, with a text in its composer or at one of its messages. */
export function openConversation(id: string, { draft, message }: { draft?: string; message?: string } = {}) {
  openScreen(`/room/${id}${query({ draft, message })}`);
}

/** Opens a thread, at one of its replies or with its composer waiting for someone's name. */
export function openThread(
  room: string,
  rootId: string,
  { mention, message }: { mention?: boolean; message?: string } = {},
) {
  openScreen(`/thread/${rootId}${query({ room, mention, message })}`);
}

/** Shows a message where it was written: in its thread, or else in its conversation. */
export function openMessage(roomId: string, message: string, parentId: string | null | undefined) {
  if (parentId) openThread(roomId, parentId, { message });
  else openConversation(roomId, { message });
}

/** Opens a task. The id may come from a message and be anything: if it can't be a task's, nothing opens. */
export function openTask(id: unknown) {
  const known = safeEncodedId(id);
  if (known) openScreen(`/todos/${encodeURIComponent(known)}`);
}

/** Opens a conversation that the server has to make or let the person into first. */
export async function openComing(
  { upsertConversation }: Pick<WorkspaceContext, 'upsertConversation'>,
  coming: Promise<ConversationRecord>,
): Promise<void> {
  const known = async () => {
    await upsertConversation(coming);
    return coming;
  };
  await openAfter(known(), ({ id }) => openConversation(id));
}

/** Opens the person's private chat with an agent, which the server makes when there is none. */
export async function openAgentChat(workspace: WorkspaceContext, agentId: string): Promise<void> {
  const known = workspace.agentChat(agentId);
  if (known) openConversation(known.id);
  else await openComing(workspace, workspace.api.agentChat(agentId));
}

/** The address of a member's profile. */
export function profilePath({ id, kind }: Pick<Member, 'id' | 'kind'>): string {
  return `/${kind === 'agent' ? 'agent' : 'person'}/${id}`;
}

export function openProfileByHandle(workspace: WorkspaceContext, handle: string) {
  const member = workspace.memberByHandle(handle);
  if (member) openScreen(profilePath(member));
}
