/*
 * Fills the place of a conversation without messages with a greeting that depends on its kind.
 * Empty picks one of three variants, and each hands its title, text and extras to Beginning, which
 * sets the common layout. A direct message offers a button to bring in an agent, a room explains
 * how to call on one, and an agent chat offers starters whose text goes to `onSend` when pressed.
 */
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import type { ConversationRecord } from '#/core/records/conversations';
import type { Member } from '#/core/records/workspace';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Avatar } from '#/ui/controls/avatar';
import { Button } from '#/ui/controls/button';
import { AgentFace, facesOf, PersonFace } from '#/ui/faces';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, serif, type } from '#/ui/tokens';

/**
 * Shown when the agent brings no starters of its own. The texts also serve as React keys, so they
 * have to differ from each other.
 */
const STARTERS = [
  'What can you help me with?',
  'Catch me up on what the team talked about this week',
  'What do you remember about how we work?',
];

interface EmptyProps {
  conversation: ConversationRecord;
  agent: Member | undefined;
  readOnly: boolean;
  onSend: (text: string) => void;
  onBring: () => void;
}

/** Stands where a conversation has no messages yet. */
export function Empty({ conversation, agent, readOnly, onSend, onBring }: EmptyProps) {
  // Each variant is a component of its own, so its hooks run only where they are needed and this
  // choice can return early. Any kind other than 'agent' and 'dm' is treated as a room.
  if (conversation.kind === 'agent') return <EmptyChat agent={agent} readOnly={readOnly} onSend={onSend} />;
  if (conversation.kind === 'dm') return <EmptyDirect conversation={conversation} onBring={onBring} />;
  return <EmptyRoom room={conversation} />;
}

function EmptyDirect({ conversation, onBring }: Pick<EmptyProps, 'conversation' | 'onBring'>) {
  const styles = useStyles();
  const title = useWorkspaceValue(({ conversationTitle }) => conversationTitle(conversation));
  const others = useWorkspaceValue(({ dmOthers }) => dmOthers(conversation));
  return (
    <Beginning
      lead={
        <View style={styles.faces}>
          {others.map((member) => (
            <PersonFace key={member.id} member={member} size={44} />
          ))}
        </View>
      }
      title={<Text style={styles.titleSmall}>{`This is your conversation with ${title}.`}</Text>}
      text="Only the people here can see it. Bring in an agent when you want help, and choose how much it can read."
    >
      <Button variant="secondary" size="sm" icon="agent" onPress={onBring}>
        Bring in an agent
      </Button>
    </Beginning>
  );
}

function EmptyRoom({ room }: { room: ConversationRecord }) {
  const styles = useStyles();
  // One full stop at the end is cut before another is added, so "Hosting" and "Hosting." both come
  // out as "Hosting." with a space before the next sentence. Without a topic the text begins with
  // `next`.
  const topic = room.topic ? `${room.topic.replace(/\.$/, '')}. ` : '';
  const next = room.private
    ? "Only the people and agents in it can see it. Add an agent from the room's details, or mention one to bring it in."
    : 'Mention an agent with @ to put it to work here.';
  return (
    <Beginning
      title={<Text style={styles.title}>{`This is the start of #${room.name ?? ''}`}</Text>}
      text={topic + next}
    />
  );
}

function EmptyChat({ agent, readOnly, onSend }: Pick<EmptyProps, 'agent' | 'readOnly' | 'onSend'>) {
  const styles = useStyles();
  const faces = useWorkspaceValue(facesOf);
  // This is the phone's own connection, and it alone disables the starters. While only the agent
  // is offline they stay usable, and the text says that the answer comes later.
  const offline = useWorkspaceValue(({ connection }) => connection === 'offline');
  const name = agent?.displayName ?? 'This agent';
  // An agent that isn't known counts as offline here. The sentence starts with a space because it
  // is appended straight to the text.
  const waits =
    agent && faces.agentOnline(agent.id) ? '' : " Its computer is offline: it answers when it's back.";
  // Testing the length makes an empty list fall back to the general starters too, not just a
  // missing one.
  const starters = agent?.agent?.starters?.length ? agent.agent.starters : STARTERS;
  return (
    <Beginning
      lead={
        agent ? (
          <AgentFace workspace={faces} agent={agent} size={56} />
        ) : (
          <Avatar kind="agent" name="?" offline size={56} />
        )
      }
      title={<Text style={styles.title}>{`Ask ${name} anything.`}</Text>}
      text={`Only you can see this chat. ${name} answers every message, no @ needed, and can read the rooms you're in for context.${waits}`}
    >
      {!readOnly && (
        <View style={styles.starters}>
          {starters.map((starter) => (
            <Starter key={starter} text={starter} disabled={offline} onPress={() => onSend(starter)} />
          ))}
        </View>
      )}
    </Beginning>
  );
}

function Starter({ text, disabled, onPress }: { text: string; disabled: boolean; onPress: () => void }) {
  const { c } = useTheme();
  const styles = useStyles();
  // Later styles override earlier ones, so the pressed colours win over the base ones, while
  // dimming changes nothing but the opacity.
  return (
    <Pressable
      role="button"
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [styles.starter, disabled && styles.dimmed, pressed && styles.starterPressed]}
    >
      <Icon name="agent" size={15} color={c.agentInk} />
      <Text style={styles.starterText}>{text}</Text>
    </Pressable>
  );
}

interface BeginningProps {
  lead?: ReactNode;
  title: ReactNode;
  text: string;
  children?: ReactNode;
}

/**
 * `title` comes as a finished element because the variants use two sizes, while `text` is a plain
 * string that gets the same style for all of them.
 */
function Beginning({ lead, title, text, children }: BeginningProps) {
  const styles = useStyles();
  return (
    <View style={styles.beginning}>
      {lead}
      {title}
      <Text style={styles.text}>{text}</Text>
      {children}
    </View>
  );
}

/**
 * The styles are built from the theme's colours `c`, so components get them through the useStyles
 * hook and not from a fixed constant.
 */
const useStyles = createStyles((c) => ({
  beginning: { gap: 12, paddingHorizontal: 16, paddingTop: 24, paddingBottom: 16 },
  faces: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  title: { ...serif(30, 1.15), color: c.textStrong },
  titleSmall: { ...serif(28, 1.15), color: c.textStrong },
  text: { ...type.body, color: c.textMuted },
  starters: { gap: 8, marginTop: 4 },
  starter: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: 48,
    paddingVertical: 10,
    paddingHorizontal: 14,
    borderWidth: 1,
    borderRadius: 14,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
  },
  starterPressed: { borderColor: c.agentLine, backgroundColor: c.agentWash },
  starterText: { flex: 1, fontFamily: fonts.sans, fontSize: 15, lineHeight: 20, color: c.textBody },
  dimmed: { opacity: 0.4 },
}));
