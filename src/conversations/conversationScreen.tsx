import { useIsFocused, useLocalSearchParams } from 'expo-router';
import { useEffect, useRef, useState } from 'react';
import { Text, View } from 'react-native';
import { useLoaded } from '#/core/loaded';
import type { ConversationRecord } from '#/core/records/conversations';
import { safeId } from '#/core/server/ids';
import { useWorkspaceValue } from '#/core/workspace/context';
import { takeLeaving } from '#/core/workspace/leaving';
import { ConnectionBanner } from '#/ui/connectionBanner';
import { NavBar } from '#/ui/navBar';
import { goBack } from '#/ui/navigation';
import { createStyles } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { serif, type } from '#/ui/tokens';
import { ConversationView } from './conversation/conversationView';
import { findConversation } from './lookup';

type Parameters = Partial<Record<'id' | 'draft' | 'message' | 'share', string>>;

export function ConversationScreen() {
  const { id, ...parameters } = useLocalSearchParams<Parameters>();
  return <ConversationOfId key={id} id={safeId(id)} {...parameters} />;
}

interface ConversationOfIdProps extends Omit<Parameters, 'id'> {
  id: string | null;
}

function ConversationOfId({ id, draft, message, share }: ConversationOfIdProps) {
  const conversation = useWorkspaceValue((workspace) => (id ? findConversation(workspace, id) : undefined));
  const wasShown = useFarewell(conversation);
  if (!conversation) return wasShown ? null : <Missing />;
  return (
    <ConversationView
      conversation={conversation}
      draft={draft}
      messageId={safeId(message)}
      sharedFileId={safeId(share)}
    />
  );
}

/**
 * Tells the person that a conversation they had on screen isn't theirs anymore, and leads back. Another
 * screen may cover this one: then both wait until it is in front again. Answers whether it was shown.
 */
function useFarewell(conversation: ConversationRecord | undefined): boolean {
  const focused = useIsFocused();
  const toast = useToast();
  const last = useRef<ConversationRecord>(null);
  const [wasShown, setWasShown] = useState(false);
  if (conversation && !wasShown) setWasShown(true);

  useEffect(() => {
    if (conversation) last.current = conversation;
    else if (last.current && focused) {
      const { id, kind, name } = last.current;
      last.current = null;
      const place = kind === 'room' ? `#${name}` : 'this conversation';
      const how = takeLeaving(id);
      // Whoever deleted it says so where that was done.
      if (!how) toast.fail(`You're no longer in ${place}`);
      else if (how !== 'deleted') toast.show(`You left ${place}`);
      goBack();
    }
  }, [conversation, focused, toast]);

  return wasShown;
}

/** The workspace may only not have heard of it yet: nothing is claimed before the server has answered. */
function Missing() {
  const styles = useStyles();
  const { reload, connection, retryNow } = useWorkspaceValue((workspace) => ({
    reload: workspace.reload,
    connection: workspace.connection,
    retryNow: workspace.retryNow,
  }));
  const { current: asked } = useLoaded('workspace', reload);

  return (
    <View style={styles.screen}>
      <NavBar title="" onBack={goBack} />
      <ConnectionBanner state={connection} onRetry={retryNow} />
      <View style={styles.missing}>
        <Text style={styles.line}>{asked ? "This conversation isn't available." : 'Opening…'}</Text>
        {asked && <Text style={styles.detail}>You may have left it, or it was removed.</Text>}
      </View>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  screen: { flex: 1 },
  missing: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 8, padding: 24 },
  line: { ...serif(24, 1.15), textAlign: 'center', color: c.textStrong },
  detail: { ...type.small, textAlign: 'center', color: c.textMuted },
}));
