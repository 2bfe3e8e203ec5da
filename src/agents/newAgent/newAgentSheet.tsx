import { router } from 'expo-router';
import { useState } from 'react';
import { Keyboard, View } from 'react-native';
import type { AccessLevel } from '#/core/records/agents';
import type { Gateway, Member } from '#/core/records/workspace';
import { slug } from '#/core/text/format';
import { useWorkspaceNow } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Input } from '#/ui/controls/input';
import { ErrorLine, Hint, Label } from '#/ui/controls/text';
import { Sheet, useSheet } from '#/ui/sheet';
import { useToast } from '#/ui/toast';
import { computersOf } from '../computers';
import { AccessChoices } from './accessChoices';
import { ComputerChoices } from './computerChoices';

/** Makes an agent with the few settings that matter first. Its profile has the others. */
export function NewAgentSheet({ onClose }: { onClose: () => void }) {
  const workspaceNow = useWorkspaceNow();
  const [name, setName] = useState('');
  const [purpose, setPurpose] = useState('');
  const [instructions, setInstructions] = useState('');
  const [gatewayId, setGatewayId] = useState(() => firstComputer(computersOf(workspaceNow()).own)?.id);
  const [accessLevel, setAccessLevel] = useState<AccessLevel>('read_only');
  const [problem, setProblem] = useState<string>();
  const [sending, setSending] = useState(false);

  const create = () => {
    // What is changed from now on would be lost when the sheet closes.
    Keyboard.dismiss();
    setSending(true);
    const fields = { name: name.trim(), purpose: purpose.trim(), instructions, gatewayId };
    // The computer's own folder, and its runtime's own choice of a model.
    return workspaceNow()
      .api.createAgent({ ...fields, workdir: '', accessLevel, model: '' })
      .finally(() => setSending(false));
  };

  return (
    <Sheet
      full
      title="New agent"
      sub="Runs on one of your computers"
      onClose={onClose}
      foot={<CreateButton disabled={!name.trim() || !gatewayId} create={create} onProblem={setProblem} />}
    >
      <View style={{ pointerEvents: sending ? 'none' : 'auto' }}>
        <Label>Name</Label>
        <Input
          value={name}
          onChangeText={setName}
          placeholder="Researcher"
          aria-label="Name"
          autoCapitalize="words"
        />
        <Hint>Mentioned as @{slug(name) || 'researcher'}</Hint>
        <Label>What it's for · optional</Label>
        <Input
          value={purpose}
          onChangeText={setPurpose}
          maxLength={40}
          placeholder="Research"
          aria-label="What it's for"
        />
        <Label>Instructions</Label>
        <Input
          multiline
          value={instructions}
          onChangeText={setInstructions}
          placeholder="What it's for, how it should work, what it should never do."
          aria-label="Instructions"
          style={{ height: 128 }}
        />
        <Label>Runs on</Label>
        <ComputerChoices value={gatewayId} onChange={setGatewayId} />
        <Label>What it may do</Label>
        <AccessChoices value={accessLevel} onChange={setAccessLevel} />
        <Hint>
          Its tools, skills and always-allowed commands are on the desktop app, in the agent's settings.
        </Hint>
        {problem && <ErrorLine>{problem}</ErrorLine>}
      </View>
    </Sheet>
  );
}

/** Where a new agent runs unless the person picks another: where it can start at once. */
function firstComputer(computers: Gateway[]): Gateway | undefined {
  return computers.find(({ online }) => online) ?? computers[0];
}

interface CreateButtonProps {
  disabled: boolean;
  create: () => Promise<Member>;
  onProblem: (problem: string | undefined) => void;
}

function CreateButton({ disabled, create, onProblem }: CreateButtonProps) {
  const toast = useToast();
  const workspaceNow = useWorkspaceNow();
  const { close } = useSheet();
  const { busy, run } = useBusy(onProblem);

  const submit = async () => {
    const agent = await create();
    workspaceNow().upsertMember(agent);
    close(() => router.push(`/agent/${agent.id}`));
    toast.show(`${agent.displayName} created`);
  };
  return (
    <Button full size="lg" disabled={disabled} busy={busy} onPress={() => run(submit, "That didn't save.")}>
      Create agent
    </Button>
  );
}
