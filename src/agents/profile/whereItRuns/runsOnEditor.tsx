/*
 * Lets somebody who may edit an agent choose its computer, tool, model, folder and way of handling
 * requests. These choices go into the draft through set and aren't saved here; the fallback switch
 * is the exception and goes to the server by itself. The chosen computer steers the rest, as the
 * options, the advice and the folder's placeholder are worked out with it. Choosing another one
 * therefore changes what the groups below it offer.
 */
import type { Gateway } from '#/core/records/workspace';
import { serverHas } from '#/core/server/features';
import { formatLastSeen, upperFirst } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Button } from '#/ui/controls/button';
import { Note } from '#/ui/controls/card';
import { Input } from '#/ui/controls/input';
import { Action, ActionList } from '#/ui/controls/lists';
import { ErrorLine, Hint } from '#/ui/controls/text';
import { openScreen } from '#/ui/navigation';
import type { Option } from '../../vocabulary/choices';
import { reported } from '../../vocabulary/computers';
import { modelOptions } from '../../vocabulary/models';
import { runtimeOptions, sessionOptions, withRuntime } from '../../vocabulary/runtimes';
import type { SectionProps } from '../section';
import { Group, RadioList } from '../sectionKit';
import { ModelFallback } from './modelFallback';
import { computerState, defaultFolder } from './place';

/**
 * The computer is passed beside the list, already looked up by the caller, so that both come from
 * the same set of gateways.
 */
interface RunsOnEditorProps extends Pick<SectionProps, 'agent' | 'draft'> {
  /** The owner's first name; null when that is the viewer. */
  owner: string | null;
  computers: readonly Gateway[];
  /** The chosen one of them. */
  computer: Gateway | undefined;
}

export function RunsOnEditor({ agent, draft, owner, computers, computer }: RunsOnEditorProps) {
  const today = useToday();
  // Both this and a named model are needed for the fallback switch. With an empty model the agent
  // already uses the default, so there is nothing to fall back from.
  const hasFallback = useWorkspaceValue((workspace) => serverHas(workspace, 'execution-profiles'));
  const { values, errors, set } = draft;
  // These four go to withRuntime together when another tool is picked, and its result is put into
  // the draft in one set. Setting the runtime alone could leave a model or session mode that
  // belongs to the former tool.
  const { runtime, acp, model, sessionMode } = values;
  // defaultFolder reads the same field, so the hint above the folder and the placeholder inside it
  // name the same root. Without a root both speak of the home folder.
  const root = computer?.info?.workRoot;
  return (
    <>
      {errors.computer && (
        <ErrorLine style={{ marginTop: 16, marginHorizontal: 18 }}>{errors.computer}</ErrorLine>
      )}
      <Group title="Computer" sub={computerState(computer, today)}>
        <Computers
          computers={computers}
          chosen={values.gatewayId}
          owner={agent.agent.ownership === 'workspace' ? 'the workspace' : owner}
          onChoose={(gatewayId) => set({ gatewayId })}
        />
      </Group>
      <Group title="Runs with" sub={runtimeAdvice(computer, runtime)}>
        <Options
          options={runtimeOptions(computer, runtime)}
          value={runtime}
          onChange={(next) => set(withRuntime({ runtime, acp, model, sessionMode }, next, computer))}
        />
        {runtime === 'acp' && <Hint>Other agents (ACP) are chosen on the desktop app.</Hint>}
      </Group>
      <Group title="Model">
        <Options
          options={modelOptions(runtime, computer, model)}
          value={model}
          disabled={runtime === 'acp'}
          onChange={(next) => set({ model: next })}
        />
      </Group>
      <Group
        title="Folder"
        sub={
          root
            ? `On this server computer, folders are inside ${root}. Empty: its own folder there.`
            : 'Empty: its own folder in ~/.wickloft/agents.'
        }
      >
        <Input
          aria-label="Folder"
          autoCapitalize="none"
          autoCorrect={false}
          placeholder={defaultFolder(computer, agent.handle)}
          value={values.workdir}
          onChangeText={(workdir) => set({ workdir })}
        />
      </Group>
      <Group title="Each request">
        <RadioList
          options={sessionOptions(runtime, reported(computer, runtime)?.visible !== false)}
          value={sessionMode}
          onChange={(next) => set({ sessionMode: next })}
        />
      </Group>
      {hasFallback && model !== '' && (
        <Group>
          <ModelFallback agent={agent} disabled={draft.dirty(['model']).length > 0} />
        </Group>
      )}
    </>
  );
}

/**
 * The checks go from the general to the particular. Without a computer there is no advice, because
 * the Computer group already says so; without a list of runtimes, nothing can be said about a
 * login.
 */
function runtimeAdvice(computer: Gateway | undefined, runtime: string): string | undefined {
  if (!computer) return undefined;
  if (!computer.info?.runtimes) {
    return "Its gateway is older and doesn't say what it has. Update it to see.";
  }
  // Compared with false, not just tested for being falsy: when the computer doesn't report a
  // login, signedIn is undefined and nobody is told to log in.
  const signedOut = runtime === 'codex' && reported(computer, runtime)?.signedIn === false;
  return signedOut ? `Run codex login on ${computer.name} first.` : undefined;
}

/**
 * Not quite the editor's owner: for an agent of the workspace the editor passes "the workspace"
 * here, which upperFirst turns into the start of a sentence.
 */
interface ComputersProps extends Pick<RunsOnEditorProps, 'computers'> {
  /** Who owns the computers: a first name or "the workspace"; null when that is the viewer. */
  owner: string | null;
  /**
   * A gateway's id from the draft. When it is null or not in the list, no row is checked.
   */
  chosen: string | null;
  onChoose: (id: string) => void;
}

/**
 * A null owner means the viewer's own computers. This changes the note for an empty list, and adds
 * the button to the screen where they are managed.
 */
function Computers({ computers, chosen, owner, onChoose }: ComputersProps) {
  const today = useToday();
  return (
    <>
      {computers.length === 0 && (
        <Note icon="laptop">
          {owner
            ? `${upperFirst(owner)} has no computers yet.`
            : 'You have no computers yet. Add one from Computers in You, or from the desktop app.'}
        </Note>
      )}
      <ActionList>
        {computers.map(({ id, name, online, lastSeenAt, alwaysOn }) => (
          <Action
            key={id}
            icon={online ? 'laptop' : 'monitor-off'}
            label={name}
            sub={`${online ? 'Online' : `Offline · ${formatLastSeen(lastSeenAt, today)}`}${alwaysOn ? ' · always on' : ''}`}
            checked={id === chosen}
            onPress={() => onChoose(id)}
          />
        ))}
      </ActionList>
      {!owner && (
        <Button
          size="sm"
          variant="ghost"
          icon="laptop"
          onPress={() => openScreen('/computers')}
          style={{ marginTop: 6 }}
        >
          Computers
        </Button>
      )}
    </>
  );
}

/**
 * Value is the type of the options' values, so onChange hands back that narrower type and callers
 * needn't cast. The current value is a plain string: one that matches no option leaves every row
 * unchecked.
 */
interface OptionsProps<Value extends string> {
  options: readonly Option<Value>[];
  value: string;
  onChange: (value: Value) => void;
  disabled?: boolean;
}

/**
 * The disabled prop turns off the whole list, as for the model under ACP, while an option's own
 * flag turns off just its row.
 */
function Options<Value extends string>({ options, value, onChange, disabled }: OptionsProps<Value>) {
  return (
    <ActionList>
      {options.map((option) => (
        <Action
          key={option.value}
          label={option.label}
          checked={option.value === value}
          disabled={disabled || option.disabled}
          onPress={() => onChange(option.value)}
        />
      ))}
    </ActionList>
  );
}
