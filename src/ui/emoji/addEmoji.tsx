/*
 * Lets a member pick a square picture, name it and add it to the workspace as an emoji. Picking
 * fills in the picture and, if no name was typed, one derived from its file name. The button stays
 * disabled until there is a workspace, a picture and a name that fits `NAME`; then `add` sends
 * both, shows a toast and calls `onDone`, which the Back button calls too. Both actions put their
 * errors into the same state, shown in place of the hint.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import { useMaybeWorkspace } from '#/core/workspace/context';
import type { PhoneFile } from '#/platform/files';
import { Picture } from '#/platform/image';
import { pickSquarePicture } from '#/platform/pickers';
import { useBusy } from '../busy';
import { Button } from '../controls/button';
import { Input } from '../controls/input';
import { ErrorLine, Hint } from '../controls/text';
import { Icon } from '../icon';
import { Pressable } from '../pressable';
import { createStyles, useTheme } from '../theme';
import { useToast } from '../toast';
import { fonts, type } from '../tokens';
import { nameFromFile } from './nameFromFile';

/**
 * The same characters and lengths that `isCustom` accepts between colons. The field already turns
 * "Party Parrot" into "party-parrot", which fits; "café" stays as typed and keeps the button
 * disabled.
 */
const NAME = /^[a-z0-9_-]{2,32}$/;

/** The form for another emoji of the workspace's own. */
export function AddEmoji({ onDone }: { onDone: () => void }) {
  const { c } = useTheme();
  const styles = useStyles();
  const toast = useToast();
  const workspace = useMaybeWorkspace();
  const [picture, setPicture] = useState<PhoneFile | null>(null);
  const [name, setName] = useState('');
  const [error, setError] = useState<string>();
  // Separate from the one below, so that picking a picture doesn't show the Add button as busy.
  const picking = useBusy(setError);
  const { busy, run } = useBusy(setError);

  const choosePicture = async () => {
    const picked = await pickSquarePicture(0.9);
    // Without a picked file, the earlier picture and name stay.
    if (!picked) return;
    setPicture({ uri: picked.uri, name: picked.name ?? 'emoji.png', type: picked.type ?? 'image/png' });
    const suggested = picked.name ? nameFromFile(picked.name) : '';
    // Reads the name as it is now, after the picker closed: what was typed wins over the
    // suggestion.
    setName((typed) => typed || suggested);
  };

  const add = async () => {
    if (!workspace || !picture) return;
    // If this rejects, the toast and `onDone` are skipped, so the form stays open with its picture
    // and name.
    await workspace.api.addCustomEmoji(name, picture);
    toast.show(`:${name}: added`);
    onDone();
  };

  return (
    <View>
      <Pressable
        role="button"
        aria-label="Pick a square picture"
        onPress={() => picking.run(choosePicture)}
        style={styles.area}
      >
        {picture ? (
          <Picture uri={picture.uri} fit="contain" style={styles.picture} />
        ) : (
          <>
            <Icon name="image" size={24} color={c.textMuted} />
            <Text style={styles.areaLabel}>Pick a square picture</Text>
          </>
        )}
      </Pressable>
      <Input
        value={name}
        shape={(typed) => typed.toLowerCase().replace(/\s+/g, '-')}
        onChangeText={setName}
        placeholder="name, like party-parrot"
        aria-label="Emoji name"
        autoCapitalize="none"
        autoCorrect={false}
        style={styles.name}
      />
      {error ? (
        <ErrorLine>{error}</ErrorLine>
      ) : (
        <Hint>{`People write it as :${name || 'name'}:. Letters, numbers, - and _.`}</Hint>
      )}
      <View style={styles.buttons}>
        <Button variant="secondary" onPress={onDone} style={styles.button}>
          Back
        </Button>
        <Button
          busy={busy}
          disabled={!workspace || !picture || !NAME.test(name)}
          onPress={() => run(add)}
          style={styles.button}
        >
          Add emoji
        </Button>
      </View>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  area: {
    height: 120,
    gap: 6,
    marginBottom: 12,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderStyle: 'dashed',
    borderRadius: 16,
    borderColor: c.lineStrong,
    backgroundColor: c.surfaceSunken,
  },
  picture: { width: 64, height: 64 },
  areaLabel: { ...type.small, color: c.textMuted },
  name: { fontFamily: fonts.mono },
  buttons: { flexDirection: 'row', gap: 8, marginTop: 16 },
  button: { flex: 1 },
}));
