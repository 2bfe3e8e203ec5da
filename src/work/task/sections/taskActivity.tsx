/*
 * Fills the shared activity list with the task's events, each drawn by the entry below. An entry
 * turns member ids into names, adds the time and has describeEvent split the event into a short
 * line and a markdown body, either of which may be absent.
 */
import { Text } from 'react-native';
import { Markdown } from '#/content/markdown/markdown';
import type { TaskEvent } from '#/core/records/work';
import { formatTime } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Strong } from '#/ui/controls/text';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { describeEvent } from '../eventWords';
import { Activity, ActivityEntry } from './activity';

export function TaskActivity() {
  return <Activity Entry={Entry} send="Comment" />;
}

function Entry({ event }: { event: TaskEvent }) {
  const styles = useStyles();
  const today = useToday();
  const { authorId, forId, kind, createdAt } = event;
  // An event made for somebody else names that member after the author, as in " for Ana". If the
  // member is not found, it reads " for someone".
  const { author, onBehalf } = useWorkspaceValue(({ member }) => ({
    author: member(authorId),
    onBehalf: forId ? ` for ${member(forId)?.displayName ?? 'someone'}` : '',
  }));
  // Without a known author the kind decides between two fixed names. This also covers an authorId
  // that finds no member.
  const name = author?.displayName ?? (kind === 'git' ? 'GitHub' : 'Wickloft');
  const { line, body } = describeEvent(event, author?.kind);
  return (
    <ActivityEntry author={author} name={name}>
      <Text style={styles.line}>
        <Strong>{name}</Strong>
        {`${onBehalf} · ${formatTime(createdAt, today)}`}
      </Text>
      {line ? <Text style={styles.line}>{line}</Text> : null}
      {body && <Markdown size="small" text={body} />}
    </ActivityEntry>
  );
}

const useStyles = createStyles((c) => ({
  line: { ...type.small, color: c.textMuted },
}));
