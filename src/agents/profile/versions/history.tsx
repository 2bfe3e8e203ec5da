/*
 * Lists the agent's published versions and offers to go back to one. History decides which rows
 * get the button, and PublishedVersion turns a version's record into the texts that VersionRow
 * lays out. The order is taken as given: the first version is treated as the latest.
 */
import type { ConfigHistory, ConfigVersion } from '#/core/records/agentSetup';
import { useWorkspaceValue } from '#/core/workspace/context';
import { ActionList } from '#/ui/controls/lists';
import { Badge } from '#/ui/controls/marks';
import { Hint } from '#/ui/controls/text';
import { type Taking, VersionRow } from './versionRow';

interface HistoryProps {
  history: ConfigHistory;
  taking: Taking | null;
}

/** The agent's own versions, newest first. */
export function History({ history: { versions, unpublished }, taking }: HistoryProps) {
  if (versions.length === 0) return <Hint>No versions yet.</Hint>;
  return (
    <ActionList>
      {versions.map((version, place) => {
        // The newest is worth going back to only when something changed since.
        const current = place === 0 && unpublished.length === 0;
        return (
          <PublishedVersion
            key={version.id}
            version={version}
            latest={place === 0}
            taking={current ? null : taking}
          />
        );
      })}
    </ActionList>
  );
}

interface PublishedVersionProps {
  version: ConfigVersion;
  latest: boolean;
  taking: Taking | null;
}

function PublishedVersion({ version, latest, taking }: PublishedVersionProps) {
  // Undefined when the workspace has no member with that id; the row then says someone.
  const publisher = useWorkspaceValue(({ member }) => member(version.publishedBy)?.displayName);
  return (
    <VersionRow
      version={version}
      badge={latest && <Badge tone="neutral">latest</Badge>}
      publisher={publisher ?? 'someone'}
      evaluation={evaluationOf(version)}
      about={contentOf(version)}
      taking={taking}
      label="Go back to this"
      icon="rotate-ccw"
    />
  );
}

/**
 * Null when no evaluation was recorded, which leaves it out of the row. An override wins over the
 * score: with 3 of 4 passed and an override, its text shows and the numbers don't.
 */
function evaluationOf({ evaluation }: ConfigVersion): string | null {
  if (!evaluation) return null;
  const { passed, total, override } = evaluation;
  return override
    ? `published without a passing evaluation: ${override}`
    : `evaluated: ${passed} of ${total} passed`;
}

/**
 * Joins the parts that have something to say. An empty model is named as the default, while an
 * empty template or skill list is dropped. An access level of read_only would read as "read only
 * access".
 */
function contentOf({ config: { runtime, model, accessLevel, template, skills } }: ConfigVersion): string {
  return [
    runtime,
    model || 'its default model',
    `${accessLevel.replace('_', ' ')} access`,
    template,
    skills.length > 0 && `skills: ${skills.join(', ')}`,
  ]
    .filter(Boolean)
    .join(' · ');
}
