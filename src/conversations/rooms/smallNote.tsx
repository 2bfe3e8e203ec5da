/*
 * Draws a small line of text beside an icon. A lock gets the warning colour, any other icon the
 * faint one.
 */
import { Text, View } from 'react-native';
import { Icon, type IconName } from '#/ui/icon';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';

interface SmallNoteProps {
  icon: IconName;
  text: string;
}

export function SmallNote({ icon, text }: SmallNoteProps) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <View style={styles.note}>
      <Icon name={icon} size={15} color={icon === 'lock' ? c.warningText : c.textFaint} />
      <Text style={styles.text}>{text}</Text>
    </View>
  );
}

/**
 * `flex: 1` makes long text wrap beside the icon.
 */
const useStyles = createStyles((c) => ({
  note: { flexDirection: 'row', gap: 8, marginTop: 14, marginHorizontal: 2 },
  text: { ...type.small, flex: 1, color: c.textMuted },
}));
