/*
 * Hands the current to-do to an agent, with every choice held in one form that useHandOff creates.
 * The outer sheet loads the agents and mounts the body when there is at least one, otherwise it
 * shows a note. The body gives the hook its starting values, and each control writes its own field
 * back with form.set. Submitting waits for the hand-off, then closes the sheet and names the agent
 * in a toast.
 */
import { useState } from 'react';
import type { HandOff } from '#/core/records/work';
import type { Member } from '#/core/records/workspace';
import { Choices, type PickOption } from '#/ui/choices';
import { Button } from '#/ui/controls/button';
import { Note } from '#/ui/controls/card';
import { Input } from '#/ui/controls/input';
import { Label } from '#/ui/controls/text';
import { useSubmit } from '#/ui/form';
import { FormFields } from '#/ui/formFields';
import { Sheet, useSheet } from '#/ui/sheet';
import { useToast } from '#/ui/toast';
import { AgentChoices, useHandOffAgents } from '../../pieces/agentChoices';
import { useHandOff } from '../../task/handOff';
import { useTask } from '../../task/taskContext';

export function OlderHandOffSheet({ onClose }: { onClose: () => void }) {
  const agents = useHandOffAgents();
  return (
    <Sheet full title="Hand off to an agent" sub="It works on it and reports back" onClose={onClose}>
      {agents.length > 0 ? <HandOffBody agents={agents} /> : <Note>No agent is shared with you yet.</Note>}
    </Sheet>
  );
}

/**
 * Both types leave out the empty cases of the record, so each option below has to carry a real
 * value.
 */
type Report = NonNullable<HandOff['report']>;
type Finish = NonNullable<HandOff['finish']>;

const IN_THREAD: PickOption<Report> = {
  value: 'thread',
  label: "In the message's thread",
  detail: 'Where this came from',
};
const IN_CHAT: PickOption<Report> = {
  value: 'chat',
  label: 'In your private chat with it',
  detail: 'A new “To-do” conversation',
};
const FINISHES: readonly PickOption<Finish>[] = [
  { value: 'review', label: 'Needs my review', detail: 'You mark it done, or send it back' },
  { value: 'close', label: 'Let it close it', detail: 'You can reopen it' },
];

/**
 * Expects a list with at least one agent, which the sheet above checks before mounting it.
 */
function HandOffBody({ agents }: { agents: readonly Member[] }) {
  const { close } = useSheet();
  const { todo } = useTask();
  // State without a setter pins the first agent for as long as the body is mounted. If the list
  // opens as A, B and later arrives as B, A, the hook still gets A as its starting agent.
  const [first] = useState(agents[0]?.id ?? '');
  // The starting place must be among the options offered below. A to-do with a source starts on
  // "thread" and may switch to "chat", and one without a source has "chat" alone.
  const { form, handOff } = useHandOff({
    agentId: first,
    report: todo.source ? 'thread' : 'chat',
    finish: 'review',
  });
  const { agentId, report, finish, instructions } = form.fields;
  const toast = useToast();
  const { busy, run } = useSubmit(form);
  // The form keeps just the id, so the member is looked up on each render. An id that is no longer
  // in the list gives undefined, and the button is then disabled.
  const agent = agents.find(({ id }) => id === agentId);

  const submit = async () => {
    if (!agent) return;
    // The report place is the one choice passed as an argument. The agent, the finish and the
    // instructions stay in the form that the same hook returned. A failure here skips the close
    // and the toast, so the sheet stays open.
    await handOff(report);
    close(() => toast.show(`Handed to ${agent.displayName}`));
  };

  return (
    <>
      <FormFields form={form}>
        <Label style={{ marginTop: 0 }}>Agent</Label>
        <AgentChoices agents={agents} value={agentId} onPick={(id) => form.set({ agentId: id })} />
        <Label>Instructions · optional</Label>
        <Input
          multiline
          maxLength={4000}
          aria-label="Instructions"
          placeholder="Anything it should know"
          value={instructions}
          onChangeText={(text) => form.set({ instructions: text })}
          style={{ minHeight: 80, maxHeight: 220 }}
        />
        <Label>Where it reports</Label>
        <Choices
          value={report}
          options={todo.source ? [IN_THREAD, IN_CHAT] : [IN_CHAT]}
          onPick={(place) => form.set({ report: place })}
        />
        <Label>When it's finished</Label>
        <Choices value={finish} options={FINISHES} onPick={(way) => form.set({ finish: way })} />
      </FormFields>
      <Button
        full
        size="lg"
        variant="agent"
        icon="agent"
        disabled={!agent}
        busy={busy}
        onPress={() => run(submit, "Couldn't hand it off.")}
        style={{ marginTop: 20 }}
      >
        {`Hand to ${agent?.displayName ?? 'an agent'}`}
      </Button>
    </>
  );
}
