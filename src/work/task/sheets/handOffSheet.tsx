/*
 * Hands the task to one of the member's agents, with instructions, a place to report and what
 * happens when it is done. The sheet shows the form only while there are agents, and a hint
 * otherwise. The form's fields live in useHandOff, but the place to report is worked out again on
 * each render, because the thread may not be open to the chosen agent. That derived place, not the
 * field, is what is shown and handed off.
 */
import { useState } from 'react';
import { View } from 'react-native';
import type { Member } from '#/core/records/workspace';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Choices } from '#/ui/choices';
import { Input } from '#/ui/controls/input';
import { Hint, Label } from '#/ui/controls/text';
import { FormFields } from '#/ui/formFields';
import { Sheet } from '#/ui/sheet';
import { AgentChoices, useHandOffAgents } from '../../pieces/agentChoices';
import { SheetSubmit } from '../../pieces/sheetSubmit';
import { threadProblem } from '../access';
import { useHandOff } from '../handOff';
import { NO_AGENTS } from '../sections/decisions';
import { useTask } from '../taskContext';

export function HandOffSheet({ onClose }: { onClose: () => void }) {
  const agents = useHandOffAgents();
  return (
    <Sheet full title="Hand to an agent" sub="It works on it and reports back here" onClose={onClose}>
      {agents.length > 0 ? (
        <HandoffForm agents={agents} />
      ) : (
        <Hint style={{ marginTop: 0 }}>{NO_AGENTS}</Hint>
      )}
    </Sheet>
  );
}

function HandoffForm({ agents }: { agents: readonly Member[] }) {
  const { todo } = useTask();
  // The choice stays, even if more agents are shared with the member while the sheet is open.
  const [first] = useState(() => firstChoice(agents, todo.agent?.memberId));
  // Starts with the thread, whether or not it can be used, and with the way of finishing that the
  // task's agent already has, or a review if it has none.
  const { form, handOff } = useHandOff({
    agentId: first,
    report: 'thread',
    finish: todo.agent?.finish ?? 'review',
  });
  const { agentId, instructions, finish } = form.fields;
  // Undefined once the chosen agent is no longer in the list. The choice isn't moved to another
  // one: the button is disabled until the member picks again.
  const agent = agents.find(({ id }) => id === agentId);
  const agentName = agent?.displayName ?? 'the agent';

  const source = useWorkspaceValue(({ state }) => state.conversations.get(todo.source?.roomId ?? ''));
  // Either null or the words that say why the thread can't be used, shown in place of its
  // description. It depends on the agent, so picking another one may change it.
  const problem = threadProblem(todo, source, agent?.id, agentName);
  // The field keeps the member's own choice. With 'thread' chosen and a problem there, 'chat' is
  // shown and sent; if another agent has no such problem, 'thread' is back without a tap.
  const report = problem ? 'chat' : form.fields.report;

  return (
    <>
      <FormFields form={form}>
        <Label style={{ marginTop: 0 }}>Agent</Label>
        <AgentChoices agents={agents} value={agentId} onPick={(id) => form.set({ agentId: id })} />
        <Label>Instructions, optional</Label>
        <Input
          multiline
          maxLength={4000}
          aria-label="Instructions"
          placeholder="Anything it should know or do first"
          value={instructions}
          onChangeText={(text) => form.set({ instructions: text })}
          style={{ minHeight: 88, maxHeight: 220 }}
        />
        <Label>Where it reports</Label>
        <Choices
          value={report}
          options={[
            {
              value: 'thread',
              label: 'In the thread it came from',
              detail:
                problem ??
                `It replies in ${source?.kind === 'room' ? `#${source.name}` : 'the direct message'}, where everyone there can follow it.`,
              disabled: problem !== null,
            },
            {
              value: 'chat',
              label: `In your private chat with ${agentName}`,
              detail: 'A new conversation about this task',
            },
          ]}
          onPick={(place) => form.set({ report: place })}
        />
        <Label>When it's done</Label>
        <Choices
          value={finish}
          options={[
            {
              value: 'review',
              label: 'Needs my review',
              detail: 'It comes back to you with a summary: mark it done, or send it back with feedback.',
            },
            {
              value: 'close',
              label: 'Let it close it',
              detail: 'It marks the task done itself. You can reopen it.',
            },
          ]}
          onPick={(way) => form.set({ finish: way })}
        />
      </FormFields>
      <View style={{ marginTop: 20 }}>
        <SheetSubmit form={form} agent label="Hand off" disabled={!agent} work={() => handOff(report)} />
      </View>
    </>
  );
}

/** The agent that has the task, where it is among them. */
function firstChoice(agents: readonly Member[], current: string | undefined): string {
  // With agents a and b, a current b gives b, while a current agent that isn't listed, or none at
  // all, gives a.
  return (agents.find(({ id }) => id === current) ?? agents[0])?.id ?? '';
}
