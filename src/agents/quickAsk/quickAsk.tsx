/*
 * Puts one question to one agent in the person's private chat with it. QuickAsk settles whether
 * there is an agent to ask, and Question holds the choice, the text and the sending. The form
 * keeps the text and the agent's id together, so a question left unsent comes back with the agent
 * it was meant for. Sending posts the question, remembers it, and then leaves the sheet for the
 * chat.
 */
import { useRef, useState } from 'react';
import { type TextInput, View } from 'react-native';
import { notePushMoment } from '#/core/push/permission';
import type { Member } from '#/core/records/workspace';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { KeepsFocus } from '#/platform/focus';
import { askForKeyboard } from '#/platform/keyboard';
import { Button } from '#/ui/controls/button';
import { Spinner } from '#/ui/controls/marks';
import { Hint } from '#/ui/controls/text';
import { useForm, useSubmit } from '#/ui/form';
import { openConversation } from '#/ui/navigation';
import { useSheet } from '#/ui/sheet';
import { AgentChips } from './agentChips';
import { noteAsked, readAsked } from './asked';
import { askPrivately } from './askPrivately';
import { QuestionField } from './questionField';
import { Suggestions } from './suggestions';
import { WhereItAnswers } from './whereItAnswers';

/** One question to one agent, which goes to the person's private chat with it. */
export function QuickAsk() {
  const ready = useWorkspaceValue(({ state }) => state.ready);
  const canUse = useWorkspaceValue(({ canUseAgent }) => canUseAgent);
  const agents = useWorkspaceValue((workspace) => workspace.agents).filter(canUse);
  // Agents that are already there are shown without waiting for ready. The hint has to wait for
  // it, or it would claim that there are none while they are still loading.
  if (agents.length > 0) return <Question agents={agents} />;
  if (!ready) return <Spinner />;
  return (
    <Hint>
      No agents you can use yet. Agents run on a teammate's Mac; once one is shared with you it shows up here.
    </Hint>
  );
}

function Question({ agents }: { agents: Member[] }) {
  const workspaceNow = useWorkspaceNow();
  const { close } = useSheet();
  const asker = useWorkspaceValue(({ me, state }) => `${state.workspace.id}|${me.id}`);
  // Read once, so the suggestions don't change order under the person's finger when noteAsked
  // writes.
  const [asked] = useState(() => readAsked(asker));
  const form = useForm('quick question', { agentId: '', text: '' });
  const { busy, run } = useSubmit(form);
  const { text } = form.fields;
  // Picked once, so that the question goes to nobody else when agents join or leave the list. A question that
  // was left unsent keeps its agent too.
  const [agentId, setAgentId] = useState(() =>
    text ? form.fields.agentId : ((agents.find(({ id }) => id === asked.agentId) ?? agents[0])?.id ?? ''),
  );
  // Undefined once the chosen agent has left the list. The text then stays, but no chip is marked
  // and sending is off until somebody picks another agent.
  const agent = agents.find(({ id }) => id === agentId);
  const field = useRef<TextInput>(null);

  // The trimmed text is what gets sent, compared with earlier messages and remembered; the form
  // keeps it as typed.
  const question = text.trim();
  // The order matters: if askPrivately throws, the question isn't remembered and the sheet stays
  // open with its text, ready for another try.
  const ask = async (to: string) => {
    const chat = await askPrivately(workspaceNow(), to, question);
    noteAsked(asker, to, question);
    notePushMoment();
    close(() => openConversation(chat.id));
  };

  return (
    <View style={{ gap: 12 }}>
      <AgentChips
        agents={agents}
        selected={agentId}
        onSelect={(id) => {
          // Both are needed: the state drives this view, and the form has the choice when the
          // sheet is opened again.
          setAgentId(id);
          form.set({ agentId: id });
        }}
      />
      <QuestionField
        ref={field}
        value={text}
        onChange={(next) => form.set({ agentId, text: next })}
        placeholder={agent ? `Ask ${agent.displayName} anything` : 'Ask anything'}
        busy={busy}
        onSend={agent && question ? () => run(() => ask(agent.id), "That didn't send.") : undefined}
      />
      {agent && <WhereItAnswers agent={agent} />}
      <KeepsFocus>
        <Suggestions
          questions={asked.questions}
          starters={agent?.agent?.starters}
          disabled={busy}
          onPick={(picked) => {
            // The form's agentId is empty until something writes it. With the text alone, the next
            // opening would find a question without an agent.
            form.set({ agentId, text: picked });
            field.current?.focus();
            askForKeyboard(field.current);
          }}
        />
      </KeepsFocus>
      <Button full variant="ghost" onPress={() => close()}>
        Not now
      </Button>
    </View>
  );
}
