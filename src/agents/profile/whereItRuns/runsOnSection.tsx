/*
 * Shows where an agent's runs take place: an editor for those who may edit, plain rows for the
 * others. The section narrows the workspace's gateways to the agent's computers, finds the chosen
 * one and hands it to either view. The editor works on the draft, while the reader takes its
 * values from the agent's record.
 */
import { Text } from 'react-native';
import type { Gateway } from '#/core/records/workspace';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { commandLine } from '../../vocabulary/acp';
import { agentComputers } from '../../vocabulary/computers';
import { modelLabel } from '../../vocabulary/models';
import { runtimeLabel } from '../../vocabulary/runtimes';
import { useOwnerName } from '../owner';
import type { SectionProps } from '../section';
import { Code, Group, LockedNote, ValueRows } from '../sectionKit';
import { computerState, defaultFolder } from './place';
import { RunsOnEditor } from './runsOnEditor';

/** On which computer the agent runs, with what, and how. */
export function RunsOnSection({ agent, canEdit, draft }: SectionProps) {
  const styles = useStyles();
  const owner = useOwnerName(agent);
  const gateways = useWorkspaceValue(({ state }) => state.gateways);
  const computers = agentComputers([...gateways.values()], agent.agent);
  // Looked up among the agent's own computers, not among all gateways. It is undefined when the
  // draft names none or one outside that list, and both views then say that there is no computer.
  const computer = computers.find(({ id }) => id === draft.values.gatewayId);
  const { runtime, acp } = draft.values;
  const login = `${runtimeLabel(runtime, acp)} login`;
  const ofWorkspace = agent.agent.ownership === 'workspace';
  // An owner of null means the viewer, hence "your". Otherwise it reads like "Ana's computer and
  // their" login.
  const personal = owner ? `${owner}'s computer and their ${login}` : `your computer and your ${login}`;
  // Ownership by the workspace wins over a person's name, and no login is mentioned then.
  const place = ofWorkspace ? "one of the workspace's computers" : personal;
  return (
    <>
      <Text style={styles.first}>Every run uses {place}, whoever asks.</Text>
      {canEdit ? (
        <RunsOnEditor agent={agent} draft={draft} owner={owner} computers={computers} computer={computer} />
      ) : (
        <Reader agent={agent} computer={computer} />
      )}
    </>
  );
}

/**
 * For those who can't edit. Empty fields are filled with words, so that no row is blank: a missing
 * workdir shows the default folder.
 */
function Reader({ agent, computer }: Pick<SectionProps, 'agent'> & { computer: Gateway | undefined }) {
  const today = useToday();
  const { runtime, acp, model, workdir, sessionMode } = agent.agent;
  const tool = runtimeLabel(runtime, acp);
  // Decides what an empty model is called. With no runtime or with claude-code, modelLabel words
  // it; with another tool, such as codex, the row just says "Default".
  const named = model || !runtime || runtime === 'claude-code';
  return (
    <>
      <LockedNote agent={agent} what="where it runs" />
      <Group title="Computer and model" sub={computerState(computer, today)}>
        <ValueRows
          rows={[
            ['Computer', computer?.name ?? 'No computer'],
            ['Runs with', runtime === 'acp' ? `${tool} (ACP)` : tool],
            ...(runtime === 'acp' && acp
              ? [['Command', <Code key="command">{commandLine(acp)}</Code>] as const]
              : []),
            ['Model', named ? modelLabel(model) : 'Default'],
            ['Folder', <Code key="folder">{workdir || defaultFolder(computer, agent.handle)}</Code>],
            ['Each request', sessionMode === 'visible' ? `Visible in ${tool}` : 'Headless'],
          ]}
        />
      </Group>
    </>
  );
}

const useStyles = createStyles((c) => ({
  first: { ...type.small, marginTop: 20, marginHorizontal: 18, color: c.textMuted },
}));
