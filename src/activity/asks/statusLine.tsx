import { Text, View } from 'react-native';
import { Button } from '#/ui/controls/button';
import { Icon, type IconName } from '#/ui/icon';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';

interface StatusLineProps {
  icon: IconName;
  children: string;
  /** The one thing that can be done about it. */
  action?: { label: string; onPress: () => void; disabled?: boolean };
}

/** Says in a conversation what has become of something that an agent wanted of a person. */
export function StatusLine({ icon, children, action }: StatusLineProps) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <View style={styles.line}>
      <Icon name={icon} size={14} color={c.textFaint} />
      <Text style={styles.words}>{children}</Text>
      {action && (
        <Button
          size="sm"
          variant="ghost"
          disabled={action.disabled}
          onPress={action.onPress}
          style={{ alignSelf: 'center' }}
        >
          {action.label}
        </Button>
      )}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  words: { ...type.small, flexShrink: 1, minWidth: 0, color: c.textMuted },
}));
