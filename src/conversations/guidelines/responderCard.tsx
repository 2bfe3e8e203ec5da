/*
 * Draws two radio choices for a room: agents answer only when mentioned, or one chosen agent
 * answers by itself. The room record decides which agent is set, while the card keeps the shown
 * choice in local state, so a person can open the agent list before anything is saved.
 * ResponderCard builds the list of agents and passes each pick to useResponder, which sends it,
 * stores the returned room and shows a toast. When the room's agent changes, from here or
 * elsewhere, the local choice is derived from it again.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import type { ConversationRecord } from '#/core/records/conversations';
import type { Member } from '#/core/records/workspace';
import { firstName } from '#/core/text/format';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { memberOption } from '#/ui/choices';
import { Avatar } from '#/ui/controls/avatar';
import { Choice } from '#/ui/controls/choice';
import { ActionList } from '#/ui/controls/lists';
import { Spinner } from '#/ui/controls/marks';
import { Label } from '#/ui/controls/text';
import { Icon } from '#/ui/icon';
import { PickField } from '#/ui/pickField';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { fonts, type } from '#/ui/tokens';
import { useGuidelinesApi } from './api';
import { answerCandidates } from './rules';

/**
 * The choice on screen, which can be ahead of the room: 'default' also holds while no agent has
 * been picked yet.
 */
type Mode = 'mentions' | 'default';

/** Whether agents answer in a room only when they are mentioned, or one of them by itself. */
export function ResponderCard({ room }: { room: ConversationRecord }) {
  const styles = useStyles();
  const { member, agents, canUseAgent } = useWorkspaceValue((workspace) => ({
    member: workspace.member,
    agents: workspace.agents,
    canUseAgent: workspace.canUseAgent,
  }));
  const current = member(room.answerAgentId);
  const candidates = answerCandidates(room, agents, canUseAgent);
  // An agent that is set but is no longer a candidate still has to show as the chosen one, so it
  // goes first: with candidates [a, b] and c set, the list is [c, a, b]. The check compares object
  // references, so it relies on member() and agents giving the same object for one agent.
  // Otherwise that agent would appear twice under one key.
  const listed = current && !candidates.includes(current) ? [current, ...candidates] : candidates;
  const { mode, setMode, busy, apply } = useResponder(room);

  // The choice moves at once, and a request follows only if there is an agent to remove. In a room
  // without one, this just closes the agent list again.
  const onlyMentions = () => {
    if (busy) return;
    setMode('mentions');
    if (room.answerAgentId) apply(null);
  };
  const byDefault = () => {
    if (busy) return;
    setMode('default');
    // With exactly one candidate there is nothing to pick, so it is applied straight away. With
    // two or more, only the list opens and the room stays as it is until a pick. An agent that is
    // already set is left alone.
    const [only, ...others] = candidates;
    if (!room.answerAgentId && only && others.length === 0) apply(only.id);
  };

  return (
    <View role="radiogroup" aria-label="How agents respond">
      <Label>How agents respond</Label>
      <View style={styles.choices}>
        <Choice
          on={mode === 'mentions'}
          label="Only when mentioned"
          detail="An agent answers when someone @mentions it."
          onPress={onlyMentions}
        />
        <Choice
          on={mode === 'default'}
          label="A default agent answers"
          detail="It answers messages that don't mention anyone, and replies in threads it started. People's messages only."
          disabled={listed.length === 0}
          onPress={byDefault}
        />
        {mode === 'default' && listed.length > 0 && (
          <PickField
            title="Which agent"
            otherwise="Pick an agent…"
            value={room.answerAgentId}
            options={listed.map(memberOption)}
            onPick={apply}
          >
            <ActionList>
              {listed.map((agent) => (
                <AgentRow
                  key={agent.id}
                  agent={agent}
                  chosen={agent.id === room.answerAgentId}
                  busy={busy}
                  onPress={() => apply(agent.id)}
                />
              ))}
            </ActionList>
          </PickField>
        )}
      </View>
      <Text style={styles.closing}>
        {closingLine({
          room,
          mode,
          anyone: listed.length > 0,
          current,
          usable: !current || canUseAgent(current),
        })}
      </Text>
    </View>
  );
}

/** The choice that the card shows, which changes when the room does, and a way to change the room. */
function useResponder(room: ConversationRecord) {
  const toast = useToast();
  const { setResponder } = useGuidelinesApi();
  const workspaceNow = useWorkspaceNow();
  const { busy, run } = useBusy();

  // A missing id and null become one value, so a record that goes from one to the other doesn't
  // count as changed and reset the choice.
  const answerAgentId = room.answerAgentId ?? null;
  const ofRoom = { answerAgentId, mode: answerAgentId ? 'default' : 'mentions' } as const;
  // The mode is stored with the agent id it was chosen under. After "A default agent answers" in a
  // room without an agent it is { null, 'default' }; once the room has agent a1, null no longer
  // matches and the state becomes { a1, 'default' }.
  const [shown, setShown] = useState<{ answerAgentId: string | null; mode: Mode }>(ofRoom);
  // Setting state while rendering makes React render again before it shows the outdated choice.
  // The condition ends this after one extra pass, as ofRoom carries the id that is compared.
  if (shown.answerAgentId !== answerAgentId) setShown(ofRoom);

  // The workspace is read when the change starts, not when the card was drawn. The agent is looked
  // up before the request, and the toast's wording depends on whether one was found.
  const change = async (agentId: string | null) => {
    const { member, upsertConversation } = workspaceNow();
    const agent = member(agentId);
    try {
      await upsertConversation(setResponder(room.id, agentId));
    } catch (error) {
      // The choice was moved before the request, so a failure puts it back to what the room held
      // when the change began. The error is thrown on so that run gets it together with its
      // message, and the success toast is skipped.
      setShown(ofRoom);
      throw error;
    }
    toast.show(
      agent
        ? `${agent.displayName} answers in #${room.name} now`
        : `Agents in #${room.name} answer only when mentioned`,
    );
  };
  const apply = (agentId: string | null) => run(() => change(agentId), "Couldn't change it.");

  return { mode: shown.mode, setMode: (mode: Mode) => setShown({ answerAgentId, mode }), busy, apply };
}

interface AgentRowProps {
  agent: Member;
  chosen: boolean;
  /**
   * A change to the room is under way, whichever row started it.
   */
  busy: boolean;
  onPress: () => void;
}

function AgentRow({ agent, chosen, busy, onPress }: AgentRowProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const { own, owner, online } = useWorkspaceValue(({ me, member, agentOnline }) => ({
    own: agent.agent?.ownerMemberId === me.id,
    owner: member(agent.agent?.ownerMemberId)?.displayName,
    online: agentOnline(agent.id),
  }));
  // The row stays pressable, so this is what stops a second request during a change, or one that
  // sets the same agent again. The check mark follows the room and not the press: until the room
  // changes, the rows that aren't chosen show a spinner.
  const choose = () => {
    if (!chosen && !busy) onPress();
  };
  return (
    <Pressable
      role="radio"
      aria-checked={chosen}
      onPress={choose}
      style={({ pressed }) => [styles.agent, pressed && styles.pressed]}
    >
      <Avatar kind="agent" name={agent.displayName} size={30} offline={!online} />
      <View style={styles.names}>
        <Text numberOfLines={1} style={styles.name}>
          {agent.displayName}
        </Text>
        <Text numberOfLines={1} style={styles.handle}>
          @{agent.handle}
          {owner && !own && ` · ${firstName(owner)}'s`}
        </Text>
      </View>
      {chosen ? <Icon name="check" size={18} color={c.textStrong} /> : busy && <Spinner size={14} />}
    </Pressable>
  );
}

interface Closing {
  room: ConversationRecord;
  mode: Mode;
  /** Some agent could answer here. */
  anyone: boolean;
  current: Member | undefined;
  /** The person may use the current agent. */
  usable: boolean;
}

/**
 * The first case that fits wins. Having no agent at all comes before everything else, and a
 * current agent that the person can't use comes before the advice for either mode, since that
 * advice would mislead them.
 */
function closingLine({ room, mode, anyone, current, usable }: Closing): string {
  if (!anyone) {
    return room.private
      ? 'Add an agent to this room first: in a private room, only agents in it can answer.'
      : 'No agent is shared with you yet.';
  }
  if (current && !usable) {
    return `${current.displayName} isn't shared with you, so it won't answer your messages here. Mention another agent instead.`;
  }
  return mode === 'default'
    ? "Its owner's sharing and approval settings still apply to everyone who posts."
    : 'Mention an agent with @ to put it to work here.';
}

const useStyles = createStyles((c) => ({
  choices: { gap: 8 },
  closing: { ...type.small, color: c.textMuted, marginTop: 10, marginHorizontal: 2 },
  agent: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 52,
    paddingVertical: 8,
    paddingHorizontal: 14,
  },
  pressed: { backgroundColor: c.surfaceHover },
  names: { flex: 1, gap: 2 },
  name: { fontFamily: fonts.sans, fontSize: 15, lineHeight: 19, fontWeight: '600', color: c.textStrong },
  handle: { ...type.meta, color: c.textFaint },
}));
