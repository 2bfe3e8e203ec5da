/*
 * Draws the task's events in a list, with a box for a new comment below it. The events come from
 * the task context's `detail`; until that is there, a spinner takes the place of the list, while
 * the comment box is drawn either way. How one event reads is left to the `Entry` that is passed
 * in, and `ActivityEntry` gives such an entry its layout, with the avatar beside the words.
 */
import type { ComponentType, ReactNode } from 'react';
import { View } from 'react-native';
import type { TaskEvent } from '#/core/records/work';
import type { Member } from '#/core/records/workspace';
import { Avatar } from '#/ui/controls/avatar';
import { Button } from '#/ui/controls/button';
import { Spinner } from '#/ui/controls/marks';
import { GradualRows } from '#/ui/gradualRows';
import { useDraft } from '../drafts';
import { useTask } from '../taskContext';
import { DraftInput } from './draftInput';
import { usePostComment } from './postComment';
import { Section } from './section';

interface ActivityProps {
  /** Tells one event, within an `ActivityEntry`. */
  Entry: ComponentType<{ event: TaskEvent }>;
  /** The button that sends a comment. */
  send: string;
}

/** What happened to the task, and the comments on it. */
export function Activity({ Entry, send }: ActivityProps) {
  const { detail } = useTask();
  return (
    <Section title="Activity">
      <View style={{ gap: 16 }}>
        {detail ? (
          <GradualRows
            items={detail.events}
            keyOf={({ id }) => id}
            draw={(event) => <Entry event={event} />}
          />
        ) : (
          <Spinner size={16} />
        )}
        <NewComment send={send} />
      </View>
    </Section>
  );
}

interface ActivityEntryProps {
  author: Member | undefined;
  /**
   * Given apart from `author`, so that the avatar still has a name to go by when the author is
   * undefined.
   */
  name: string;
  children: ReactNode;
}

/** What is told of one event, beside the face of who did it. */
export function ActivityEntry({ author, name, children }: ActivityEntryProps) {
  return (
    <View style={{ flexDirection: 'row', gap: 10 }}>
      <Avatar name={name} handle={author?.handle} kind={author?.kind} photo={author?.photoUrl} size={26} />
      <View style={{ flex: 1, minWidth: 0, gap: 3, paddingTop: 4 }}>{children}</View>
    </View>
  );
}

function NewComment({ send }: Pick<ActivityProps, 'send'>) {
  // The draft holds the text and its own busy flag. The button stays disabled while `trimmed` is
  // empty, and `post` is handed to the draft's `send` rather than called here.
  const comment = useDraft('comment');
  const post = usePostComment();
  return (
    <View style={{ gap: 10 }}>
      <DraftInput draft={comment} maxLength={8000} aria-label="Add a comment" placeholder="Add a comment" />
      <Button size="sm" disabled={!comment.trimmed} busy={comment.busy} onPress={() => comment.send(post)}>
        {send}
      </Button>
    </View>
  );
}
