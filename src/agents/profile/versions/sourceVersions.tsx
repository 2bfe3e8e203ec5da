/*
 * Lists the versions of the agent that this one was copied from, and offers to take another of
 * them. The versions are loaded by the source agent's id, while the copy's own record tells which
 * one is in use and which is newest. If the source is gone, a hint takes the place of the list,
 * even if versions had been loaded.
 */
import { useLoaded } from '#/core/loaded';
import type { AgentInfo } from '#/core/records/agents';
import { useWorkspaceValue } from '#/core/workspace/context';
import { ActionList } from '#/ui/controls/lists';
import { Badge } from '#/ui/controls/marks';
import { Hint } from '#/ui/controls/text';
import { Group, NotYet } from '../sectionKit';
import { useAgentConfigsApi } from './api';
import { type Taking, VersionRow } from './versionRow';

interface SourceVersionsProps {
  copiedFrom: NonNullable<AgentInfo['copiedFrom']>;
  taking: Taking | null;
}

/** The versions of the agent that this one was copied from. */
export function SourceVersions({ copiedFrom, taking }: SourceVersionsProps) {
  const api = useAgentConfigsApi();
  const { agentId, version: copied, versionId, latestVersion } = copiedFrom;
  // The source may not be a member that this workspace knows, so the title line has other words
  // for it.
  const source = useWorkspaceValue(({ member }) => member(agentId)?.displayName);
  const { value, gone, error } = useLoaded(copiedFrom, () => api.versions(agentId), { keep: agentId });
  return (
    <Group
      title="Copied from"
      sub={`${source ?? 'the agent it came from'}, version ${copied ?? '?'}. It runs on your computer, with your login: only the configuration came with it.`}
    >
      {gone && <Hint>Its versions aren't shared with you any more. Your copy keeps working as it is.</Hint>}
      {!gone && !value && <NotYet error={error} />}
      {!gone && (
        <ActionList>
          {value?.versions.map((version) => {
            // The version in use is matched by id and the newest by number. When both are the same
            // row, the badge says in use, and there is no button to take it.
            const inUse = version.id === versionId;
            const newest = version.version === latestVersion;
            return (
              <VersionRow
                key={version.id}
                version={version}
                badge={inUse ? <Badge tone="neutral">in use</Badge> : newest && <Badge>newest</Badge>}
                taking={inUse ? null : taking}
                label="Use this version"
              />
            );
          })}
        </ActionList>
      )}
    </Group>
  );
}
