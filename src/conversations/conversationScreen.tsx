/*
 * Turns the route's parameters into an open conversation, or into a placeholder while it can't be
 * shown. The ids from the route pass through safeId before use, and the draft is handed on as it
 * is. ConversationOfId looks the conversation up; if it isn't there, Missing starts a search for
 * it and offers a way back and a retry of the connection.
 */
import { useLocalSearchParams } from 'expo-router';
import { Text, View } from 'react-native';
import { safeId } from '#/core/server/ids';
import { useWorkspaceValue } from '#/core/workspace/context';
import { ConnectionBanner } from '#/ui/connectionBanner';
import { NavBar } from '#/ui/navBar';
import { goBack } from '#/ui/navigation';
import { createStyles } from '#/ui/theme';
import { serif, type } from '#/ui/tokens';
import { ConversationView } from './conversation/conversationView';
import { useConversationSearch } from './conversationSearch';
import { useFarewell } from './farewell';
import { useConversation } from './lookup';

type Parameters = Partial<Record<'id' | 'draft' | 'message' | 'share', string>>;

export function ConversationScreen() {
  const { id, ...parameters } = useLocalSearchParams<Parameters>();
  // The key makes React build a fresh screen when the id changes, so no state of one conversation
  // carries over to the next.
  return <ConversationOfId key={id} id={safeId(id)} {...parameters} />;
}

interface ConversationOfIdProps extends Omit<Parameters, 'id'> {
  id: string | null;
}

function ConversationOfId({ id, draft, message, share }: ConversationOfIdProps) {
  const conversation = useConversation(id);
  // Must stay above the return below, since hooks run on each render. When it answers true for a
  // conversation that is gone, the screen stays blank and Missing isn't mounted, so no search
  // starts.
  const wasShown = useFarewell(conversation);
  if (!conversation) return wasShown ? null : <Missing id={id} />;
  return (
    <ConversationView
      conversation={conversation}
      draft={draft}
      messageId={safeId(message)}
      sharedFileId={safeId(share)}
    />
  );
}

/** The phone may only not know this conversation yet: nothing is claimed before the server has answered. */
function Missing({ id }: { id: string | null }) {
  const styles = useStyles();
  const { connection, retryNow } = useWorkspaceValue((workspace) => ({
    connection: workspace.connection,
    retryNow: workspace.retryNow,
  }));
  // The hook stands on the left so that || can't skip it. It answers false for a null id, hence
  // the second test: an unusable id counts as missing at once, without waiting for the server.
  const missing = useConversationSearch(id) || id === null;

  return (
    <View style={styles.screen}>
      <NavBar title="" onBack={goBack} />
      <ConnectionBanner state={connection} onRetry={retryNow} />
      <View style={styles.missing}>
        <Text style={styles.line}>{missing ? "This conversation isn't available." : 'Opening…'}</Text>
        {missing && <Text style={styles.detail}>You may have left it, or it was removed.</Text>}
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
