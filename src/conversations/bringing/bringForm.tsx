import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { ConversationRecord } from '#/core/records/conversations';
import type { Member } from '#/core/records/workspace';
import type { AgentInvitation } from '#/core/server/api/conversations';
import { firstName } from '#/core/text/format';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Button } from '#/ui/controls/button';
import { Note } from '#/ui/controls/card';
import { Choice } from '#/ui/controls/choice';
import { Input } from '#/ui/controls/input';
import { Hint, Label } from '#/ui/controls/text';
import { useForm, useSubmit } from '#/ui/form';
import { useSheet } from '#/ui/sheet';
import { useToast } from '#/ui/toast';
import { callableAgents } from '../rules';
import { AgentCard } from './agentCard';
import { briefFor } from './brief';

type Scope = AgentInvitation['scope'];

/** How much an agent may read, with `total` messages in the conversation. */
function scopes(total: number): { scope: Scope; label: string; detail: string; sees: string }[] {
  return [
    {
      scope: 'recent',
      label: 'The last 20 messages',
      detail: 'Enough to follow along. Older messages stay private.',
      sees: 'can see the last 20 messages',
    },
    {
      scope: 'all',
      label: `The whole conversation (${total})`,
      detail: 'Everything said here so far.',
      sees: `can see all ${total} messages`,
    },
    {
      scope: 'none',
      label: 'Only what you write below',
      detail: 'It starts fresh.',
      sees: 'can see messages from now on',
    },
  ];
}

export interface BringFormProps {
  /** A private room or a direct message. */
  conversation: ConversationRecord;
  initialAgentId?: string;
  initialBrief?: string;
}

export function BringForm({ conversation, initialAgentId, initialBrief = '' }: BringFormProps) {
  const { id, kind, name, agents: inside = [] } = conversation;
  const isRoom = kind === 'room';
  const { api, upsertConversation, messages, others } = useWorkspaceValue((workspace) => ({
    api: workspace.api,
    upsertConversation: workspace.upsertConversation,
    messages: workspace.state.messages.get(id),
    others: workspace
      .dmOthers(conversation)
      .map(({ displayName }) => firstName(displayName))
      .join(' & '),
  }));
  const toast = useToast();
  const { close } = useSheet();

  const [joiningId, setJoiningId] = useState<string>();
  // Who is joining stays in the list until the sheet has gone.
  const without = inside.map(({ memberId }) => memberId).filter((agentId) => agentId !== joiningId);
  const candidates = useWorkspaceValue(callableAgents).filter((agent) => !without.includes(agent.id));
  const [start] = useState(() => {
    const first = candidates.find((agent) => agent.id === initialAgentId) ?? candidates[0];
    const brief = first ? briefFor(initialBrief, first.handle) : initialBrief;
    return { agentId: first?.id, brief, scope: 'recent' as Scope };
  });
  // One that was begun for a message has nothing to do with the next.
  const form = useForm(`room:${id}:bring:${initialBrief}`, start);
  const { agentId, brief, scope } = form.fields;
  const { busy, run } = useSubmit(form);
  const selected = candidates.find((agent) => agent.id === agentId);

  const choices = scopes(messages?.filter((message) => message.kind === 'message').length ?? 0);

  const bring = async () => {
    if (!selected) return;
    setJoiningId(selected.id);
    const task = brief.trim();
    const invitation = { agentId: selected.id, scope, ...(task && { brief: task }) };
    const bringIn = isRoom ? api.bringAgentToRoom : api.bringAgent;
    const done = `${selected.displayName} joined${task && ' and is on it'}`;
    // Brought in a second time, it would be given its task twice.
    const joined = form.once({
      known: inside.map(({ memberId }) => ({ id: memberId })),
      look: async () => {
        const conversation = (await api.conversations()).find((one) => one.id === id);
        const isInside = conversation?.agents?.some(({ memberId }) => memberId === selected.id);
        return conversation && isInside ? [{ id: selected.id, conversation }] : [];
      },
      make: async () => ({ conversation: await bringIn(id, invitation) }),
    });
    await upsertConversation(joined.then(({ conversation }) => conversation));
    close(() => toast.show(done));
  };

  if (candidates.length === 0) {
    return (
      <Note>
        No other agent is shared with you. Ask a teammate to share one, or create one from the Agents tab.
      </Note>
    );
  }
  return (
    <>
      <Label>Agent</Label>
      <View role="radiogroup" aria-label="Agent" style={styles.choices}>
        {candidates.map((agent) => (
          <AgentCard
            key={agent.id}
            agent={agent}
            on={agent === selected}
            onPress={() => form.set({ agentId: agent.id })}
          />
        ))}
      </View>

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
            onPress={() => form.set({ scope: choice.scope })}
          />
        ))}
      </View>

      <Label>What should it do?</Label>
      <Input
        multiline
        value={brief}
        onChangeText={(text) => form.set({ brief: text })}
        placeholder="e.g. Summarise what we agreed about hosting."
        aria-label="What should it do"
        style={styles.brief}
      />
      <Hint>Posted as your message, so everyone sees the ask.</Hint>

      {selected && (
        <SightNote
          agent={selected}
          sees={choices.find((choice) => choice.scope === scope)?.sees ?? ''}
          witnesses={isRoom ? `Everyone in #${name}` : others}
        />
      )}
      <Button
        variant="agent"
        size="lg"
        full
        icon="agent"
        busy={busy}
        disabled={!selected}
        onPress={() => run(bring)}
      >
        Bring in {selected?.displayName ?? 'agent'}
      </Button>
    </>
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
  const owner = useWorkspaceValue(({ me, displayName }) =>
    ownerMemberId === me.id ? null : firstName(displayName(ownerMemberId)),
  );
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
  note: { marginVertical: 16 },
});
