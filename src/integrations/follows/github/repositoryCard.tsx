/*
 * Shows one followed repository with everything that can be set for it, and lets a member end the
 * follow. The card draws from the follow it is given and keeps no copy: each control hands an edit
 * to the change object, which reads the follow afresh from the server, writes the result and puts
 * the answer into the room's list, from where the card is drawn again. Presses report failures in
 * a toast, while typed names return the server's answer to their field.
 */
import { View } from 'react-native';
import type { GithubSubscription } from '#/core/records/github';
import { askAlert } from '#/platform/alert';
import { openInApp } from '#/platform/browser';
import { Button } from '#/ui/controls/button';
import { Icon } from '#/ui/icon';
import { Pills } from '#/ui/pills';
import { PressableText } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { FEATURES } from './choices';
import { withFeature } from './followSettings';
import { NamesField } from './namesField';
import { RunsBlock } from './runsBlock';
import { SwitchLine } from './switchLine';
import { namesIn } from './typed';
import { type ChangeFollow, type RoomFollows, useFollowSettings } from './useFollowSettings';

interface RepositoryCardProps {
  roomId: string;
  follow: GithubSubscription;
  /**
   * Only its change function is used: it swaps this follow for the server's answer in the list, or
   * takes it out once the follow has ended.
   */
  all: RoomFollows;
}

/** A repository that a room follows, and what the room hears of it. */
export function RepositoryCard({ roomId, follow, all }: RepositoryCardProps) {
  // The last two also tell what the server knows: without skipDrafts the audience switches stay
  // away, and without workflowMode the block for runs does. That block also needs the workflows
  // feature to be on.
  const { repository, features, branches, labels, skipDrafts, workflowMode } = follow;
  const styles = useStyles();
  // The queue behind these is made once per mounted card and holds on to the first follow's id, so
  // a card must not be reused for another follow. The list that draws the cards keys them by that
  // id.
  const { change, end } = useFollowSettings(roomId, follow, all);
  return (
    <View role="group" aria-label={repository} style={styles.card}>
      <Head repository={repository} onEnd={end} />
      <Pills
        label="What this room hears about"
        options={FEATURES}
        value={features}
        onPress={(id) => {
          // The direction is settled at the press, from what is shown, but applied to the list the
          // server has when the edit runs. If workflows shows as off and somebody else turns it on
          // meanwhile, the press still means on and leaves it on, where a blind toggle would turn
          // it off.
          const on = !features.includes(id);
          // Turning off the last feature throws inside the edit, before anything is written, and
          // the message ends up in the toast.
          change.now((now) => ({ features: withFeature(now.features, id, on) }));
        }}
      />
      <NamesField
        keep={`follow:${follow.id}:branches`}
        title="Branches"
        label="Branches for commits and workflow runs"
        placeholder="Default branch only"
        hint="For commits and workflow runs. Names or patterns like release/*, or * for all."
        names={branches ?? []}
        onSave={async (typed) => {
          const names = namesIn(typed);
          // A field with no names in it is written as null, not as an empty list: " main, ," gives
          // ["main"], while " , " gives null.
          const now = await change.typed(() => ({ branches: names.length > 0 ? names : null }));
          // The answer is undefined once the room no longer follows the repository. The field
          // compares the returned names with those it is given, to decide whether the text may
          // stay as it was typed.
          return now?.branches ?? [];
        }}
      />
      <NamesField
        keep={`follow:${follow.id}:labels`}
        title="Labels"
        label="Only issues and pull requests with these labels"
        placeholder="Any label"
        hint="Only issues and pull requests with one of these. A minus leaves one out: -wip."
        names={labels}
        onSave={async (typed) => (await change.typed(() => ({ labels: namesIn(typed) })))?.labels ?? []}
      />
      {skipDrafts !== undefined && (
        <View style={styles.block}>
          <Audience follow={follow} change={change} />
        </View>
      )}
      {workflowMode && features.includes('workflows') && (
        <View style={styles.block}>
          <RunsBlock follow={follow} change={change} />
        </View>
      )}
    </View>
  );
}

function Head({ repository, onEnd }: { repository: string; onEnd: () => void }) {
  const { c } = useTheme();
  const styles = useStyles();
  // Nothing is sent before the destructive button is pressed. The end then waits in the same queue
  // as the edits, so a change still under way is answered first.
  const ask = () =>
    askAlert({
      title: `Unfollow ${repository}?`,
      message: 'This room stops hearing about it.',
      buttons: [
        { text: 'Cancel', style: 'cancel' },
        { text: 'Unfollow', style: 'destructive', onPress: onEnd },
      ],
    });
  return (
    <View style={styles.head}>
      <Icon name="git-branch" size={18} color={c.textMuted} />
      <PressableText
        role="link"
        numberOfLines={1}
        onPress={() => openInApp(`https://github.com/${repository}`)}
        style={styles.name}
      >
        {repository}
      </PressableText>
      <Button size="sm" variant="ghost" onPress={ask}>
        Unfollow
      </Button>
    </View>
  );
}

/** Whose doings the room hears of. */
function Audience({ follow, change }: { follow: GithubSubscription; change: ChangeFollow }) {
  // The draft switch is the reverse of what is stored: on writes skipDrafts false. Each switch
  // writes the value it was moved to and ignores the current one, so the same edit run twice gives
  // the same result. The other two count as off when the server leaves them out.
  const { skipDrafts, onlyMembers = false, skipBots = false } = follow;
  const styles = useStyles();
  return (
    <View role="group" aria-label="Who and what this room hears from" style={styles.switches}>
      <SwitchLine
        label="Draft pull requests"
        detail={
          skipDrafts
            ? "Off: a pull request is posted once it's ready for review."
            : "On: drafts are posted as they're opened."
        }
        on={!skipDrafts}
        onChange={(on) => change.now(() => ({ skipDrafts: !on }))}
      />
      <SwitchLine
        label="Only people in this workspace"
        detail="Only what people who've linked their GitHub login here do."
        on={onlyMembers}
        onChange={(on) => change.now(() => ({ onlyMembers: on }))}
      />
      <SwitchLine
        label="Skip bots"
        detail="Nothing by Dependabot, Renovate or other apps."
        on={skipBots}
        onChange={(on) => change.now(() => ({ skipBots: on }))}
      />
    </View>
  );
}

const useStyles = createStyles((c) => ({
  card: {
    paddingBottom: 16,
    paddingHorizontal: 14,
    borderWidth: 1,
    borderRadius: 18,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
  },
  head: { flexDirection: 'row', alignItems: 'center', gap: 10, marginRight: -8, paddingVertical: 8 },
  name: { ...type.ui, flex: 1, fontWeight: '600', color: c.textLink },
  block: { marginTop: 18, paddingTop: 16, borderTopWidth: 1, borderTopColor: c.lineFaint },
  switches: { gap: 16 },
}));
