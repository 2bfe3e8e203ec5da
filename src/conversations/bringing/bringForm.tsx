/*
 * Draws the form in which a person picks an agent, how much of the conversation it may read and,
 * unless the task comes from a waiting message, what it should do. It keeps no state of its own:
 * the candidates, the selected agent and the form come in as the result of useBringing, and
 * changes go back through `form.set`. The workspace supplies the message count and the names of
 * the others, which only shape the wording. One list of scopes feeds both the options and the
 * closing note, so what is offered and what is summed up agree.
 */
import { StyleSheet, View } from 'react-native';
import type { Member } from '#/core/records/workspace';
import type { AgentInvitation } from '#/core/server/api/conversations';
import { firstName } from '#/core/text/format';
import { useWorkspaceValue } from '#/core/workspace/context';
import type { WorkspaceState } from '#/core/workspace/state';
import { memberOption } from '#/ui/choices';
import { Note } from '#/ui/controls/card';
import { Choice } from '#/ui/controls/choice';
import { Input } from '#/ui/controls/input';
import { Hint, Label } from '#/ui/controls/text';
import { FormFields } from '#/ui/formFields';
import { PickField } from '#/ui/pickField';
import { AgentCard } from './agentCard';
import type { Bringing } from './useBringing';

type Scope = AgentInvitation['scope'];

/**
 * How much an agent may read of a conversation with `total` messages, as far as the phone knows. The person
 * writes the task into this form or, with `taskFollows`, has written it in a message.
 */
function scopes(
  total: number | undefined,
  taskFollows: boolean,
): { scope: Scope; label: string; detail: string; sees: string }[] {
  // Each `sees` has to read on from the agent's name, because SightNote puts it straight after. An
  // unknown total leaves the number out instead of showing a wrong one.
  return [
    {
      scope: 'recent',
      label: 'The last 20 messages',
      detail: 'Enough to follow along. Older messages stay private.',
      sees: 'can see the last 20 messages',
    },
    {
      scope: 'all',
      label: total === undefined ? 'The whole conversation' : `The whole conversation (${total})`,
      detail: 'Everything said here so far.',
      sees: total === undefined ? 'can see everything said here' : `can see all ${total} messages`,
    },
    {
      scope: 'none',
      label: taskFollows ? 'Only your message' : 'Only what you write below',
      detail: 'It starts fresh.',
      sees: 'can see messages from now on',
    },
  ];
}

/** The messages of a conversation, when none of them is missing on the phone. */
function allMessages({ messages, complete, behind }: WorkspaceState, id: string) {
  // Counting a list with gaps would give a wrong total, so undefined stands for "not known". That
  // differs from an empty list, whose total is 0.
  return complete.get(id) && !behind.has(id) ? messages.get(id) : undefined;
}

/** What an agent is brought in for. */
export function BringForm({ conversation, candidates, selected, form, onJoined }: Bringing) {
  const { id, kind, name } = conversation;
  const { messages, others } = useWorkspaceValue((workspace) => ({
    messages: allMessages(workspace.state, id),
    others: workspace
      .dmOthers(conversation)
      .map(({ displayName }) => firstName(displayName))
      .join(' & '),
  }));
  const { set } = form;
  const { brief, scope } = form.fields;
  // Only records of kind 'message' count, so other records don't raise the total: 42 messages and
  // 3 system lines read "The whole conversation (42)".
  const choices = scopes(
    messages?.filter((message) => message.kind === 'message').length,
    onJoined !== undefined,
  );

  // This return has to stay below the hook call, since React needs the same hooks on each render.
  // BringSheet leaves out its button under the same condition.
  if (candidates.length === 0) {
    return (
      <Note>
        No other agent is shared with you. Ask a teammate to share one, or create one from the Agents tab.
      </Note>
    );
  }
  // The cards compare agents by identity, which works because useBringing finds `selected` in this
  // same `candidates` array.
  return (
    <FormFields form={form}>
      <Label>Agent</Label>
      <PickField
        title="Which agent"
        otherwise="Pick an agent…"
        value={selected?.id}
        options={candidates.map(memberOption)}
        onPick={(agentId) => set({ agentId })}
      >
        <View role="radiogroup" aria-label="Agent" style={styles.choices}>
          {candidates.map((agent) => (
            <AgentCard
              key={agent.id}
              agent={agent}
              on={agent === selected}
              onPress={() => set({ agentId: agent.id })}
            />
          ))}
        </View>
      </PickField>

      <Label>What {selected?.displayName ?? 'it'} can see</Label>
      <View
        role="radiogroup"
        aria-label={`What ${selected?.displayName ?? 'it'} can see`}
        style={styles.choices}
      >
        {choices.map((choice) => (
          <Choice
            key={choice.scope}
            on={choice.scope === scope}
            label={choice.label}
            detail={choice.detail}
            onPress={() => set({ scope: choice.scope })}
          />
        ))}
      </View>

      {!onJoined && (
        <>
          <Label>What should it do?</Label>
          <Input
            multiline
            value={brief}
            onChangeText={(text) => set({ brief: text })}
            placeholder="e.g. Summarise what we agreed about hosting."
            aria-label="What should it do"
            style={styles.brief}
          />
          <Hint>Posted as your message, so everyone sees the ask.</Hint>
        </>
      )}

      {selected && (
        <SightNote
          agent={selected}
          sees={choices.find((choice) => choice.scope === scope)?.sees ?? ''}
          witnesses={kind === 'room' ? `Everyone in #${name}` : others}
        />
      )}
    </FormFields>
  );
}

interface SightNoteProps {
  agent: Member;
  /** What it can see, as the sentence goes on after its name. */
  sees: string;
  /** Who is there to see it join; empty in a conversation with oneself. */
  witnesses: string;
}

function SightNote({ agent, sees, witnesses }: SightNoteProps) {
  const { ownerMemberId, shareMode } = agent.agent ?? {};
  // Null for the person's own agent, which drops the sentence about whose computer it runs on.
  const owner = useWorkspaceValue(({ me, displayName }) =>
    ownerMemberId === me.id ? null : firstName(displayName(ownerMemberId)),
  );
  // Parts that don't apply are falsy and get filtered out before joining. For an agent Scout with
  // the 'recent' scope in #ops, owned by Kim and not shared with everyone, the note reads: "Scout
  // can see the last 20 messages and can't see your other conversations. Everyone in #ops will see
  // it joined. It runs on Kim's computer."
  const sentences = [
    `${agent.displayName} ${sees} and can't see your other conversations.`,
    witnesses && `${witnesses} will see it joined.`,
    owner && shareMode !== 'everyone' && `It runs on ${owner}'s computer.`,
  ];
  return (
    <Note tone="agent" icon="shield-check" style={styles.note}>
      {sentences.filter(Boolean).join(' ')}
    </Note>
  );
}

const styles = StyleSheet.create({
  choices: { gap: 8 },
  brief: { minHeight: 84 },
  note: { marginTop: 16 },
});
