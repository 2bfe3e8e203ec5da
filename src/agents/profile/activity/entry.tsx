import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { Icon, type IconName } from '#/ui/icon';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';

interface EntryProps {
  icon: IconName;
  colour: string;
  text: string;
  /** The most lines that the text takes; all of them unless given. */
  lines?: number;
  about: string;
  /** Stands at the end. */
  mark?: string | null;
  children?: ReactNode;
}

/** Something that the agent did or is going to do. */
export function Entry({ icon, colour, text, lines, about, mark, children }: EntryProps) {
  const styles = useStyles();
  return (
    <View style={styles.entry}>
      <Icon name={icon} size={17} color={colour} style={styles.icon} />
      <View style={styles.words}>
        <Text numberOfLines={lines} style={styles.text}>
          {text}
        </Text>
        <Text style={styles.about}>{about}</Text>
        {children}
      </View>
      {mark && <Text style={styles.mark}>{mark}</Text>}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  entry: { flexDirection: 'row', gap: 12, paddingVertical: 12, paddingHorizontal: 14 },
  icon: { marginTop: 2 },
  words: { flex: 1, gap: 3 },
  text: { ...type.body, color: c.textStrong },
  about: { ...type.small, color: c.textMuted },
  mark: { ...type.meta, marginTop: 3, color: c.textFaint },
}));
