/*
 * Lays out one setting as a title with its explanation below and a switch beside them. It keeps no
 * state: the caller owns the value and has to pass the new one back after onChange.
 */
import { Text, View } from 'react-native';
import { Switch } from '#/ui/controls/switch';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';

interface SwitchLineProps {
  label: string;
  detail: string;
  on: boolean;
  onChange: (on: boolean) => void;
  disabled?: boolean;
}

/**
 * The label goes to the switch as well, because the text beside it is a separate element.
 */
export function SwitchLine({ label, detail, on, onChange, disabled }: SwitchLineProps) {
  const styles = useStyles();
  return (
    <View style={styles.line}>
      <View style={styles.words}>
        <Text style={styles.label}>{label}</Text>
        <Text style={styles.detail}>{detail}</Text>
      </View>
      <Switch on={on} label={label} disabled={disabled} onChange={onChange} />
    </View>
  );
}

const useStyles = createStyles((c) => ({
  line: { flexDirection: 'row', alignItems: 'center', gap: 14 },
  words: { flex: 1, gap: 2 },
  label: { ...type.ui, fontWeight: '500', color: c.textStrong },
  detail: { ...type.small, color: c.textMuted },
}));
