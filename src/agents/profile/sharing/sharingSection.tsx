/*
 * Puts together the sharing page of an agent: where it runs, who may mention it, and whether their
 * requests wait for approval. These choices are gathered as edits and saved together from the
 * footer, while the pause and owner access groups below save on their own at once. The chosen
 * mode, not the saved one, decides which groups appear, so picking “Specific people” opens the
 * list before anything is saved.
 */
import type { AccessLevel } from '#/core/records/agents';
import { serverHas } from '#/core/server/features';
import { useWorkspaceValue } from '#/core/workspace/context';
import { runtimeLabel } from '../../vocabulary/runtimes';
import { useSaveFooter } from '../saveFooter';
import type { SectionProps } from '../section';
import { Group, Intro, RadioList } from '../sectionKit';
import { OwnerAccess } from './ownerAccess';
import { PauseAgent } from './pauseAgent';
import { People } from './people';
import { useSharingEdits } from './useSharingEdits';

/**
 * Each sentence follows the one that names the computer, which is what “there” points to. A level
 * that is not in this table falls back to the `read_only` sentence.
 */
const REACH: Record<AccessLevel, string> = {
  read_only: 'It can read files there, not change them.',
  edit: 'It can edit files in its folder there.',
  full: 'It can run any command there.',
};

/** Whom the agent works for besides its owner, and on what terms. */
export function SharingSection({ agent }: SectionProps) {
  // A record without an access level is described as read-only. An agent with a `job` gets neither
  // the pause nor the owner access group, whatever the server supports.
  const { runtime, acp, accessLevel = 'read_only', job, ownership } = agent.agent;
  const ofWorkspace = ownership === 'workspace';
  // The computer's name comes from the agent's gateway; without one the wording depends on who
  // owns the agent. The two flags hide groups whose calls the server doesn't offer.
  const { computer, workspaceName, pauses, ownerAccess } = useWorkspaceValue((workspace) => ({
    computer:
      workspace.agentGateway(agent.id)?.name ?? (ofWorkspace ? 'a workspace computer' : 'your computer'),
    workspaceName: workspace.state.workspace.name,
    pauses: serverHas(workspace, 'pause'),
    ownerAccess: serverHas(workspace, 'owner-access'),
  }));
  // What is left over, namely the count, the busy state, save and cancel, goes to the footer as it
  // is. A field added to the hook's result ends up there too unless it is taken out here.
  const { saved, chosen, change, ...footer } = useSharingEdits(agent);
  useSaveFooter({ ...footer, label: 'Save sharing' });
  return (
    <>
      <Intro>
        Whoever asks, it runs on {computer}
        {ofWorkspace ? '.' : ` with your ${runtimeLabel(runtime, acp)} login.`}{' '}
        {REACH[accessLevel] ?? REACH.read_only}
      </Intro>
      <Group title="Who can mention it">
        <RadioList
          options={[
            { id: 'private', label: 'Only me', detail: "Others don't see it in the @ list." },
            {
              id: 'people',
              label: 'Specific people',
              detail: 'Choose who can use it, and who can also change its settings.',
            },
            {
              id: 'everyone',
              label: `Everyone in ${workspaceName}`,
              detail: "Anyone can mention it in rooms and conversations they're in.",
            },
          ]}
          value={chosen.mode}
          onChange={(mode) => change({ mode })}
        />
      </Group>
      {chosen.mode === 'people' && (
        <People
          agent={agent}
          saved={saved.shares}
          shares={chosen.shares}
          onChange={(shares) => change({ shares })}
        />
      )}
      {chosen.mode !== 'private' && (
        <Group title="When someone else asks" sub="You can always see who asked, in the thread.">
          <RadioList
            options={[
              { id: 'auto', label: 'Run right away', detail: 'Best for read-only helpers, like research.' },
              {
                id: 'ask',
                label: 'Ask me first',
                detail: `You get Approve or Decline before it starts.${accessLevel === 'full' ? ' Recommended with full access.' : ''}`,
              },
            ]}
            value={chosen.approval}
            onChange={(approval) => change({ approval })}
          />
        </Group>
      )}
      {pauses && !job && <PauseAgent agent={agent} />}
      {ownerAccess && !job && <OwnerAccess agent={agent} />}
    </>
  );
}
