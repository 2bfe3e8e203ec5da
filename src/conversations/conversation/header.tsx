/*
 * Picks the navigation bar for a conversation by its kind and fills in its face, title, subtitle
 * and buttons. Header chooses one of four variants, and each of them reads names, faces and counts
 * from the workspace with useWorkspaceValue. Most taps only report a ConversationSheet value
 * through onSheet, so the owner of the bar decides how a sheet is drawn; going back and opening an
 * agent's own screen are done here directly. The one write is the background switch of agent
 * talks, which sends the change to the server and puts the answer into the workspace.
 */
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { LiveWork } from '#/content/runs/liveWork';
import { liveText } from '#/content/runs/narration';
import type { ConversationRecord } from '#/core/records/conversations';
import type { Member } from '#/core/records/workspace';
import { firstName, plural } from '#/core/text/format';
import { useWorkspaceNow, useWorkspaceValue, type WorkspaceContext } from '#/core/workspace/context';
import { peopleIn } from '#/core/workspace/peopleIn';
import { agentChatSubtitle, isAgentRoom, isWatching } from '#/core/workspace/rules';
import { useBusy } from '#/ui/busy';
import { Avatar } from '#/ui/controls/avatar';
import { IconButton } from '#/ui/controls/button';
import { AgentFace, ConversationFace, facesOf } from '#/ui/faces';
import { NavBar, RoomTitle } from '#/ui/navBar';
import { goBack, openScreen } from '#/ui/navigation';
import { createStyles } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { fonts } from '#/ui/tokens';
import { workRoom } from '../lookup';
import { callableAgents } from '../rules';
import type { ConversationSheet } from './conversationSheets';

interface HeaderProps {
  conversation: ConversationRecord;
  /** The agent of a private agent chat; absent once it was removed. */
  agent: Member | undefined;
  onSheet: (sheet: ConversationSheet) => void;
}

/** The bar over a conversation: what it is, who takes part, and what can be opened from it. */
export function Header({ agent, ...props }: HeaderProps) {
  // agent is split off from the other props because only the private agent chat needs it; the
  // other three variants take HeaderProps without it.
  const { conversation } = props;
  if (conversation.kind === 'agent') return <AgentChatHeader agent={agent} {...props} />;
  // The first match wins, so the order counts: a dm that isAgentRoom accepts gets the agent room
  // bar, and only a dm that it turns down reaches DirectHeader. Whatever is left is drawn as a
  // named room.
  if (isAgentRoom(conversation)) return <AgentRoomHeader {...props} />;
  if (conversation.kind === 'dm') return <DirectHeader {...props} />;
  return <RoomHeader {...props} />;
}

/**
 * Shared by the bars that show a face in front of the title. RoomHeader passes no lead and doesn't
 * use it.
 */
const FACE = 34;

function AgentChatHeader({ conversation, agent, onSheet }: HeaderProps) {
  const workspace = useWorkspaceValue(facesOf);
  // Called before anything depends on agent, because hooks must run in the same order on each
  // render. The hook copes with a missing agent itself, and the bar then shows a "?" face, has no
  // title action and keeps only the history button.
  const sub = useAgentLine(agent, conversation.id);
  return (
    <NavBar
      onBack={goBack}
      onTitle={agent && (() => openScreen(`/agent/${agent.id}`))}
      lead={
        agent ? (
          <AgentFace workspace={workspace} agent={agent} size={FACE} />
        ) : (
          <Avatar kind="agent" name="?" offline size={FACE} />
        )
      }
      title={agent?.displayName ?? 'Removed agent'}
      sub={sub}
      actions={
        <>
          <IconButton icon="history" label="Past conversations" onPress={() => onSheet({ kind: 'past' })} />
          {agent && (
            <IconButton icon="ellipsis" label="Chat options" onPress={() => onSheet({ kind: 'options' })} />
          )}
        </>
      }
    />
  );
}

/** What the agent is doing, or whether it would answer. */
function useAgentLine(agent: Member | undefined, chatId: string): ReactNode {
  // One selector gathers all that the line needs. Without an agent, run, online and computer are
  // undefined and elsewhere is null. elsewhere is set only when the run belongs to a room other
  // than this chat; if workRoom has no name for that room, it becomes "another conversation", so
  // the person still learns that the agent is busy outside this chat.
  const { run, elsewhere, online, computer } = useWorkspaceValue((workspace) => {
    const running = agent && workspace.agentRunning(agent.id);
    return {
      run: running,
      elsewhere:
        running && running.roomId !== chatId
          ? (workRoom(workspace, running.roomId) ?? 'another conversation')
          : null,
      online: agent && workspace.agentOnline(agent.id),
      computer: agent && workspace.agentGateway(agent.id)?.name,
    };
  });
  if (!agent) return 'Removed';
  // A run is checked before online, so an agent at work shows its activity whatever its online
  // state says. A run in this chat reads "Working · …", one in another room "Working in … · …".
  if (run) {
    const where = elsewhere ? `Working in ${elsewhere}` : 'Working';
    return <LiveWork size={12} text={`${where} · ${liveText(run.activity)}`} />;
  }
  // The fallback uses ||, so an empty purpose also turns into "Agent" and leaves no gap between
  // the dots.
  if (online) return `Private · ${agent.agent?.purpose || 'Agent'} · ready`;
  return computer ? `Offline · ${computer}` : 'Offline';
}

function AgentRoomHeader({ conversation, onSheet }: Omit<HeaderProps, 'agent'>) {
  const workspace = useWorkspaceValue(facesOf);
  const title = useWorkspaceValue(({ conversationTitle }) => conversationTitle(conversation));
  // Decides two things below: an agent_chat gets the subtitle with its agent count and the
  // background button, while other agent rooms get the sentence that names the owners and no
  // button.
  const talk = conversation.purpose === 'agent_chat';
  const { me, member } = workspace;
  // The viewer is taken out because the subtitle says "Your agents" for them. With members me, Ana
  // and Ben, owners becomes "Ana & Ben".
  const others = conversation.memberIds.filter((id) => id !== me.id);
  const owners = others.map((id) => firstName(member(id)?.displayName)).join(' & ');
  return (
    <NavBar
      onBack={goBack}
      onTitle={() => onSheet({ kind: 'info' })}
      lead={<ConversationFace workspace={workspace} conversation={conversation} size={FACE} />}
      title={title}
      sub={
        talk
          ? agentChatSubtitle(conversation.agents?.length ?? 0, isWatching(conversation))
          : `Your agents and ${owners}'s ask each other here`
      }
      actions={talk && <BackgroundButton conversation={conversation} />}
    />
  );
}

function DirectHeader({ conversation, onSheet }: Omit<HeaderProps, 'agent'>) {
  const workspace = useWorkspaceValue(facesOf);
  const title = useWorkspaceValue(({ conversationTitle }) => conversationTitle(conversation));
  // Agents that the workspace doesn't know and hidden ones are dropped before the names are taken.
  // If none remains, or the conversation has no agents at all, the subtitle falls back to plain.
  const agents = (conversation.agents ?? [])
    .map(({ memberId }) => workspace.member(memberId))
    .filter((member) => member && !member.hidden)
    .map((member) => member?.displayName);
  // Two members make a direct message, three or more a group. The distinction shows only while no
  // agent is named, since the agent names replace this text.
  const group = conversation.memberIds.length > 2;
  const plain = group ? 'Group · private' : 'Direct message';
  return (
    <NavBar
      onBack={goBack}
      onTitle={() => onSheet({ kind: 'info' })}
      lead={<ConversationFace workspace={workspace} conversation={conversation} size={FACE} />}
      title={title}
      sub={agents.length > 0 ? `with ${agents.join(', ')} · private` : plain}
      actions={
        <IconButton icon="agent" label="Bring in an agent" onPress={() => onSheet({ kind: 'bring' })} />
      }
    />
  );
}

function RoomHeader({ conversation, onSheet }: Omit<HeaderProps, 'agent'>) {
  const count = useWorkspaceValue((workspace) => countOf(conversation, workspace));
  // filter(Boolean) drops a missing topic and the false of a public room, so no stray dots appear.
  // A private room with the topic "Launch" reads "Launch · Private · " followed by the count; a
  // public room without a topic shows the count alone.
  return (
    <NavBar
      onBack={goBack}
      onTitle={() => onSheet({ kind: 'info' })}
      title={<RoomTitle name={conversation.name ?? ''} locked={conversation.private} />}
      sub={[conversation.topic, conversation.private && 'Private', count].filter(Boolean).join(' · ')}
      actions={
        <>
          <PinButton
            count={conversation.pinCount ?? 0}
            onPress={() => onSheet({ kind: 'info', tab: 'pins' })}
          />
          <IconButton
            icon="users"
            label="Members"
            onPress={() => onSheet({ kind: 'info', tab: 'members' })}
          />
        </>
      }
    />
  );
}

/** In a public room every agent that the person can use may be called; in a private one only its own. */
function countOf(room: ConversationRecord, workspace: WorkspaceContext): string {
  const helpers = room.private ? (room.agents?.length ?? 0) : callableAgents(workspace).length;
  // People are listed in any case, agents only when there are some: with helpers at 0 the spread
  // adds nothing, and the text has no comma.
  return [
    plural(peopleIn(workspace, room), 'person', 'people'),
    ...(helpers ? [plural(helpers, 'agent')] : []),
  ].join(', ');
}

/**
 * The badge appears only above zero. It is hidden from screen readers because the button's label
 * already carries the number: a count of 3 is read as "Pinned, 3".
 */
function PinButton({ count, onPress }: { count: number; onPress: () => void }) {
  const styles = useStyles();
  return (
    <View>
      <IconButton icon="pin" label={count ? `Pinned, ${count}` : 'Pinned'} onPress={onPress} />
      {count > 0 && (
        <View aria-hidden style={styles.pins}>
          <Text style={styles.pinCount}>{count}</Text>
        </View>
      )}
    </View>
  );
}

/** Keeps what agents say to each other out of the lists of the program that their sessions run in. */
function BackgroundButton({ conversation }: { conversation: ConversationRecord }) {
  // Returns a function that toggle calls, so api and upsertConversation are looked up at the
  // moment of the tap and not at render.
  const workspaceNow = useWorkspaceNow();
  const toast = useToast();
  const { busy, run } = useBusy();
  const background = Boolean(conversation.background);

  // The message follows from the state that is being left: with background true the tap switches
  // it off, so the "Back to normal" text is chosen and false is sent.
  const toggle = async () => {
    const done = background
      ? 'Back to normal: its agents keep sessions again, which Claude Desktop lists.'
      : 'Kept in the background: from the next message its agents leave no sessions in Claude Desktop.';
    const { api, upsertConversation } = workspaceNow();
    // upsertConversation receives the pending request itself, and awaiting it holds back the
    // toast. If the request fails, this line throws, the success text is skipped, and the error
    // goes to run, which was given the text for failures.
    await upsertConversation(api.setChatBackground(conversation.id, !background));
    toast.show(done);
  };

  return (
    <IconButton
      icon={background ? 'eye-off' : 'eye'}
      label={background ? 'Background conversation: on' : 'Keep this conversation in the background'}
      disabled={busy}
      onPress={() => run(toggle, "Couldn't change it.")}
    />
  );
}

/**
 * With a minimum width of 16 and a radius of 8, a one-digit badge is a circle; longer numbers
 * widen it into a pill through the padding. pointerEvents is none because the badge lies over the
 * button's corner and must let taps through to it.
 */
const useStyles = createStyles((c) => ({
  pins: {
    position: 'absolute',
    top: 2,
    right: 2,
    minWidth: 16,
    height: 16,
    paddingHorizontal: 4,
    borderRadius: 8,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: c.textStrong,
    pointerEvents: 'none',
  },
  pinCount: { fontFamily: fonts.sans, fontSize: 10, fontWeight: '700', color: c.surfaceRoom },
}));
