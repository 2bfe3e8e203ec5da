/*
 * Lists the branches and pull requests linked to a task and offers a branch name to copy. The
 * links come with the task's detail, while the ref and the title come from the task itself, so the
 * copy button works before the detail has loaded. Each link becomes a row with an icon, a name and
 * a word for its state, chosen by the small functions below.
 */
import { Text, View } from 'react-native';
import type { GitLink } from '#/core/records/work';
import { plural } from '#/core/text/format';
import { openInApp } from '#/platform/browser';
import { Button } from '#/ui/controls/button';
import { Hint } from '#/ui/controls/text';
import { Icon, type IconName } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { branchFor } from '../../rules/branch';
import { useTask } from '../taskContext';
import { Section } from './section';

/** The task's branches and pull requests. */
export function TaskGit() {
  const { todo, detail, ops } = useTask();
  const { ref, title, suggestion } = todo;
  // Without a ref there is nothing to name in a branch. A task that is still a pending suggestion
  // gets no Git section either.
  if (!ref || suggestion === 'pending') return null;
  // Empty both before the detail has loaded and when nothing is linked. The hint below therefore
  // tests the detail too, or it would show up during loading.
  const links = detail?.git ?? [];
  // The first open branch is the one to copy. If there is none, branchFor makes a name from the
  // ref and the title, so a deleted branch is not offered again.
  const branch = links.find(({ kind, state }) => kind === 'branch' && state === 'open');
  return (
    <Section title="Git">
      {links.map((link) => (
        <Link key={link.id} link={link} />
      ))}
      {detail && links.length === 0 && (
        <Hint style={{ marginTop: 0 }}>
          {`Name ${ref} in a branch, a commit or a pull request, and it shows here.`}
        </Hint>
      )}
      <Button
        size="sm"
        variant="secondary"
        icon="copy"
        onPress={() => ops.copy(branch?.ref ?? branchFor(ref, title))}
        style={{ marginTop: 10 }}
      >
        Copy branch name
      </Button>
    </Section>
  );
}

function Link({ link }: { link: GitLink }) {
  const { c } = useTheme();
  const styles = useStyles();
  const { kind, ref, title, url } = link;
  const isBranch = kind === 'branch';
  const content = (
    <>
      <Icon name={iconOf(link)} size={16} color={c.textMuted} />
      <Text numberOfLines={1} style={[styles.name, isBranch && styles.branch]}>
        {isBranch ? ref : `#${ref} ${title}`}
      </Text>
      <Text style={styles.word}>{isBranch ? branchWord(link) : pullRequestWord(link)}</Text>
    </>
  );
  // Only a pull request with a url can be pressed. A branch stays a plain row even if it has one.
  if (isBranch || !url) return <View style={styles.link}>{content}</View>;
  return (
    <Pressable
      role="link"
      onPress={() => openInApp(url)}
      style={({ pressed }) => [styles.link, pressed && styles.pressed]}
    >
      {content}
    </Pressable>
  );
}

function iconOf({ kind, state }: GitLink): IconName {
  if (kind === 'branch') return 'git-branch';
  return state === 'merged' ? 'git-merge' : 'git-pull-request';
}

/**
 * A branch is described by its number of commits in every state but "deleted".
 */
function branchWord({ state, commits }: GitLink): string {
  return state === 'deleted' ? STATES.deleted : plural(commits, 'commit');
}

/**
 * The type asks for words for each state, so a state added to GitLink fails to compile until it
 * has an entry here. Branches use only the last one.
 */
const STATES: Readonly<Record<GitLink['state'], string>> = {
  draft: 'Draft',
  open: 'Ready for review',
  merged: 'Merged',
  closed: 'Closed',
  deleted: 'Deleted',
};

function pullRequestWord({ state, reviewState }: GitLink): string {
  // A review counts only while the pull request is open: one that was approved and then merged
  // reads "Merged". Any review state other than "approved" reads as changes requested, and an open
  // one without a review falls through to "Ready for review".
  if (state === 'open' && reviewState) return reviewState === 'approved' ? 'Approved' : 'Changes requested';
  // A state without words here is shown as it came.
  return STATES[state] ?? state;
}

/**
 * The name takes the free width and is cut to one line, which keeps the word for the state whole
 * at the right edge.
 */
const useStyles = createStyles((c) => ({
  link: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 10 },
  pressed: { opacity: 0.5 },
  name: { ...type.body, flex: 1, color: c.textStrong },
  branch: { fontFamily: fonts.mono, fontSize: 13 },
  word: { ...type.meta, color: c.textMuted },
}));
