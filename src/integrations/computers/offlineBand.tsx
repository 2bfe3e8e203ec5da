/*
 * Tells what to do about an offline computer, and how many requests it holds up. The sentence is
 * the same element in both layouts: a plain row on someone else's computer, and a button that
 * unfolds the command on the member's own. Whether it is unfolded is the parent's to keep.
 */
import { Text, View } from 'react-native';
import { plural } from '#/core/text/format';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { CommandLines } from './commandLines';

const RECONNECT = ['npx wickloft-gateway@latest service install'];

interface OfflineBandProps {
  /** How many requests wait until the computer is back. */
  waiting: number;
  /** Whose computer it is; absent for the person's own, which they can read how to reconnect. */
  owner?: string;
  /**
   * Has no effect when owner is given.
   */
  open: boolean;
  onToggle: () => void;
}

export function OfflineBand({ waiting, owner, open, onToggle }: OfflineBandProps) {
  const { c } = useTheme();
  const styles = useStyles();
  // With nothing waiting, the count is left out and the sentence starts with what to do.
  const sentence = (
    <>
      <Icon name="plug-zap" size={16} color={c.warningText} style={styles.icon} />
      <Text style={styles.text}>
        {waiting > 0 && <Text style={styles.count}>{`${plural(waiting, 'request')} waiting. `}</Text>}
        {owner ? `Ask ${owner} to reconnect it.` : 'Reconnect it from that computer.'}
      </Text>
    </>
  );
  // An owner's name ends it here: no button, no chevron and no command, since the command has to
  // be run on that person's computer.
  if (owner) return <View style={[styles.band, styles.row]}>{sentence}</View>;
  return (
    <View style={styles.band}>
      <Pressable
        role="button"
        aria-expanded={open}
        onPress={onToggle}
        style={({ pressed }) => [styles.row, pressed && styles.pressed]}
      >
        {sentence}
        <Icon name={open ? 'chevron-up' : 'chevron-down'} size={17} color={c.warningText} />
      </Pressable>
      {open && (
        <View style={styles.help}>
          <Text style={styles.text}>Wake it and open Wickloft there, or run this in its Terminal:</Text>
          <CommandLines lines={RECONNECT} />
        </View>
      )}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  band: { borderTopWidth: 1, borderColor: c.warningLine, backgroundColor: c.warningSoft },
  row: { flexDirection: 'row', gap: 10, paddingVertical: 12, paddingHorizontal: 14 },
  pressed: { opacity: 0.7 },
  icon: { marginTop: 1 },
  text: { ...type.small, flexShrink: 1, flexGrow: 1, color: c.warningText },
  count: { fontWeight: '600' },
  help: { gap: 10, paddingHorizontal: 14, paddingBottom: 14 },
}));
