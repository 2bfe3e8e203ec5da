/*
 * Draws what agents handed in as a list of panels, each with a summary, the named remarks, links
 * to the code and the changed files. The panel helpers decide for themselves whether there is
 * something to show, so most fields are passed on unchecked.
 */
import { Text, View } from 'react-native';
import { Markdown } from '#/content/markdown/markdown';
import type { TaskEvidence } from '#/core/records/work';
import { formatDay } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { GradualRows } from '#/ui/gradualRows';
import { ChangedFiles, NamedLine, PageLink, Panel, shortCommit, usePanelStyles } from './panel';

/** What agents handed in, the latest first. */
export function EvidenceList({ evidence }: { evidence: readonly TaskEvidence[] }) {
  const styles = usePanelStyles();
  if (evidence.length === 0) return null;
  // Whichever entry comes first is called "Handed in" and the others "Earlier". Nothing is sorted
  // here, so the caller has to pass the latest one first.
  return (
    <View style={styles.list}>
      <GradualRows
        items={evidence}
        keyOf={({ id }) => id}
        draw={(entry) => <Evidence entry={entry} latest={entry.id === evidence[0]?.id} />}
      />
    </View>
  );
}

function Evidence({ entry, latest }: { entry: TaskEvidence; latest: boolean }) {
  const styles = usePanelStyles();
  const today = useToday();
  const author = useWorkspaceValue(({ member }) => member(entry.authorId)?.displayName ?? 'An agent');
  // A missing commit is dropped instead of leaving a hole: two commits are joined by an arrow, and
  // a single one stands alone without it.
  const commits = [entry.baseCommit, entry.headCommit].flatMap((commit) =>
    commit ? shortCommit(commit) : [],
  );
  return (
    <Panel label={`${latest ? 'Handed in' : 'Earlier'} · ${author} · ${formatDay(entry.createdAt, today)}`}>
      <Markdown size="small" text={entry.summary} />
      <NamedLine name="Checked:" text={entry.verification} />
      <NamedLine name="Not done or unverified:" text={entry.limitations} />
      <NamedLine name="Decided:" text={entry.decisions} />
      <NamedLine name="Open questions:" text={entry.openQuestions} />
      <NamedLine name="Next:" text={entry.nextSteps} />
      {(entry.prUrl || commits.length > 0) && (
        <View style={{ flexDirection: 'row', flexWrap: 'wrap', columnGap: 12, rowGap: 4 }}>
          {entry.prUrl && (
            <Text style={styles.body}>
              <PageLink url={entry.prUrl}>Pull request</PageLink>
            </Text>
          )}
          {commits.length > 0 && <Text style={styles.code}>{commits.join(' → ')}</Text>}
        </View>
      )}
      <ChangedFiles paths={entry.changedFiles} />
    </Panel>
  );
}
