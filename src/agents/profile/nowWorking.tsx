/*
 * Shows a run as a line that names its conversation and opens the run, with the run's ticket
 * below. The conversation is looked up by the run's room id and may be missing from the workspace
 * state, so naming and opening both get the result as it is, undefined included.
 */
import { Text, View } from 'react-native';
import { openRun } from '#/activity/agentWork/openRun';
import { RunTicket } from '#/content/runs/runTicket';
import type { ConversationRecord } from '#/core/records/conversations';
import type { Run } from '#/core/records/runs';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts } from '#/ui/tokens';

/** What the agent is working on, and the way there. */
export function NowWorking({ run }: { run: Run }) {
  const { c } = useTheme();
  const styles = useStyles();
  const conversation = useWorkspaceValue(({ state }) => state.conversations.get(run.roomId));
  const place = useWorkspaceValue(({ conversationTitle }) => placeOf(conversation, conversationTitle));
  // Keyed by the run's id, the ticket starts afresh when another run takes its place, and no state
  // of the earlier one carries over.
  return (
    <View style={styles.block}>
      <Pressable
        role="button"
        onPress={() => openRun(run, conversation)}
        style={({ pressed }) => [styles.line, pressed && styles.pressed]}
      >
        <Text numberOfLines={1} style={styles.place}>
          Now in {place}
        </Text>
        <Text style={styles.open}>Open</Text>
        <Icon name="chevron-right" size={16} color={c.textMuted} />
      </Pressable>
      <RunTicket key={run.id} run={run} />
    </View>
  );
}

/** Names a conversation, also for a viewer who isn't in it. */
export function placeOf(
  conversation: ConversationRecord | undefined,
  titleOf: (conversation: ConversationRecord) => string,
): string {
  // Without a record there is neither a kind nor a title to go by, so the line above reads "Now in
  // a conversation".
  if (!conversation) return 'a conversation';
  // A room named `dev` becomes `#dev`; for other kinds the caller's titleOf finds the words.
  return conversation.kind === 'room' ? `#${conversation.name}` : titleOf(conversation);
}

const useStyles = createStyles((c) => ({
  block: { alignSelf: 'stretch', gap: 4, marginTop: 16 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 4, minHeight: 40 },
  pressed: { opacity: 0.6 },
  place: { flex: 1, fontFamily: fonts.sans, fontSize: 14, fontWeight: '600', color: c.textStrong },
  open: { fontFamily: fonts.sans, fontSize: 13.5, fontWeight: '500', color: c.textMuted },
}));
