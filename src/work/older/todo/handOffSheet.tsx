/*
 * Collects what is needed to hand the current to-do to an agent: which agent, optional
 * instructions, where it reports and how it finishes. The outer sheet loads the agents and shows a
 * note while there are none. The body keeps the three picks in its own state, while the
 * instruction text belongs to useHandOff. Submitting passes the picks on, waits, and then closes
 * the sheet with a toast.
 */
import { useState } from 'react';
import { View } from 'react-native';
import type { HandOff } from '#/core/records/work';
import type { Member } from '#/core/records/workspace';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Note } from '#/ui/controls/card';
import { Input } from '#/ui/controls/input';
import { Label } from '#/ui/controls/text';
import { Sheet, useSheet } from '#/ui/sheet';
import { useToast } from '#/ui/toast';
import { AgentChoices, useHandOffAgents } from '../../pieces/agentChoices';
import { Choices, type PickOption } from '../../pieces/choices';
import { useHandOff } from '../../task/handOff';
import { useTask } from '../../task/taskContext';

export function HandOffSheet({ onClose }: { onClose: () => void }) {
  // The body is mounted once there is at least one agent. Its state takes the first agent as the
  // starting pick at mount, so mounting it with an empty list would leave nothing picked when
  // agents arrive later.
  const agents = useHandOffAgents();
  return (
    <Sheet full title="Hand off to an agent" sub="It works on it and reports back" onClose={onClose}>
      {agents.length > 0 ? <HandOffBody agents={agents} /> : <Note>No agent is shared with you yet.</Note>}
    </Sheet>
  );
}

/**
 * The record's fields can be empty, but a form choice can't, so the empty cases are stripped from
 * both types.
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

function HandOffBody({ agents }: { agents: readonly Member[] }) {
  const { close } = useSheet();
  const { todo } = useTask();
  const { instructions, handOff } = useHandOff();
  const toast = useToast();
  const { busy, run } = useBusy();
  const [agentId, setAgentId] = useState(agents[0]?.id);
  // Has to agree with the options offered below: "thread" is listed just for a to-do made from a
  // message. Without a source the start is "chat", the single option.
  const [report, setReport] = useState<Report>(todo.source ? 'thread' : 'chat');
  const [finish, setFinish] = useState<Finish>('review');
  // Looked up again on each render. If the picked agent leaves the list this becomes undefined,
  // which disables the button and makes submit return early.
  const agent = agents.find(({ id }) => id === agentId);

  // The hand-off is awaited before closing. If it fails, neither the close nor the toast is
  // reached, so the sheet stays open with what was typed and picked.
  const submit = async () => {
    if (!agent) return;
    await handOff({ agentId: agent.id, report, finish });
    close(() => toast.show(`Handed to ${agent.displayName}`));
  };

  return (
    <View>
      <Label style={{ marginTop: 0 }}>Agent</Label>
      <AgentChoices agents={agents} value={agentId} onPick={setAgentId} />
      <Label>Instructions · optional</Label>
      <Input
        multiline
        maxLength={4000}
        aria-label="Instructions"
        placeholder="Anything it should know"
        value={instructions.text}
        onChangeText={instructions.change}
        style={{ minHeight: 80, maxHeight: 220 }}
      />
      <Label>Where it reports</Label>
      <Choices value={report} options={todo.source ? [IN_THREAD, IN_CHAT] : [IN_CHAT]} onPick={setReport} />
      <Label>When it's finished</Label>
      <Choices value={finish} options={FINISHES} onPick={setFinish} />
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
    </View>
  );
}
