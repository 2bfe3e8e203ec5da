/*
 * Lists the working copies that agents keep for a task, with their branch, their changes, overlaps
 * with other tasks and, where allowed, a button to remove them. A press on it first asks the
 * member, and only their consent starts the caller's removal, during which that panel's button
 * shows as busy. Whether removal is allowed is read from each working copy, so the caller settles
 * it beforehand.
 */
import { Text, View } from 'react-native';
import type { TaskWorktree, WorktreeOverlap } from '#/core/records/work';
import { useWorkspaceValue } from '#/core/workspace/context';
import { askAlert } from '#/platform/alert';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { inOrder } from '#/ui/inOrder';
import { changedFilesLine } from '../words';
import { ChangedFiles, Panel, shortCommit, usePanelStyles } from './panel';
import { WarningLine } from './warningLine';

interface WorktreeListProps {
  worktrees: readonly TaskWorktree[];
  /** The member has said that it may go. */
  onRemove: (worktree: TaskWorktree) => Promise<unknown>;
}

/** The agents' working copies for a task. */
export function WorktreeList({ worktrees, onRemove }: WorktreeListProps) {
  const styles = usePanelStyles();
  if (worktrees.length === 0) return null;
  return (
    <View style={styles.list}>
      {worktrees.map((worktree) => (
        <Worktree key={worktree.id} worktree={worktree} onRemove={() => onRemove(worktree)} />
      ))}
    </View>
  );
}

interface WorktreeProps {
  worktree: TaskWorktree;
  onRemove: () => Promise<unknown>;
}

function Worktree({ worktree, onRemove }: WorktreeProps) {
  const styles = usePanelStyles();
  const { busy, run } = useBusy();
  const { status, computerName, changedFiles, uncommitted, overlaps, note, canRemove } = worktree;
  const agent = useWorkspaceValue(({ member }) => member(worktree.agentId)?.displayName ?? 'An agent');
  const active = status === 'active';
  // Parts that don't apply are false and get filtered out, so a removed copy says nothing about
  // being kept, and a count of 0 uncommitted files isn't mentioned.
  const state = [
    changedFilesLine(changedFiles?.length),
    uncommitted > 0 && `${uncommitted} not committed`,
    active && "kept on its computer until it's merged or pushed",
  ];
  return (
    <Panel label={`Working copy${active ? '' : ', removed'} · ${agent} on ${computerName}`}>
      <Text style={styles.code}>{branchLine(worktree)}</Text>
      <Text style={styles.body}>{state.filter(Boolean).join(' · ')}</Text>
      {inOrder(overlaps ?? [], (overlap) => (
        <WarningLine>{overlapLine(overlap)}</WarningLine>
      ))}
      {note ? <Text style={styles.quiet}>{`Kept: ${note}`}</Text> : null}
      <ChangedFiles paths={changedFiles} />
      {canRemove && (
        <Button
          size="sm"
          variant="ghost"
          icon="trash-2"
          busy={busy}
          style={styles.button}
          onPress={() => askToRemove(() => run(onRemove))}
        >
          Remove working copy
        </Button>
      )}
    </Panel>
  );
}

/**
 * The arrow appears only once the branch has a commit beyond its base. With equal commits, or no
 * head commit, the line ends at the base.
 */
function branchLine({ branch, baseRef, baseCommit, headCommit }: TaskWorktree): string {
  const moved = headCommit && headCommit !== baseCommit ? ` → ${shortCommit(headCommit)}` : '';
  return `${branch} from ${baseRef} ${shortCommit(baseCommit)}${moved}`;
}

const NAMED_FILES = 3;

/**
 * With 5 files this names the first 3 "and 2 more"; with exactly 3 the rest is 0 and nothing is
 * added.
 */
function overlapLine({ title, files }: WorktreeOverlap): string {
  const task = title ? `“${title}”` : "Another task you can't see";
  const rest = files.length - NAMED_FILES;
  const named = files.slice(0, NAMED_FILES).join(', ');
  const more = rest > 0 ? ` and ${rest} more` : '';
  return `${task} also changes ${named}${more}. Maybe not a conflict: worth a look before merging.`;
}

/**
 * Returns at once, before the member has answered. Cancelling calls nothing, so the busy state
 * begins only after "Remove" is pressed.
 */
function askToRemove(remove: () => void): void {
  askAlert({
    title: 'Remove this working copy?',
    message: "Its computer keeps it if anything in it isn't saved elsewhere. The branch stays.",
    buttons: [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Remove', style: 'destructive', onPress: remove },
    ],
  });
}
