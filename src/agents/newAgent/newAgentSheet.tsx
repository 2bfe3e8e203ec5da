import { router } from 'expo-router';
import { useState } from 'react';
import { Keyboard, View } from 'react-native';
import type { Gateway, Member } from '#/core/records/workspace';
import { slug } from '#/core/text/format';
import { useWorkspaceNow } from '#/core/workspace/context';
import { createOnce } from '#/core/workspace/once';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Input } from '#/ui/controls/input';
import { ErrorLine, Hint, Label } from '#/ui/controls/text';
import { Sheet, useSheet } from '#/ui/sheet';
import { useToast } from '#/ui/toast';
import { computersOf } from '../computers';
import { AccessChoices } from './accessChoices';
import { ComputerChoices } from './computerChoices';
import { RemoveButton } from './removeButton';

interface NewAgentSheetProps {
  onClose: () => void;
  /** Changes this agent, or removes it, in place of making one. */
  agentId?: string;
}

/** The few settings of an agent that matter first. Its profile has the others. */
export function NewAgentSheet({ onClose, agentId }: NewAgentSheetProps) {
  const workspaceNow = useWorkspaceNow();
  // As it was when the sheet opened.
  const [agent] = useState(() => workspaceNow().member(agentId));
  const settings = agent?.agent;
  const [name, setName] = useState(agent?.displayName ?? '');
  const [purpose, setPurpose] = useState(settings?.purpose ?? '');
  const [instructions, setInstructions] = useState(settings?.instructions ?? '');
  const [gatewayId, setGatewayId] = useState(
    () => settings?.gatewayId ?? firstComputer(computersOf(workspaceNow()).own)?.id,
  );
  const [accessLevel, setAccessLevel] = useState(settings?.accessLevel ?? 'read_only');
  const [problem, setProblem] = useState<string>();
  const [once] = useState(createOnce);
  const [working, setWorking] = useState<'saving' | 'removing'>();

  /** What is changed from now on would be lost when the sheet closes. */
  const locked = <T,>(state: typeof working, work: Promise<T>): Promise<T> => {
    Keyboard.dismiss();
    setWorking(state);
    return work.finally(() => setWorking(undefined));
  };
  const fields = { name: name.trim(), purpose: purpose.trim(), instructions, gatewayId };

  const create = async (): Promise<Done> => {
    const { api, agents, me, upsertMember } = workspaceNow();
    const isIt = ({ displayName, agent: its }: Member) =>
      displayName === fields.name &&
      its?.ownerMemberId === me.id &&
      its.instructions === instructions &&
      its.accessLevel === accessLevel;
    const made = await once({
      known: agents,
      look: async () => (await api.members()).filter(isIt),
      // The computer's own folder, and its runtime's own choice of a model.
      make: () => api.createAgent({ ...fields, workdir: '', accessLevel, model: '' }),
    });
    upsertMember(made);
    return { words: `${made.displayName} created`, next: () => router.push(`/agent/${made.id}`) };
  };
  const change = async (id: string): Promise<Done> => {
    const { api, upsertMember } = workspaceNow();
    await upsertMember(api.updateAgent(id, { ...fields, accessLevel }));
    return { words: 'Saved' };
  };

  return (
    <Sheet
      full
      title={agent ? `Edit ${agent.displayName}` : 'New agent'}
      sub={agent ? 'Changes apply to its next run' : 'Runs on one of your computers'}
      onClose={onClose}
      foot={
        <SaveButton
          label={agent ? 'Save changes' : 'Create agent'}
          disabled={!name.trim() || !gatewayId || working === 'removing'}
          save={() => locked('saving', agent ? change(agent.id) : create())}
          onProblem={setProblem}
        />
      }
    >
      <View style={{ pointerEvents: working ? 'none' : 'auto' }}>
        <Label>Name</Label>
        <Input
          value={name}
          onChangeText={setName}
          placeholder="Researcher"
          aria-label="Name"
          autoCapitalize="words"
        />
        {!agent && <Hint>Mentioned as @{slug(name) || 'researcher'}</Hint>}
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
        {agent && (
          <RemoveButton
            name={agent.displayName}
            remove={() => locked('removing', workspaceNow().api.deleteAgent(agent.id))}
            onProblem={setProblem}
          />
        )}
      </View>
    </Sheet>
  );
}

/** Where a new agent runs unless the person picks another: where it can start at once. */
function firstComputer(computers: Gateway[]): Gateway | undefined {
  return computers.find(({ online }) => online) ?? computers[0];
}

/** What to say of it, and what follows once the sheet has gone. */
interface Done {
  words: string;
  next?: () => void;
}

interface SaveButtonProps {
  label: string;
  disabled: boolean;
  save: () => Promise<Done>;
  onProblem: (problem: string | undefined) => void;
}

function SaveButton({ label, disabled, save, onProblem }: SaveButtonProps) {
  const toast = useToast();
  const { close } = useSheet();
  const { busy, run } = useBusy(onProblem);

  const submit = async () => {
    const { words, next } = await save();
    close(next);
    toast.show(words);
  };
  return (
    <Button full size="lg" disabled={disabled} busy={busy} onPress={() => run(submit, "That didn't save.")}>
      {label}
    </Button>
  );
}
