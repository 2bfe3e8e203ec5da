import { Text, View } from 'react-native';
import type { Automation } from '#/core/records/integrations';
import { Hint, Label } from '#/ui/controls/text';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { budgetLine } from './budget';

export function BudgetBar({ automation }: { automation: Automation }) {
  const { c } = useTheme();
  const styles = useStyles();
  const line = budgetLine(automation);
  if (!line) return null;
  const { text, share, state, action } = line;
  const fine = state === 'ok';
  const fill = fine ? c.controlChecked : c.warningText;
  return (
    <View>
      <Label>Budget</Label>
      <View style={styles.track}>
        <View style={[styles.bar, { width: `${Math.round(share * 100)}%`, backgroundColor: fill }]} />
      </View>
      <Text style={[styles.text, { color: fine ? c.textMuted : c.warningText }]}>{text}</Text>
      <Hint style={styles.action}>{action}</Hint>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  track: { height: 8, borderRadius: 4, backgroundColor: c.surfaceSelected, overflow: 'hidden' },
  bar: { height: 8, borderRadius: 4 },
  text: { ...type.small, marginTop: 8, marginHorizontal: 2 },
  action: { marginTop: 2, color: c.textFaint },
}));
