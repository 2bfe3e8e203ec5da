/*
 * Shows what a public link to a thread would reveal, before it exists. `ThreadSnapshot` draws the
 * title and each message with author, day, text, poll options and files, and says how many system
 * lines and cards were left out. Files appear as checkboxes, but the choice itself belongs to the
 * caller: `fileIds` comes in and taps go out through `onFile`. `IncludedFiles` sums up that choice
 * in one line.
 */
import { Text, View } from 'react-native';
import { Markdown } from '#/content/markdown/markdown';
import type { SharedMessage, ThreadSharePreview } from '#/core/records/files';
import { formatBytes, formatDay, plural } from '#/core/text/format';
import { useToday } from '#/core/today';
import { Avatar } from '#/ui/controls/avatar';
import { Choice } from '#/ui/controls/choice';
import { Icon } from '#/ui/icon';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';

interface ThreadSnapshotProps {
  preview: ThreadSharePreview;
  /** The chosen files. */
  fileIds: string[];
  /**
   * Called for ticking and unticking alike; the caller works out which of the two it is.
   */
  onFile: (id: string) => void;
}

/** The thread as the public link would show it, with its files to choose from. */
export function ThreadSnapshot({ preview, fileIds, onFile }: ThreadSnapshotProps) {
  const styles = useStyles();
  const { title, messages, omitted } = preview;
  return (
    <View style={styles.card}>
      <Text style={styles.title}>{title}</Text>
      {messages.map((message, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a snapshot doesn't change, and its messages have no ids.
        <Shared key={index} message={message} fileIds={fileIds} onFile={onFile} />
      ))}
      {omitted > 0 && (
        <Text style={styles.note}>{plural(omitted, 'system line', 'system lines and cards')} left out.</Text>
      )}
    </View>
  );
}

/**
 * A file without an id can't be chosen: its checkbox is disabled and stays empty, and its React
 * key is made from its position and name instead, such as "0 plan.pdf". Messages without a poll
 * get an empty list, so no poll text is drawn.
 */
function Shared({
  message: { at, author, agent, body, poll = [], files },
  fileIds,
  onFile,
}: Omit<ThreadSnapshotProps, 'preview'> & { message: SharedMessage }) {
  const today = useToday();
  const styles = useStyles();
  return (
    <View style={styles.message}>
      <View style={styles.head}>
        <Avatar name={author} kind={agent ? 'agent' : 'human'} size={22} />
        <Text numberOfLines={1} style={styles.author}>
          {author}
        </Text>
        <Text style={styles.time}>{formatDay(at, today)}</Text>
      </View>
      {body ? <Markdown text={body} size="small" /> : null}
      {poll.length > 0 && <Text style={styles.poll}>{poll.map((option) => `• ${option}`).join('\n')}</Text>}
      {files.map(({ id, name, size }, index) => (
        <Choice
          key={id ?? `${index} ${name}`}
          checkbox
          disabled={!id}
          on={id !== undefined && fileIds.includes(id)}
          label={`${name} · ${formatBytes(size)}`}
          onPress={() => id && onFile(id)}
        />
      ))}
    </View>
  );
}

/** Says how many of the thread's files go with the link. */
export function IncludedFiles({ preview, chosen }: { preview: ThreadSharePreview; chosen: number }) {
  const { c } = useTheme();
  const styles = useStyles();
  // Counts each file of the preview, including those without an id, which can't be ticked.
  // Messages with two, no and one file make three; with two chosen, the line says "2 of 3 files
  // included".
  const all = preview.messages.reduce((sum, { files }) => sum + files.length, 0);
  if (all === 0) return null;
  return (
    <View style={styles.included}>
      <Icon name="paperclip" size={15} color={c.textMuted} />
      <Text style={styles.includedText}>
        {chosen > 0
          ? `${chosen} of ${plural(all, 'file')} included. People can open and save them.`
          : "Files aren't included unless you tick them."}
      </Text>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  card: {
    gap: 14,
    padding: 14,
    borderWidth: 1,
    borderRadius: 18,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
  },
  title: { ...type.body, fontWeight: '700', color: c.textStrong },
  message: { gap: 6 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  author: { ...type.body, fontSize: 14, fontWeight: '600', color: c.textStrong, flexShrink: 1 },
  time: { ...type.meta, color: c.textFaint },
  poll: { fontFamily: fonts.sans, fontSize: 14, lineHeight: 20, color: c.textBody },
  note: { ...type.small, color: c.textMuted },
  included: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  includedText: { ...type.small, flex: 1, color: c.textMuted },
}));
