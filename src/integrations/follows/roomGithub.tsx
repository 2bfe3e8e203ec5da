/*
 * Shows which GitHub repositories a room follows and lets its members add more. Two loads feed it:
 * the room's follows, and the repositories that the workspace's connection reaches. The second
 * decides whether the form or a note about connecting is shown, and supplies the suggestions. A
 * new follow is sent, noted as a change of the room and then fetched by reloading the list, while
 * the cards change that same list directly.
 */
import { View } from 'react-native';
import { useLoaded } from '#/core/loaded';
import type { ConversationRecord } from '#/core/records/conversations';
import { isConflict } from '#/core/server/request';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Button } from '#/ui/controls/button';
import { Note } from '#/ui/controls/card';
import { Spinner } from '#/ui/controls/marks';
import { ErrorLine, Hint, Label } from '#/ui/controls/text';
import { createStyles, useTheme } from '#/ui/theme';
import { useGithubApi } from '../github/api';
import { FollowField } from './followField';
import { RepositoryCard } from './github/repositoryCard';
import { isRepository } from './github/typed';
import { changesAnswered, noted } from './unanswered';
import { useFollowing } from './useFollowing';

const MOST_SUGGESTIONS = 12;

/** The GitHub repositories that a room follows. */
export function RoomGithub({ room }: { room: ConversationRecord }) {
  const { c } = useTheme();
  const styles = useStyles();
  const api = useGithubApi();
  const load = (id: string) => changesAnswered(id).then(() => api.subscriptions(id));
  const all = useLoaded(room.id, load);
  const { value: follows, error, reload } = all;
  // This has three outcomes: a list of names, null when GitHub isn't connected, or an error with
  // the value left undefined. The key names no room, since the call doesn't depend on one.
  const reached = useLoaded('repositories', () => api.repositories().catch(noneWhenNotConnected));
  // Each load must have answered or failed. The second is compared with undefined because null is
  // an answer too: a plain truth test would leave the spinner turning for good in a workspace
  // without GitHub.
  const loading = !(follows || error) || !(reached.value !== undefined || reached.error);
  if (loading) {
    return (
      <View style={styles.waiting}>
        <Spinner size={18} color={c.textFaint} />
      </View>
    );
  }

  // Only null counts as not connected. If the repositories couldn't be loaded for another reason,
  // the form stays, without suggestions, and a name can still be typed.
  const connected = reached.value !== null;
  const follow = async (repository: string) => {
    // Checked before anything is sent, so a pasted web address or a bare name fails here with a
    // hint at the right form.
    if (!isRepository(repository)) throw new Error('Write it as owner/repo.');
    // The reload comes after the answer, since a list fetched earlier could lack the new follow.
    // If subscribing fails, the reload is skipped and the error goes on to the form.
    await noted(room.id, api.subscribe(room.id, { repository }));
    await reload();
  };
  // Both sides are compared in small letters, so a followed "Acme/Web" also hides "acme/web" from
  // the suggestions.
  const followed = new Set(follows?.map(({ repository }) => repository.toLowerCase()));
  // The followed ones go before the list is cut: with 30 repositories reached and 5 of them
  // followed, the form shows the first 12 of the remaining 25.
  const others = reached.value?.filter((name) => !followed.has(name.toLowerCase())) ?? [];
  return (
    <View style={styles.parts}>
      <Hint style={styles.words}>
        The GitHub relay posts what happens on these repositories here. A pull request or an issue gets one
        message, kept up to date, with the rest in its thread. You can also type /github subscribe owner/repo.
      </Hint>
      {connected ? (
        <FollowForm suggestions={others.slice(0, MOST_SUGGESTIONS)} follow={follow} />
      ) : (
        <NotConnected />
      )}
      {error && <ErrorLine>{error}</ErrorLine>}
      {connected && follows?.length === 0 && (
        <Hint style={styles.words}>This room doesn't follow any repository yet.</Hint>
      )}
      {follows?.map((one) => (
        <RepositoryCard key={one.id} roomId={room.id} follow={one} all={all} />
      ))}
    </View>
  );
}

/**
 * Turns a conflict into null, which the screen reads as not connected. Any other error is thrown
 * on, so that a failed request isn't mistaken for a missing connection.
 */
function noneWhenNotConnected(error: unknown): null {
  if (isConflict(error)) return null;
  throw error;
}

interface FollowFormProps {
  suggestions: string[];
  follow: (repository: string) => Promise<unknown>;
}

function FollowForm({ suggestions, follow }: FollowFormProps) {
  const styles = useStyles();
  // The buttons and the text field share this one state, so a follow started from either disables
  // all the suggestions until it is done.
  const following = useFollowing(follow);
  return (
    <View>
      <Label style={styles.label}>Follow a repository</Label>
      <View style={styles.form}>
        {suggestions.length > 0 && (
          <View style={styles.suggestions}>
            {suggestions.map((name) => (
              <Button
                key={name}
                size="sm"
                variant="secondary"
                accessibilityLabel={`Follow ${name}`}
                disabled={following.busy}
                onPress={() => following.start(name)}
              >
                {name}
              </Button>
            ))}
          </View>
        )}
        <FollowField following={following} label="Repository to follow" placeholder="owner/repo" />
      </View>
    </View>
  );
}

function NotConnected() {
  const isOwner = useWorkspaceValue(({ me }) => me.role === 'owner');
  const who = isOwner
    ? 'Connect it on the desktop app, in Settings › Workspace › Connections.'
    : 'A workspace owner connects it, in Settings › Workspace › Connections.';
  return <Note icon="info">{`Following a repository needs GitHub connected to the workspace. ${who}`}</Note>;
}

const useStyles = createStyles(() => ({
  waiting: { alignItems: 'center', paddingVertical: 20 },
  parts: { gap: 14 },
  words: { marginTop: 0 },
  label: { marginTop: 0 },
  form: { gap: 10 },
  suggestions: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
}));
