import { useState } from 'react';
import type { Gateway } from '#/core/records/workspace';
import { slug } from '#/core/text/format';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { Button } from '#/ui/controls/button';
import { Input } from '#/ui/controls/input';
import { ErrorLine, Hint, Label } from '#/ui/controls/text';
import { type AnyForm, useForm, useSubmit } from '#/ui/form';
import { FormFields } from '#/ui/formFields';
import { openScreen } from '#/ui/navigation';
import { Sheet, useSheet } from '#/ui/sheet';
import { useToast } from '#/ui/toast';
import { computersOf } from '../computers';
import { AccessChoices } from './accessChoices';
import { ComputerChoices } from './computerChoices';
import { isMadeAs } from './madeAs';
import { RemoveButton } from './removeButton';

interface NewAgentSheetProps {
  onClose: () => void;
  /** Changes this agent, or removes it, in place of making one. */
  agentId?: string;
}

/** The few settings of an agent that matter first. Its profile has the others. */
export function NewAgentSheet({ onClose, agentId }: NewAgentSheetProps) {
  const workspaceNow = useWorkspaceNow();
  // The agent as it was when the sheet opened: after its removal the sheet still has to close.
  const [agent] = useState(() => workspaceNow().member(agentId));
  const [first] = useState(() => firstComputer(computersOf(workspaceNow()).own)?.id);
  const now = useWorkspaceValue(({ member }) => member(agentId)) ?? agent;
  const settings = now?.agent;
  const computerId = settings?.gatewayId ?? first;
  const form = useForm(
    `agent:${agentId ?? 'new'}:settings`,
    {
      name: now?.displayName ?? '',
      purpose: settings?.purpose ?? '',
      instructions: settings?.instructions ?? '',
      gatewayId: computerId,
      accessLevel: settings?.accessLevel ?? 'read_only',
    },
    { edits: agentId !== undefined, anew: ['accessLevel'] },
  );
  const { name, purpose, instructions, accessLevel } = form.fields;
  const picked = form.fields.gatewayId;
  // The picked computer may have been removed since.
  const isThere = useWorkspaceValue(({ state }) => picked !== undefined && state.gateways.has(picked));
  const gatewayId = isThere ? picked : computerId;
  const [problem, setProblem] = useState<string>();
  const [removing, setRemoving] = useState(false);

  const fields = { name: name.trim(), purpose: purpose.trim(), instructions, gatewayId };

  const create = async (): Promise<Done> => {
    const { api, agents, me, upsertMember } = workspaceNow();
    const made = await form.once({
      known: agents,
      look: async (asked) => {
        // Where the picked computer has gone, the agent was to run on this one.
        const wanted = asked.gatewayId === picked ? { ...asked, gatewayId } : asked;
        return (await api.members()).filter((one) => isMadeAs(one, me.id, wanted));
      },
      // Left empty, so that the computer chooses the folder and the runtime the model.
      make: () => api.createAgent({ ...fields, workdir: '', accessLevel, model: '' }),
      // If an earlier try has made the agent after all, it gets the corrected fields, and no second agent is
      // made.
      named: fields.name,
      correct: ({ id }) => api.updateAgent(id, { ...fields, accessLevel }),
    });
    upsertMember(made);
    return { words: `${made.displayName} created`, next: () => openScreen(`/agent/${made.id}`) };
  };
  const change = async (id: string): Promise<Done> => {
    const { api, upsertMember } = workspaceNow();
    await upsertMember(api.updateAgent(id, { ...fields, accessLevel }));
    return { words: 'Saved' };
  };
  const remove = async () => {
    if (!agent) return;
    setRemoving(true);
    await workspaceNow()
      .api.deleteAgent(agent.id)
      .finally(() => setRemoving(false));
  };

  return (
    <Sheet
      full
      title={agent ? `Edit ${agent.displayName}` : 'New agent'}
      sub={agent ? 'Changes apply to its next run' : 'Runs on one of your computers'}
      onClose={onClose}
      foot={
        <SaveButton
          form={form}
          label={agent ? 'Save changes' : 'Create agent'}
          disabled={!name.trim() || !gatewayId || removing}
          save={() => (agent ? change(agent.id) : create())}
          onProblem={setProblem}
        />
      }
    >
      <FormFields form={{ ...form, busy: form.busy || removing }}>
        <Label>Name</Label>
        <Input
          value={name}
          onChangeText={(text) => form.set({ name: text })}
          placeholder="Researcher"
          aria-label="Name"
          autoCapitalize="words"
        />
        {!agent && <Hint>Mentioned as @{slug(name) || 'researcher'}</Hint>}
        <Label>What it's for · optional</Label>
        <Input
          value={purpose}
          onChangeText={(text) => form.set({ purpose: text })}
          maxLength={40}
          placeholder="Research"
          aria-label="What it's for"
        />
        <Label>Instructions</Label>
        <Input
          multiline
          value={instructions}
          onChangeText={(text) => form.set({ instructions: text })}
          placeholder="What it's for, how it should work, what it should never do."
          aria-label="Instructions"
          style={{ height: 128 }}
        />
        <Label>Runs on</Label>
        <ComputerChoices value={gatewayId} onChange={(id) => form.set({ gatewayId: id })} />
        <Label>What it may do</Label>
        <AccessChoices value={accessLevel} onChange={(level) => form.set({ accessLevel: level })} />
        <Hint>
          Its tools, skills and always-allowed commands are on the desktop app, in the agent's settings.
        </Hint>
        {problem && <ErrorLine>{problem}</ErrorLine>}
        {agent && <RemoveButton name={agent.displayName} remove={remove} onProblem={setProblem} />}
      </FormFields>
    </Sheet>
  );
}

/**
 * The computer of a new agent until the person picks another. On one that is online the agent can start at
 * once.
 */
function firstComputer(computers: Gateway[]): Gateway | undefined {
  return computers.find(({ online }) => online) ?? computers[0];
}

/** What the toast says, and what opens once the sheet has closed. */
interface Done {
  words: string;
  next?: () => void;
}

interface SaveButtonProps {
  form: AnyForm;
  label: string;
  disabled: boolean;
  save: () => Promise<Done>;
  onProblem: (problem: string | undefined) => void;
}

function SaveButton({ form, label, disabled, save, onProblem }: SaveButtonProps) {
  const toast = useToast();
  const { close } = useSheet();
  const { busy, run } = useSubmit(form, onProblem);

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
