import { useEffect } from 'react';
import { ActivityIndicator, Text, View } from 'react-native';
import { useLoaded } from '#/core/loaded';
import type { CustomEmoji as Emoji } from '#/core/records/workspace';
import { firstName } from '#/core/text/format';
import { onWorkspaceEvent } from '#/core/workspace/buses';
import { useComingBack } from '#/core/workspace/comingBack';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { Picture } from '#/platform/image';
import { useBusyRows } from '#/ui/busyRows';
import { Hint, Label } from '#/ui/controls/text';
import { reloadCustomEmoji } from '#/ui/emoji/store';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { type } from '#/ui/tokens';
import { AddTile } from './addTile';

/** The workspace's own emoji, of which owners keep order. */
export function CustomEmoji() {
  const { c } = useTheme();
  const styles = useStyles();
  const toast = useToast();
  const workspaceNow = useWorkspaceNow();
  const api = useWorkspaceValue((workspace) => workspace.api);
  const list = useLoaded('emoji', api.customEmoji);
  const { show } = list;
  useEffect(
    () =>
      onWorkspaceEvent((event) => {
        if (event.type === 'emoji.updated') show(event.emoji);
      }),
    [show],
  );
  useComingBack(list.reload);
  const { busy, run } = useBusyRows();
  const emoji = list.value ?? (list.error ? [] : undefined);

  const change = (edit: (emoji: Emoji[]) => Emoji[]) => {
    list.change(edit);
    // Whoever couldn't be shown the list yet sees at least now what became of it.
    if (!list.value) list.reload();
    reloadCustomEmoji(api, workspaceNow().state.workspace.id);
  };
  const remove = ({ id, name }: Emoji) =>
    run(id, async () => {
      await api.deleteCustomEmoji(id);
      change((now) => now.filter((other) => other.id !== id));
      toast.show(`Removed :${name}:`);
    });

  return (
    <>
      <Label>Workspace emoji</Label>
      {emoji ? (
        <View style={styles.grid}>
          {emoji.map((one) => (
            <Tile key={one.id} emoji={one} leaving={busy.has(one.id)} onRemove={() => remove(one)} />
          ))}
          <AddTile
            onAdded={(added) => change((now) => [added, ...now.filter(({ id }) => id !== added.id)])}
          />
        </View>
      ) : (
        <ActivityIndicator color={c.textFaint} style={styles.loading} />
      )}
      {emoji && emoji.length > 0 && <Hint>Long-press one to remove it.</Hint>}
    </>
  );
}

function Tile({ emoji, leaving, onRemove }: { emoji: Emoji; leaving: boolean; onRemove: () => void }) {
  const styles = useStyles();
  const { name, url, createdBy } = emoji;
  const by = useWorkspaceValue(({ displayName }) => firstName(displayName(createdBy)));
  return (
    <Pressable
      role="img"
      aria-label={`:${name}:, by ${by}. Long-press to remove.`}
      onLongPress={onRemove}
      style={({ pressed }) => [styles.tile, (pressed || leaving) && styles.dimmed]}
    >
      <Picture uri={url} fit="contain" style={styles.picture} />
      <Text numberOfLines={1} style={styles.name}>
        {`:${name}:`}
      </Text>
    </Pressable>
  );
}

const useStyles = createStyles((c) => ({
  loading: { alignSelf: 'flex-start', margin: 18 },
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  tile: { width: 64, alignItems: 'center', gap: 4, paddingVertical: 4 },
  dimmed: { opacity: 0.4 },
  picture: { width: 36, height: 36 },
  name: { ...type.meta, fontSize: 11, maxWidth: 64, color: c.textMuted },
}));
