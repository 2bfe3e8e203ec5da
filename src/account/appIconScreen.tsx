/*
 * Lets a person pick the app's icon from a fixed set of previews, shown as a radio group. The
 * screen reads the current icon once, then keeps the choice in its own state and moves it only
 * after the platform has accepted the change. On a phone that can't change icons the tiles stay
 * visible but disabled, with a note above them.
 */
import { useState } from 'react';
import { Image, type ImageSourcePropType, Text, View } from 'react-native';
import { canChangeIcon, currentIcon, setIcon } from '#/platform/appIcon';
import { ScrollView } from '#/platform/scrollView';
import { useBusy } from '#/ui/busy';
import { Note } from '#/ui/controls/card';
import { Icon } from '#/ui/icon';
import { NavBar } from '#/ui/navBar';
import { goBack } from '#/ui/navigation';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { fonts, type } from '#/ui/tokens';

/** The first is the one that the app comes with. */
const CHOICES: [name: string, preview: ImageSourcePropType][] = [
  ['Signal', require('../../assets/icons/signal-preview.png')],
  ['Ink', require('../../assets/icons/ink-preview.png')],
  ['Paper', require('../../assets/icons/paper-preview.png')],
  ['Monogram', require('../../assets/icons/monogram-preview.png')],
];

/** How the app looks among the phone's others. */
export function AppIconScreen() {
  const styles = useStyles();
  const toast = useToast();
  const { run } = useBusy();
  // The platform may report no icon, which is taken as 'Signal', the first choice. The names are
  // compared as plain strings, so a reported name that is missing from CHOICES would leave no tile
  // selected.
  const [chosen, setChosen] = useState(() => currentIcon() ?? 'Signal');
  const changes = canChangeIcon();

  // The order matters: if setIcon fails, the lines after it are skipped, so the old tile stays
  // selected and no success is announced. The failure passes to run, which was given the words for
  // it.
  const choose = async (name: string) => {
    await setIcon(name);
    setChosen(name);
    toast.show(`Icon set to ${name}`);
  };

  return (
    <View style={styles.screen}>
      <NavBar title="App icon" onBack={goBack} />
      <ScrollView contentContainerStyle={styles.content}>
        {!changes && <Note>This phone can't change app icons.</Note>}
        <View role="radiogroup" aria-label="App icon" style={styles.tiles}>
          {CHOICES.map(([name, preview]) => (
            <Tile
              key={name}
              name={name}
              preview={preview}
              selected={name === chosen}
              disabled={!changes}
              onPress={() => run(() => choose(name), "Couldn't change it.")}
            />
          ))}
        </View>
        <Text style={styles.remark}>
          On Android the launcher may take a moment to show the new icon. If it's gone from your home screen,
          drag it there again from all apps.
        </Text>
      </ScrollView>
    </View>
  );
}

interface TileProps {
  name: string;
  preview: ImageSourcePropType;
  selected: boolean;
  disabled: boolean;
  onPress: () => void;
}

/**
 * Later styles win over earlier ones: selected must follow tile to replace its padding and border,
 * and pressed comes last so that its background shows on a selected tile too.
 */
function Tile({ name, preview, selected, disabled, onPress }: TileProps) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <Pressable
      role="radio"
      aria-label={name}
      aria-checked={selected}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        styles.tile,
        selected && styles.selected,
        disabled && styles.dimmed,
        pressed && styles.pressed,
      ]}
    >
      <Image source={preview} style={styles.preview} />
      <View style={styles.label}>
        {selected && <Icon name="circle-check" size={16} color={c.textStrong} />}
        <Text style={styles.name}>{name}</Text>
      </View>
    </Pressable>
  );
}

/**
 * On a 360 wide screen the content is 328 wide. Two tiles start at 131.2 each and with the gap of
 * 12 take 274.4; flexGrow shares out the remaining 53.6, giving 158 each. A basis of 50% would
 * need 340 and wrap. A selected tile keeps its size because 17 + 2 equals 18 + 1.
 */
const useStyles = createStyles((c) => ({
  screen: { flex: 1, backgroundColor: c.surfaceRoom },
  content: { gap: 16, padding: 16 },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  tile: {
    // Two to a row, with room to spare: what adds up to a hair too much would wrap.
    flexGrow: 1,
    flexBasis: '40%',
    alignItems: 'center',
    gap: 12,
    padding: 18,
    borderRadius: 18,
    borderWidth: 1,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
  },
  // The wider border takes its room from the padding, so that nothing moves.
  selected: { padding: 17, borderWidth: 2, borderColor: c.textStrong },
  dimmed: { opacity: 0.5 },
  pressed: { backgroundColor: c.surfaceHover },
  // The line keeps an icon apart from a background of its own colour.
  preview: { width: 84, height: 84, borderRadius: 20, borderWidth: 1, borderColor: c.line },
  label: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  name: { fontFamily: fonts.sans, fontSize: 15, lineHeight: 20, fontWeight: '600', color: c.textStrong },
  remark: { ...type.small, color: c.textMuted },
}));
