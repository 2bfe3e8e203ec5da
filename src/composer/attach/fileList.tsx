/*
 * Lists the workspace's files so that people can search them, narrow them by category and tick the
 * ones to attach. The search text and category live here and go to `useWorkspaceFiles`, which
 * hands back the files, the counts and a way to load more. The ticked files belong to the parent:
 * a press only calls `onToggle`, and the new `chosen` comes back as a prop.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import type { ConversationRecord } from '#/core/records/conversations';
import type { FileCategory, WorkspaceFile } from '#/core/records/files';
import { firstName, formatBytes, formatTime } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { CATEGORY_LABELS, categoryOf, FILE_CATEGORIES, fileIcon } from '#/files/categories';
import { Picture } from '#/platform/image';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Check } from '#/ui/controls/choice';
import { SearchInput } from '#/ui/controls/input';
import { Spinner } from '#/ui/controls/marks';
import { ErrorLine, Hint } from '#/ui/controls/text';
import { ChipRow, FilterChip } from '#/ui/filterChip';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { useWorkspaceFiles } from './useWorkspaceFiles';

interface FileListProps {
  /**
   * Compared by `id`, so a file stays ticked when a new search brings it back as another object.
   */
  chosen: WorkspaceFile[];
  onToggle: (file: WorkspaceFile) => void;
}

export function FileList({ chosen, onToggle }: FileListProps) {
  const styles = useStyles();
  const [search, setSearch] = useState('');
  // Null means every category, which the "All" chip shows.
  const [category, setCategory] = useState<FileCategory | null>(null);
  const { files, searched, counts, error, loadMore } = useWorkspaceFiles(search, category);
  const { busy, run } = useBusy();
  // A category with a count of 0 gets no chip unless it is the selected one, which would otherwise
  // vanish while still filtering. Its chip then ends in 0, as only a missing count is left out of
  // the label. The spinner needs both no files and no error, so a failed first load shows just the
  // error, while files already there stay below it.
  return (
    <>
      <SearchInput
        value={search}
        onChangeText={setSearch}
        placeholder="Search files"
        aria-label="Search files"
        autoCorrect={false}
      />
      <ChipRow style={styles.filters}>
        <FilterChip label="All" on={category === null} onPress={() => setCategory(null)} />
        {FILE_CATEGORIES.filter((each) => counts?.[each] || each === category).map((each) => (
          <FilterChip
            key={each}
            label={[CATEGORY_LABELS[each], counts?.[each]].filter((part) => part != null).join(' ')}
            on={category === each}
            onPress={() => setCategory(each)}
          />
        ))}
      </ChipRow>
      {error && <ErrorLine>{error}</ErrorLine>}
      {!files && !error && (
        <View style={styles.waiting}>
          <Spinner size={20} />
        </View>
      )}
      {files?.length === 0 && <Hint>{searched ? 'No file matches.' : 'No files yet.'}</Hint>}
      {files?.map((file) => (
        <FileRow
          key={file.id}
          file={file}
          on={chosen.some(({ id }) => id === file.id)}
          onPress={() => onToggle(file)}
        />
      ))}
      {loadMore && (
        <Button full variant="ghost" busy={busy} onPress={() => run(loadMore)}>
          Show more
        </Button>
      )}
    </>
  );
}

interface FileRowProps {
  file: WorkspaceFile;
  on: boolean;
  onPress: () => void;
}

/**
 * A row is a checkbox whose tick comes from `on`; it keeps no state of its own.
 */
function FileRow({ file, on, onPress }: FileRowProps) {
  const today = useToday();
  const { c } = useTheme();
  const styles = useStyles();
  const uploader = useWorkspaceValue(({ displayName }) => firstName(displayName(file.uploadedBy)));
  // The conversation may not be in the workspace's state, so `placeOf` has to accept undefined.
  const place = useWorkspaceValue(({ state }) => placeOf(state.conversations.get(file.roomId)));
  const details = [uploader, place, formatBytes(file.size), formatTime(file.createdAt, today)].join(' · ');
  // Both are needed: the right to share and a message that the file belongs to. This one value
  // decides whether the row can be pressed, how it looks, and whether it ends in a tick box or a
  // lock.
  const sharable = file.canShare && file.messageId !== null;
  // A row that can't be shared is announced with that reason in place of its details, as the lock
  // and the dimming are only visible. The name is cut in the middle, which keeps the file's
  // extension in view.
  return (
    <Pressable
      role="checkbox"
      aria-checked={on}
      aria-label={`${file.name}, ${sharable ? details : "can't be shared from here"}`}
      disabled={!sharable}
      onPress={onPress}
      style={({ pressed }) => [styles.row, !sharable && styles.dimmed, pressed && styles.pressed]}
    >
      {file.thumbnailUrl ? (
        <Picture uri={file.thumbnailUrl} style={styles.thumb} />
      ) : (
        <View style={[styles.thumb, styles.thumbIcon]}>
          <Icon name={fileIcon(categoryOf(file))} size={19} color={c.textMuted} />
        </View>
      )}
      <View style={styles.words}>
        <Text numberOfLines={1} ellipsizeMode="middle" style={styles.name}>
          {file.name}
        </Text>
        <Text numberOfLines={1} style={styles.details}>
          {details}
        </Text>
      </View>
      {sharable ? <Check on={on} /> : <Icon name="lock" size={17} color={c.textMuted} />}
    </Pressable>
  );
}

/**
 * Only a room is named, as in '#general'. Other kinds get a general phrase, and so does a
 * conversation that isn't known here.
 */
function placeOf(conversation: ConversationRecord | undefined): string {
  if (!conversation) return 'a conversation';
  if (conversation.kind === 'room') return `#${conversation.name}`;
  return conversation.kind === 'agent' ? 'a private chat' : 'a direct message';
}

/**
 * The row's margin of -8 cancels its padding of 8: the content stays in line with the rest while
 * the pressed background reaches 8 further on each side.
 */
const useStyles = createStyles((c) => ({
  filters: { marginHorizontal: -16, marginVertical: 10 },
  waiting: { alignItems: 'center', paddingVertical: 32 },
  row: {
    minHeight: 60,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    marginHorizontal: -8,
    paddingVertical: 8,
    paddingHorizontal: 8,
    borderRadius: 12,
  },
  dimmed: { opacity: 0.42 },
  pressed: { backgroundColor: c.surfaceHover },
  thumb: { width: 40, height: 40, borderRadius: 10 },
  thumbIcon: { alignItems: 'center', justifyContent: 'center', backgroundColor: c.surfaceSunken },
  words: { flex: 1, gap: 2 },
  name: { fontFamily: fonts.sans, fontSize: 15, lineHeight: 20, fontWeight: '600', color: c.textStrong },
  details: { ...type.small, color: c.textFaint },
}));
