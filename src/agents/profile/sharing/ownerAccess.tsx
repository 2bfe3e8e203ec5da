/*
 * Shows how far an agent goes for people other than its owner, and saves a setting as soon as it
 * is picked. The access record is loaded by agent id, and until it arrives a placeholder with any
 * load error stands in for all the groups. A change or a revocation runs through the same `run`,
 * so one busy flag locks the controls while either is under way. The record each call answers with
 * goes to `show`, which is how the controls come to display what was saved and not merely what was
 * tapped.
 */
import { useOwnerAsks } from '#/activity/ownerAsks';
import type { AccessChange } from '#/activity/ownerAsksApi';
import { useLoaded } from '#/core/loaded';
import type { AccessGrant, AgentAccess, AskFirst } from '#/core/records/inbox';
import { firstName } from '#/core/text/format';
import { useWorkspaceNow } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { Note } from '#/ui/controls/card';
import { useToast } from '#/ui/toast';
import type { DetailedChoice } from '../../vocabulary/choices';
import type { Agent } from '../draft';
import { Group, NotYet, RadioList, SwitchRow } from '../sectionKit';
import { GivenAccess } from './givenAccess';

/**
 * The ids are the `othersReach` values sent to the server, so labels can be reworded freely but an
 * id can't. With full access the list is disabled, because the agent then reaches everything for
 * anyone anyway.
 */
const REACH: DetailedChoice<AgentAccess['settings']['othersReach']>[] = [
  {
    id: 'folder',
    label: 'Only its folder, and what you allow',
    detail: 'Their requests read and run in its folder. Anything else waits for your OK.',
  },
  {
    id: 'computer',
    label: 'As far as its access reaches',
    detail: 'Their requests can read files anywhere on your computer, like yours can.',
  },
];

const ASKING: DetailedChoice<AskFirst>[] = [
  { id: 'confirm', label: 'Ask me first', detail: 'You see the exact question and send it yourself.' },
  { id: 'on', label: 'Send it', detail: 'It asks as soon as you tell it to.' },
  { id: 'off', label: 'Never', detail: 'It tells you to ask them yourself.' },
];

/**
 * Takes the same three values as `ASKING`, but here the card under `confirm` goes to the people
 * who asked, not to the owner. The group is drawn only if the settings carry a `postElsewhere`
 * value.
 */
const POSTING: DetailedChoice<AskFirst>[] = [
  {
    id: 'confirm',
    label: 'Ask me first',
    detail: "When it would reach people who weren't there, they see a card and post it with one tap.",
  },
  {
    id: 'on',
    label: 'Post it',
    detail:
      'It posts at once, and leaves a line where they asked. Bringing it into a private room still asks.',
  },
  { id: 'off', label: 'Never', detail: 'It tells them to post it themselves.' },
];

/** How far the agent goes for people other than its owner, and towards them. Each change is saved at once. */
export function OwnerAccess({ agent }: { agent: Agent }) {
  const toast = useToast();
  const workspaceNow = useWorkspaceNow();
  const { api } = useOwnerAsks();
  const { value: access, error, show } = useLoaded(agent.id, api.access);
  const { busy, run } = useBusy();
  // Has to stay below the hooks: React needs the same hooks in the same order on each render,
  // loaded or not.
  if (!access) {
    return (
      <Group>
        <NotYet error={error} />
      </Group>
    );
  }

  const { settings, grants, canEdit } = access;
  const locked = busy || !canEdit;
  // Sends just the one field that changed, such as `{ othersReach: 'folder' }`, so other settings
  // are not written back from an older copy. If the call fails, neither `show` nor the toast is
  // reached.
  const change = (setting: AccessChange, done = 'Saved') =>
    run(async () => {
      show(await api.saveAccess(agent.id, setting));
      toast.show(done);
    });
  // Handed to `GivenAccess` when the viewer can edit or managers may answer, so a manager can get
  // it while the settings above stay locked.
  const takeBack = ({ id, requesterId }: AccessGrant) =>
    run(async () => {
      show(await api.revoke(agent.id, id));
      // The name is looked up after the answer, from the workspace as it is by then. The requester
      // may no longer be a member, hence the `?.`.
      toast.show(`Taken back from ${firstName(workspaceNow().member(requesterId)?.displayName)}`);
    });
  return (
    <>
      <Group title="What people you share it with can reach" sub={reachWords(agent)}>
        <RadioList
          options={REACH}
          value={settings.othersReach}
          disabled={locked || agent.agent.accessLevel === 'full'}
          onChange={(othersReach) => change({ othersReach })}
        />
      </Group>
      <Group title="When someone needs more">
        <SwitchRow
          label="People who manage it can answer too"
          detail="By default only you answer. Turn on to let the people you gave “Can mention and edit” answer as well."
          checked={settings.managersAnswer}
          disabled={locked}
          onChange={(managersAnswer) =>
            change({ managersAnswer }, managersAnswer ? 'Managers can answer' : 'Only you answer')
          }
        />
      </Group>
      <GivenAccess
        grants={grants}
        busy={busy}
        takeBack={canEdit || settings.managersAnswer ? takeBack : undefined}
      />
      <Group
        title="Asking teammates for you"
        sub="When you ask it to, it can ask a teammate a question for you and carry on with their answer."
      >
        <RadioList
          options={ASKING}
          value={settings.messageTeammates}
          disabled={locked}
          onChange={(messageTeammates) => change({ messageTeammates })}
        />
      </Group>
      {settings.postElsewhere && (
        <Group
          title="Posting in other conversations for you"
          sub="When the person it works for asks, it posts a message or a file, or forwards one, in another conversation they're in: never one they aren't."
        >
          <RadioList
            options={POSTING}
            value={settings.postElsewhere}
            disabled={locked}
            onChange={(postElsewhere) => change({ postElsewhere })}
          />
        </Group>
      )}
      <Group>
        <Note>Backup approvers, and approving someone in advance, are set on the desktop app.</Note>
      </Group>
    </>
  );
}

/**
 * Full access decides before the runtime does. A record without a runtime counts as `claude-code`:
 * `edit` with no runtime gives the sentence about deciding on a card.
 */
function reachWords({ agent: { accessLevel, runtime = 'claude-code' } }: Agent): string {
  if (accessLevel === 'full') {
    return 'It has full access, so it reaches whatever your computer can for anyone you share it with.';
  }
  return runtime === 'claude-code'
    ? 'When someone else needs more, it asks you, and you decide on a card.'
    : 'Kept to its folder on Claude Code agents. Other runtimes read as far as their own sandbox allows.';
}
