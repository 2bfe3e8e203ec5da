/*
 * Shows a switch beside its text and passes each change to `settle` as the string 'true' or
 * 'false', with no state of its own.
 */
import { Text, View } from 'react-native';
import { text } from '#/core/records/check';
import { Switch } from '#/ui/controls/switch';
import { createStyles } from '#/ui/theme';
import { fonts } from '#/ui/tokens';
import type { ElementProps } from './types';

export function Toggle({ element, value, disabled, settle }: ElementProps<'toggle'>) {
  const styles = useStyles();
  // Once there is a value, it alone decides: a switch turned off stays off even if `initial` is
  // true.
  const on = value ? value.value === 'true' : element.initial === true;
  return (
    <View style={styles.row}>
      <Text style={styles.text}>{element.text}</Text>
      <Switch
        on={on}
        label={text(element.text) ?? ''}
        disabled={disabled}
        onChange={(next) => settle({ value: String(next) })}
      />
    </View>
  );
}

const useStyles = createStyles((c) => ({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  text: { fontFamily: fonts.sans, fontSize: 15, lineHeight: 20, flexShrink: 1, color: c.textBody },
}));
