/*
 * Draws one comment: who wrote it, on which day, about which version, and its body as Markdown.
 * The author is looked up among the workspace's members while drawing, so a comment whose writer
 * isn't found still gets its row. Deleting is left to the parent through `onDelete`; the component
 * itself changes no list.
 */
import { Text, View } from 'react-native';
import { Markdown } from '#/content/markdown/markdown';
import type { FileComment } from '#/core/records/files';
import { firstName, formatDay } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { Avatar } from '#/ui/controls/avatar';
import { IconButton } from '#/ui/controls/button';
import { Strong } from '#/ui/controls/text';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';

/**
 * Stands in for the name, in the avatar as well as in the line, when no member is found for the
 * comment's `authorId`.
 */
const GONE = 'Someone who left';

interface CommentProps {
  comment: FileComment;
  /**
   * Handed to `run`, whose `busy` disables the bin button. The parent takes the comment out of its
   * list, and this row goes with it.
   */
  onDelete: () => Promise<void>;
}

export function Comment({ comment, onDelete }: CommentProps) {
  // A comment about version 1 doesn't mention it; one about version 3 ends its line with "· about
  // v3".
  const { authorId, createdAt, version, body, canDelete } = comment;
  const { c } = useTheme();
  const styles = useStyles();
  const today = useToday();
  const author = useWorkspaceValue(({ member }) => member(authorId));
  const { busy, run } = useBusy();
  return (
    <View style={styles.comment}>
      <Avatar
        kind={author?.kind}
        name={author?.displayName ?? GONE}
        handle={author?.handle}
        photo={author?.photoUrl}
        size={28}
      />
      <View style={styles.words}>
        <Text style={styles.line}>
          <Strong>{author ? firstName(author.displayName) : GONE}</Strong> · {formatDay(createdAt, today)}
          {version > 1 && ` · about v${version}`}
        </Text>
        <Markdown size="small" text={body} />
      </View>
      {canDelete && (
        <View style={styles.delete}>
          <IconButton
            icon="trash-2"
            label="Delete comment"
            size={17}
            color={c.textFaint}
            disabled={busy}
            onPress={() => run(onDelete)}
          />
        </View>
      )}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  comment: { flexDirection: 'row', alignItems: 'flex-start', gap: 10 },
  words: { flex: 1, minWidth: 0, gap: 3 },
  line: { ...type.small, color: c.textMuted },
  // The icon stands in line with the name, and the area to press reaches further.
  delete: { marginTop: -12, marginRight: -10 },
}));
