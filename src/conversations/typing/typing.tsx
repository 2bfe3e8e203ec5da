/*
 * Sends one's own typing to a conversation or thread, and shows who else types there. Keys go to a
 * sender made for the place on screen, while workspace events fill a map of typists that a timer
 * thins out again. The map's ids become names, and the names one line of text. Both directions
 * rest while there is no room or no connection.
 */
import { useEffect, useRef, useState } from 'react';
import { Text, View } from 'react-native';
import { onAcceptedEvent, onWorkspaceEvent } from '#/core/workspace/buses';
import { useWorkspaceValue } from '#/core/workspace/context';
import { onForeground } from '#/platform/appState';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { applyTyping, stillTyping, type Typists, typingLabel, typingSender } from './signals';

const SWEEP_MS = 1000;
const NOBODY: Typists = new Map();

/** Tells the others in a conversation or a thread of one's own typing, and who of them types there. */
export function useConversationTyping(roomId: string | undefined, rootId: string | null = null) {
  const { online, setTyping } = useWorkspaceValue((workspace) => ({
    online: workspace.connection === 'online',
    setTyping: workspace.setTyping,
  }));
  const typists = useTypists(online ? roomId : undefined, rootId);
  const names = useWorkspaceValue(({ member }) =>
    [...typists.keys()].flatMap((id) => {
      const typist = member(id);
      // `flatMap` takes a string as one name and an empty array as none, so unknown members and
      // those who aren't human are left out.
      return typist?.kind === 'human' ? typist.displayName : [];
    }),
  );

  const sender = useRef<ReturnType<typeof typingSender>>(null);
  useEffect(() => {
    if (!roomId || !online) return;
    // The sender is bound to this place, so the cleanup below ends typing in the old conversation,
    // not in the new one.
    const own = typingSender((typing) => setTyping(roomId, rootId, typing));
    sender.current = own;
    // Leaving the app ends typing at once instead of after the idle time.
    const unwatch = onForeground((active) => !active && own.stop());
    return () => {
      unwatch();
      own.stop();
      sender.current = null;
    };
  }, [roomId, rootId, online, setTyping]);

  return { onTyping: (typing: boolean) => sender.current?.update(typing), names };
}

/** The members who type in a place. Without `roomId` it is nobody, as while the phone is offline. */
function useTypists(roomId: string | undefined, rootId: string | null): Typists {
  const [typists, setTypists] = useState(NOBODY);
  const meId = useWorkspaceValue((workspace) => workspace.me.id);

  useEffect(() => {
    if (!roomId) return;
    const apply = (memberId: string, typing: boolean) =>
      setTypists((now) => applyTyping(now, memberId, typing, Date.now()));
    const stops = [
      onAcceptedEvent((event) => {
        if (event.type !== 'conversation.typing' || event.memberId === meId) return;
        if (event.roomId === roomId && event.parentId === rootId) apply(event.memberId, event.typing);
      }),
      onWorkspaceEvent((event) => {
        if (event.type !== 'message.created') return;
        const { message } = event;
        // A message may lack `parentId`, and undefined would not equal the null that stands for
        // the conversation itself.
        const here = message.roomId === roomId && (message.parentId ?? null) === rootId;
        // A message ends its author's typing without waiting for the expiry.
        if (here && message.authorMemberId) apply(message.authorMemberId, false);
      }),
    ];
    // Expiry takes effect at the next sweep: a sign at 0 may stay until about 8000. A sweep that
    // removes nobody returns the same map, so nothing is drawn.
    const sweep = setInterval(() => setTypists((now) => stillTyping(now, Date.now())), SWEEP_MS);
    return () => {
      for (const stop of stops) stop();
      clearInterval(sweep);
      // Otherwise the names from one place would show in the next until they expired.
      setTypists(NOBODY);
    };
  }, [roomId, rootId, meId]);

  return typists;
}

export function TypingIndicator({ names }: { names: string[] }) {
  const styles = useStyles();
  const label = typingLabel(names);
  if (!label) return null;
  return (
    <View aria-live="polite" style={styles.line}>
      <Text accessibilityRole="text" numberOfLines={1} style={styles.words}>
        {label}…
      </Text>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  line: { paddingHorizontal: 16, paddingVertical: 4 },
  words: { ...type.meta, color: c.textMuted },
}));
