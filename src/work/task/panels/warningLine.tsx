/*
 * Puts a warning sign before a text, which takes the remaining width and wraps beside the sign.
 */
import { Text, View } from 'react-native';
import { Icon } from '#/ui/icon';
import { useTheme } from '#/ui/theme';
import { usePanelStyles } from './panel';

export function WarningLine({ children }: { children: string }) {
  const { c } = useTheme();
  const styles = usePanelStyles();
  return (
    <View style={styles.warning}>
      <Icon name="triangle-alert" size={15} color={c.warningText} style={{ marginTop: 1 }} />
      <Text style={styles.warningText}>{children}</Text>
    </View>
  );
}
