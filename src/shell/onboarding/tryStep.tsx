/*
 * Ends the setup by offering to post a first message that mentions the new agent. Sending looks up
 * a room, posts there and opens the app at that room; skipping opens the app without posting. Both
 * end in `setup.finish`, which closes the onboarding.
 */
import { Text, View } from 'react-native';
import { Button } from '#/ui/controls/button';
import { AgentMark } from '#/ui/glyphs';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';
import type { Setup } from './setup';
import { StepPage } from './stepPage';

export function TryStep({ setup }: { setup: Setup }) {
  const { c } = useTheme();
  const styles = useStyles();
  const { api, answers, workspace } = setup;
  const { agent } = answers;
  // Used for the bubble and for the post, so the person sees exactly what will be sent.
  const greeting = `@${agent?.handle} what can you help us with?`;

  // `finish` comes last, so a failed request leaves the person here to try again or skip.
  async function send() {
    const rooms = (await api.conversations()).filter(({ kind }) => kind === 'room');
    // Falls back to the first room: "design" and "general" give "general", "design" and "ops" give
    // "design". Without any room nothing is posted, and `finish` opens the app at home.
    const room = rooms.find(({ name }) => name === 'general') ?? rooms[0];
    if (room && agent) await api.postMessage(room.id, greeting);
    setup.finish(room?.id);
  }

  return (
    <StepPage
      setup={setup}
      eyebrow="Try it"
      heading={`Say hi to ${agent?.displayName ?? 'your agent'}.`}
      lead="Mention it once. It works on your computer and answers in the thread."
      foot={
        <>
          <Button full size="lg" variant="agent" busy={setup.busy} onPress={() => setup.run(send)}>
            Send it
          </Button>
          <Button full variant="ghost" onPress={() => setup.finish()}>
            {`Skip and open ${workspace?.name || 'Wickloft'}`}
          </Button>
        </>
      }
    >
      <View style={styles.bubble}>
        <AgentMark size={18} color={c.agentInk} />
        <Text style={styles.words}>{greeting}</Text>
      </View>
    </StepPage>
  );
}

const useStyles = createStyles((c) => ({
  bubble: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 16,
    borderWidth: 1,
    borderRadius: 18,
    borderColor: c.agentLine,
    backgroundColor: c.agentWash,
  },
  words: { ...type.bodyLg, flex: 1, color: c.textBody },
}));
