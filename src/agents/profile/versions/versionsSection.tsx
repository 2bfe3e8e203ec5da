/*
 * Renders the part of an agent's profile that deals with its configuration as numbered versions:
 * publishing one, taking one over, letting others copy, and looking back. Publishing and taking go
 * to the server first and then reload the history, so the lists follow what the server has. One
 * busy flag is shared by the publish form, the switch and the version lists, so that work begun in
 * one of them shows in the others too.
 */
import { useState } from 'react';
import { useLoaded } from '#/core/loaded';
import type { ConfigVersion } from '#/core/records/agentSetup';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { Note } from '#/ui/controls/card';
import { useToast } from '#/ui/toast';
import type { SectionProps } from '../section';
import { Group, Intro, NotYet, SwitchRow } from '../sectionKit';
import { useAgentConfigsApi } from './api';
import { History } from './history';
import { Publish } from './publish';
import { SourceVersions } from './sourceVersions';

/** What the agent is, as versions that it can go back to and that others can copy. */
export function VersionsSection({ agent, canEdit }: SectionProps) {
  const toast = useToast();
  const api = useAgentConfigsApi();
  const workspaceNow = useWorkspaceNow();
  const { id, displayName } = agent;
  const { ownerMemberId, configVersion, copiedFrom, configShared = false, evalGate = false } = agent.agent;
  // Taking a version and sharing hinge on owning the agent, publishing on canEdit. Somebody who
  // may edit but isn't the owner can publish, yet has no switch and gets null for taking.
  const owns = useWorkspaceValue(({ me }) => me.id === ownerMemberId);
  const { busy, run } = useBusy();
  // Replaced as a whole by the answer to each take, so a version that lacks nothing clears the
  // note. It isn't stored, and is gone once the section unmounts.
  const [missing, setMissing] = useState<string[]>([]);
  // Asked for again whenever the agent is at another version, whoever brought it there.
  const history = useLoaded({ configVersion, copiedFrom }, () => api.versions(id), { keep: id });

  const publish = async (summary: string) => {
    const { version } = await api.publish(id, summary);
    toast.show(`Published version ${version}`);
    // Until the history has it, the button would publish the same version again.
    await history.reload();
  };
  const take = async (version: ConfigVersion, done: string) => {
    // The answer brings the changed agent along with what it still lacks. Putting that agent into
    // the workspace is what moves this section to the new configVersion.
    const answer = await api.apply(id, version.id);
    workspaceNow().upsertMember(answer.agent);
    setMissing(answer.missing.map(({ detail }) => detail));
    toast.show(`${displayName} ${done} version ${version.version}`);
    // Not awaited, unlike in publish: the version has been taken by now, and busy needn't last
    // until the list is back.
    history.reload();
  };
  const share = (shared: boolean) => workspaceNow().upsertMember(api.share(id, shared));

  // The words passed in become the middle of the toast: "is back to" gives "Scout is back to
  // version 3". Null instead of an object tells the lists that this viewer can't take a version.
  const taking = (done: string) =>
    owns ? { busy, take: (version: ConfigVersion) => run(() => take(version, done)) } : null;
  // The publish form is left out when the history failed to load and no earlier one is at hand.
  // While it is still loading the form is there, with an undefined history.
  return (
    <>
      <Intro>
        What {displayName} is, kept as versions others can copy: its instructions, examples, abilities, tools,
        skills and model. Never its computer, folder, memories, sharing, or its MCP servers' keys.
      </Intro>
      {copiedFrom && <SourceVersions copiedFrom={copiedFrom} taking={taking('now uses')} />}
      {missing.length > 0 && (
        <Group>
          <Note icon="list-checks">Still to set up: {missing.join(' · ')}</Note>
        </Group>
      )}
      {canEdit && !(history.error && !history.value) && (
        <Publish
          agentId={id}
          history={history.value}
          evalGate={evalGate}
          busy={busy}
          run={run}
          publish={publish}
        />
      )}
      {owns && (
        <Group>
          <SwitchRow
            label="Let others copy it"
            detail="Anyone who can see it in the agent directory can make their own agent from a published version: on their computer, with their login. Nothing of yours comes with it but the configuration."
            checked={configShared}
            disabled={busy}
            onChange={(shared) => run(() => share(shared))}
          />
        </Group>
      )}
      <Group title="History">
        {history.value ? (
          <History history={history.value} taking={taking('is back to')} />
        ) : (
          <NotYet error={history.error} />
        )}
      </Group>
    </>
  );
}
