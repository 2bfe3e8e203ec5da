/*
 * Shows the workspace's emoji as a grid of tiles that ends with the tile for adding one. The list
 * lives in the emoji store and not in this component: adding and removing go to the server first,
 * then edit the store's list through change. While a removal runs, its id is in busy, which dims
 * that one tile.
 */
import { Text, View } from 'react-native';
import type { CustomEmoji as Emoji } from '#/core/records/workspace';
import { firstName } from '#/core/text/format';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { Picture } from '#/platform/image';
import { useBusyRows } from '#/ui/busyRows';
import { Hint, Label } from '#/ui/controls/text';
import { changeCustomEmoji, useCustomEmoji } from '#/ui/emoji/store';
import { Pressable } from '#/ui/pressable';
import { createStyles } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { type } from '#/ui/tokens';
import { AddTile } from './addTile';

/** The workspace's own emoji, which owners add and remove here. */
export function CustomEmoji() {
  const styles = useStyles();
  const toast = useToast();
  const workspaceNow = useWorkspaceNow();
  const api = useWorkspaceValue((workspace) => workspace.api);
  const emoji = useCustomEmoji();
  const { busy, run } = useBusyRows();

  // Takes a function and not a finished list, so an edit builds on the list it is handed and not
  // on the one that this render saw.
  const change = (edit: (emoji: Emoji[]) => Emoji[]) =>
    changeCustomEmoji(api, workspaceNow().state.workspace.id, edit);
  const remove = ({ id, name }: Emoji) =>
    run(id, async () => {
      // The server goes first. When it refuses, the lines below don't run, so the tile stays in
      // the grid and nothing claims that it was removed.
      await api.deleteCustomEmoji(id);
      change((now) => now.filter((other) => other.id !== id));
      toast.show(`Removed :${name}:`);
    });

  // A new emoji goes to the front, and an entry with the same id is taken out first: adding b to
  // a, b gives b, a. The ids are the tiles' keys, so one mustn't occur twice.
  return (
    <>
      <Label>Workspace emoji</Label>
      <View style={styles.grid}>
        {emoji.map((one) => (
          <Tile key={one.id} emoji={one} leaving={busy.has(one.id)} onRemove={() => remove(one)} />
        ))}
        <AddTile onAdded={(added) => change((now) => [added, ...now.filter(({ id }) => id !== added.id)])} />
      </View>
      {emoji.length > 0 && <Hint>Long-press one to remove it.</Hint>}
    </>
  );
}

/**
 * Dims under the finger and stays dim while the removal runs. A plain tap has no handler here;
 * only a long press removes.
 */
function Tile({ emoji, leaving, onRemove }: { emoji: Emoji; leaving: boolean; onRemove: () => void }) {
  const styles = useStyles();
  const { name, url, createdBy } = emoji;
  const by = useWorkspaceValue(({ displayName }) => firstName(displayName(createdBy)));
  return (
    <Pressable
      role="img"
      aria-label={`:${name}:, by ${by}. Long-press to remove.`}
      holdLabel="Remove"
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
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  tile: { width: 64, alignItems: 'center', gap: 4, paddingVertical: 4 },
  dimmed: { opacity: 0.4 },
  picture: { width: 36, height: 36 },
  name: { ...type.meta, fontSize: 11, maxWidth: 64, color: c.textMuted },
}));
