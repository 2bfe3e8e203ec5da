/*
 * Loads a file's comments, draws them with a field for a new one below, and keeps the list current
 * in two ways. Events about the discussion reload it, while the person's own posts and deletions
 * are put into the loaded value as soon as the server has answered. Posting passes through a guard
 * shared by the whole module, so that trying again after a lost answer doesn't post the same words
 * twice.
 */
import { StyleSheet, Text, View } from 'react-native';
import { useLoaded } from '#/core/loaded';
import type { FileComment, WorkspaceFile } from '#/core/records/files';
import { useWorkspaceValue } from '#/core/workspace/context';
import { createOnce } from '#/core/workspace/once';
import { growing } from '#/platform/growing';
import { Button } from '#/ui/controls/button';
import { Input } from '#/ui/controls/input';
import { Spinner } from '#/ui/controls/marks';
import { ErrorLine, Hint } from '#/ui/controls/text';
import { useTyped } from '#/ui/form';
import { GradualRows } from '#/ui/gradualRows';
import { Steady } from '#/ui/steady';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { useFileChanges } from '../changes';
import { useFileShareApi } from '../shareApi';
import { Comment } from './comment';

/** Outlives the panel: after a lost answer, the next try first asks whether the comment is there. */
const once = createOnce();

/** What people say about a file, beside it. */
export function Discussion({ file: { id } }: { file: WorkspaceFile }) {
  const styles = useStyles();
  const api = useFileShareApi();
  // Needed to tell the person's own comments from those of others when a retry looks for one that
  // may have been posted already.
  const myId = useWorkspaceValue(({ me }) => me.id);
  const { value, error, reload, change } = useLoaded(id, api.comments);
  useFileChanges(id, ['discussion'], reload);

  // Changes the loaded value in place, without asking the server. `next` gets the comments as they
  // are when the change is applied, not as they were when the request began, so what arrived in
  // between is kept.
  const edit = (next: (comments: FileComment[]) => FileComment[]) =>
    change(({ comments }) => ({ comments: next(comments) }));
  // Serves both deleting and posting. An id that isn't in the list leaves the comments as they
  // were.
  const without = (comments: FileComment[], gone: string) =>
    comments.filter((comment) => comment.id !== gone);

  return (
    <>
      <Hint style={{ marginTop: 0 }}>
        What people say about this file, beside it. Everyone who can open it reads these; @handles notify the
        people in its conversation.
      </Hint>
      {error !== undefined && <ErrorLine>{error}</ErrorLine>}
      <Steady order={value?.comments.map((comment) => comment.id).join()} style={layout.comments}>
        {!value && error === undefined && <Spinner size={16} />}
        {value?.comments.length === 0 && <Text style={styles.none}>No comments yet.</Text>}
        <GradualRows
          items={value?.comments ?? []}
          keyOf={({ id }) => id}
          draw={(comment) => (
            <Comment
              comment={comment}
              onDelete={async () => {
                // The server comes first: if it refuses, the next line isn't reached and the
                // comment stays in the list.
                await api.removeComment(id, comment.id);
                edit((comments) => without(comments, comment.id));
              }}
            />
          )}
        />
      </Steady>
      <Writing
        fileId={id}
        onPost={async (text) => {
          // The key joins file and text, because the guard is shared by all discussions: the same
          // words under two files are two different posts. `known` is the list already on the
          // screen, which helps to tell an older comment with the same text from one that a lost
          // request made.
          const posted = await once({
            asked: JSON.stringify([id, text]),
            known: value?.comments,
            // Asks the server afresh, since the loaded list may not yet hold the comment. Only the
            // person's own comments with exactly this text count, so the same words from someone
            // else are no match.
            look: async () =>
              (await api.comments(id)).comments.filter(
                ({ authorId, body }) => authorId === myId && body === text,
              ),
            make: () => api.comment(id, text),
          });
          // The event about the comment may have brought it in already.
          edit((comments) => [...without(comments, posted.id), posted]);
        }}
      />
    </>
  );
}

interface WritingProps {
  fileId: string;
  /**
   * Given to `send` with the typed text. A rejection has to reach it, so the poster doesn't catch
   * failures itself.
   */
  onPost: (text: string) => Promise<void>;
}

function Writing({ fileId, onPost }: WritingProps) {
  // The key holds the file's id, so a file `f1` has its text under `file:f1:comment`, apart from
  // what was typed about other files.
  const { text, trimmed, change, busy, send } = useTyped(`file:${fileId}:comment`);

  return (
    <View style={layout.writing}>
      <Input
        multiline
        maxLength={8000}
        placeholder="Add a comment"
        aria-label="Add a comment"
        value={text}
        onChangeText={change}
        style={[growing, layout.field]}
      />
      <Button busy={busy} disabled={!trimmed} onPress={() => send(onPost)} style={layout.post}>
        Post
      </Button>
    </View>
  );
}

const layout = StyleSheet.create({
  comments: { gap: 18, marginTop: 18, marginBottom: 20 },
  writing: { gap: 10 },
  field: { minHeight: 72, maxHeight: 220 },
  post: { alignSelf: 'flex-end' },
});

const useStyles = createStyles((c) => ({
  none: { ...type.small, color: c.textMuted },
}));
