import { useState } from 'react';
import { View } from 'react-native';
import type { HandOff } from '#/core/records/work';
import type { Member } from '#/core/records/workspace';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Note } from '#/ui/controls/card';
import { Choice } from '#/ui/controls/choice';
import { Input } from '#/ui/controls/input';
import { Label } from '#/ui/controls/text';
import { Sheet, useSheet } from '#/ui/sheet';
import { useToast } from '#/ui/toast';
import { AgentChoices, useHandOffAgents } from '../../pieces/agentChoices';
import { useTask } from '../../task/taskContext';

export function HandOffSheet({ onClose }: { onClose: () => void }) {
  const agents = useHandOffAgents();
  return (
    <Sheet full title="Hand off to an agent" sub="It works on it and reports back" onClose={onClose}>
      {agents.length > 0 ? <HandOffBody agents={agents} /> : <Note>No agent is shared with you yet.</Note>}
    </Sheet>
  );
}

function HandOffBody({ agents }: { agents: readonly Member[] }) {
  const { close } = useSheet();
  const { todo, ops } = useTask();
  const api = useWorkspaceValue((workspace) => workspace.api);
  const toast = useToast();
  const { busy, run } = useBusy();
  const [agentId, setAgentId] = useState(agents[0]?.id);
  const [instructions, setInstructions] = useState('');
  const [report, setReport] = useState<HandOff['report']>(todo.source ? 'thread' : 'chat');
  const [finish, setFinish] = useState<HandOff['finish']>('review');
  const agent = agents.find(({ id }) => id === agentId);

  const handOff = async () => {
    if (!agent) return;
    const told = instructions.trim() || undefined;
    await ops.detailed(api.handOff(todo.id, { agentId: agent.id, instructions: told, report, finish }));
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
        value={instructions}
        onChangeText={setInstructions}
        style={{ minHeight: 80, maxHeight: 220 }}
      />
      <Label>Where it reports</Label>
      <View role="radiogroup" style={{ gap: 8 }}>
        {todo.source && (
          <Choice
            on={report === 'thread'}
            label="In the message's thread"
            detail="Where this came from"
            onPress={() => setReport('thread')}
          />
        )}
        <Choice
          on={report === 'chat'}
          label="In your private chat with it"
          detail="A new “To-do” conversation"
          onPress={() => setReport('chat')}
        />
      </View>
      <Label>When it's finished</Label>
      <View role="radiogroup" style={{ gap: 8 }}>
        <Choice
          on={finish === 'review'}
          label="Needs my review"
          detail="You mark it done, or send it back"
          onPress={() => setFinish('review')}
        />
        <Choice
          on={finish === 'close'}
          label="Let it close it"
          detail="You can reopen it"
          onPress={() => setFinish('close')}
        />
      </View>
      <Button
        full
        size="lg"
        variant="agent"
        icon="agent"
        disabled={!agent}
        busy={busy}
        onPress={() => run(handOff, "Couldn't hand it off.")}
        style={{ marginTop: 20 }}
      >
        {`Hand to ${agent?.displayName ?? 'an agent'}`}
      </Button>
    </View>
  );
}
