/*
 * The controls for a public link's terms, shared by the form that makes a link and the sheet that
 * approves one. They hold no choices of their own: each draws the value it is given and reports a
 * press, and the parent keeps the state and sends it.
 */
import { StyleSheet, Text, View } from 'react-native';
import { monthAndDay } from '#/core/text/format';
import { useToday } from '#/core/today';
import { Note } from '#/ui/controls/card';
import { Choice } from '#/ui/controls/choice';
import { Switch } from '#/ui/controls/switch';
import { createStyles } from '#/ui/theme';
import { fonts } from '#/ui/tokens';
import { daysFromNow, LINK_DAYS } from '../publicLinks';

/** For how long a public link works. */
export function Lifetime({ days, onChange }: { days: number; onChange: (days: number) => void }) {
  // The end dates are counted from this day, so they are drawn anew when it changes. They are only
  // words for the person; the parents work out the time they send when the button is pressed.
  const today = useToday();
  return (
    <View role="radiogroup" aria-label="How long" style={layout.choices}>
      {LINK_DAYS.map((option) => (
        <Choice
          key={option.days}
          on={option.days === days}
          label={option.label}
          detail={`Ends at the end of ${monthAndDay(daysFromNow(option.days, today))}`}
          onPress={() => onChange(option.days)}
        />
      ))}
    </View>
  );
}

/**
 * The label is given twice: once as visible text, and once to the switch itself, which stands
 * apart from that text.
 */
export function Downloads({ on, onChange }: { on: boolean; onChange: (on: boolean) => void }) {
  const styles = useStyles();
  return (
    <View style={layout.downloads}>
      <Text style={styles.label}>Allow downloads</Text>
      <Switch on={on} label="Allow downloads" onChange={onChange} />
    </View>
  );
}

interface PrivateWarningProps {
  text: string;
  /**
   * The parent must hold its button back while this is false. The warning itself blocks nothing.
   */
  confirmed: boolean;
  /**
   * Gets the new state, the opposite of `confirmed`, so a second press takes the consent back.
   */
  onConfirm: (confirmed: boolean) => void;
}

/** Nothing leaves a private place before the person has said that it may. */
export function PrivateWarning({ text, confirmed, onConfirm }: PrivateWarningProps) {
  return (
    <>
      <Note tone="warn" icon="lock">
        {text}
      </Note>
      <Choice
        checkbox
        on={confirmed}
        label="I understand, make it public"
        onPress={() => onConfirm(!confirmed)}
      />
    </>
  );
}

const layout = StyleSheet.create({
  choices: { gap: 8 },
  downloads: { flexDirection: 'row', alignItems: 'center', gap: 12 },
});

const useStyles = createStyles((c) => ({
  label: { flex: 1, fontFamily: fonts.sans, fontSize: 15, lineHeight: 20, color: c.textStrong },
}));
