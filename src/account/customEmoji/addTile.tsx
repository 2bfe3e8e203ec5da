/*
 * Draws the dashed tile that adds an emoji to the workspace. A press opens the picker, uploads the
 * picture under a name made from its file, and hands the server's record to the parent through
 * onAdded. The tile is disabled while that runs, and altogether where the server stores no files.
 */
import type { CustomEmoji } from '#/core/records/workspace';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { pickSquarePicture } from '#/platform/pickers';
import { useBusy } from '#/ui/busy';
import { Spinner } from '#/ui/controls/marks';
import { nameFromFile } from '#/ui/emoji/nameFromFile';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { useToast } from '#/ui/toast';

/** Makes an emoji of a picture, named after its file. */
export function AddTile({ onAdded }: { onAdded: (emoji: CustomEmoji) => void }) {
  const { c } = useTheme();
  const styles = useStyles();
  const toast = useToast();
  const workspaceNow = useWorkspaceNow();
  const storesFiles = useWorkspaceValue(({ capabilities }) => capabilities.files);
  const { busy, run } = useBusy();

  const add = async () => {
    const picked = await pickSquarePicture(0.9);
    // Leaving the picker without a picture is no failure, so it ends without a message.
    if (!picked) return;
    const { uri, type } = picked;
    // The upload needs a file name and a type, so both have defaults. The emoji's own name is made
    // from '' instead when the picture has none, so that it gets a number and isn't called after
    // the default file.
    const file = { uri, name: picked.name ?? 'emoji.png', type: type ?? 'image/png' };
    const added = await workspaceNow().api.addCustomEmoji(emojiName(picked.name ?? ''), file);
    onAdded(added);
    toast.show(`Added :${added.name}:`);
  };

  return (
    <Pressable
      role="button"
      aria-label="Add an emoji"
      aria-busy={busy}
      disabled={!storesFiles || busy}
      onPress={() => run(add, "Couldn't add it.")}
      style={({ pressed }) => [styles.tile, pressed && styles.pressed, !storesFiles && styles.dimmed]}
    >
      {busy ? <Spinner size={18} color={c.textMuted} /> : <Icon name="plus" size={20} color={c.textMuted} />}
    </Pressable>
  );
}

/** Numbers the emoji when the file's name leaves too little. Pictures cropped on a phone have no name. */
function emojiName(file: string): string {
  const name = nameFromFile(file);
  // The number is the clock's last three digits without leading zeros: a time ending in 042 gives
  // emoji-42.
  return name.length < 2 ? `emoji-${Date.now() % 1000}` : name;
}

const useStyles = createStyles((c) => ({
  tile: {
    width: 64,
    height: 58,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderStyle: 'dashed',
    borderRadius: 14,
    borderColor: c.lineStrong,
  },
  pressed: { backgroundColor: c.surfaceHover },
  dimmed: { opacity: 0.4 },
}));
