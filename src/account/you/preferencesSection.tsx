/*
 * Holds the choices about the app's looks, the links to API tokens and app icons, and the switch
 * for sharing performance data. The looks are read from the theme and written straight back to it,
 * so this section keeps no copy of them. The performance switch is different: its setting lives in
 * telemetry, and the row keeps a local copy to draw from.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import { CRASH_REPORTS, setSharesPerformance, sharesPerformance } from '#/core/reports/telemetry';
import { serverHas } from '#/core/server/features';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Segmented, type SegmentedOption } from '#/ui/controls/segmented';
import { Hint } from '#/ui/controls/text';
import { createStyles, type ThemeChoice, useTheme } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { fonts, MESSAGE_SCALES, type MessageSize } from '#/ui/tokens';
import { LinkRow, Section, SwitchRow } from './section';

const APPEARANCES: SegmentedOption<ThemeChoice>[] = [
  ['system', 'System'],
  ['light', 'Light'],
  ['dark', 'Dark'],
];
/**
 * Made from the shared scales, so that a size added there appears here by itself. An entry with id
 * 'large' and label 'Large' becomes ['large', 'Large'], the pair that Segmented takes.
 */
const MESSAGE_SIZES: SegmentedOption<MessageSize>[] = MESSAGE_SCALES.map(({ id, label }) => [id, label]);

/** How the app looks on this phone, and what it tells about itself. */
export function PreferencesSection() {
  const styles = useStyles();
  // choice is what the person picked, so it can be 'system' and doesn't tell whether the app is
  // light or dark at the moment.
  const { choice, setChoice, messageSize, setMessageSize, contrast, setContrast } = useTheme();
  // The link to the tokens appears only when the server has that feature, since an older one
  // couldn't answer the screen behind it.
  const tokens = useWorkspaceValue((now) => serverHas(now, 'api-tokens'));
  return (
    <Section title="Preferences">
      <View style={styles.choice}>
        <Text style={styles.name}>Appearance</Text>
        <Segmented value={choice} options={APPEARANCES} onChange={setChoice} style={styles.segments} />
      </View>
      <View style={styles.choice}>
        <Text style={styles.name}>Message text size</Text>
        <Hint style={styles.hint}>On top of your phone's text size, which Wickloft always follows.</Hint>
        <Segmented
          value={messageSize}
          options={MESSAGE_SIZES}
          onChange={setMessageSize}
          style={styles.segments}
        />
      </View>
      <SwitchRow
        divider
        icon="eye"
        title="Increase contrast"
        sub="Darker secondary text and firmer lines. On by itself when your phone's Increase Contrast is."
        on={contrast}
        onChange={setContrast}
      />
      {tokens && (
        <LinkRow icon="key-round" name="API tokens" sub="For scripts and the command line" to="/api-tokens" />
      )}
      <LinkRow icon="palette" name="App icon" sub="Signal, Ink, Paper or Monogram" to="/app-icon" />
      <PerformanceRow />
    </Section>
  );
}

const TIMINGS = 'Launch and screen timings go to Expo Observe, never your messages or names.';
/**
 * Added to the sentence on timings only when CRASH_REPORTS is set, so that the row doesn't speak
 * of reports that aren't sent.
 */
const CRASHES = 'Crash reports go to Sentry, scrubbed.';

function PerformanceRow() {
  const toast = useToast();
  // The stored setting is only the starting value. From then on the switch follows this state and
  // wouldn't notice a change made elsewhere while the row is mounted.
  const [shares, setShares] = useState(sharesPerformance);
  return (
    <SwitchRow
      divider
      icon="activity"
      title="Share app performance data"
      sub={CRASH_REPORTS ? `${TIMINGS} ${CRASHES}` : TIMINGS}
      on={shares}
      onChange={(on) => {
        // Both calls are needed: this one moves the switch, and the next one tells telemetry.
        // Without the first the switch would stay where it was, and without the second the choice
        // would have no effect.
        setShares(on);
        setSharesPerformance(on);
        toast.show(on ? 'Sharing performance data' : 'Not sharing performance data');
      }}
    />
  );
}

const useStyles = createStyles((c) => ({
  choice: { paddingTop: 14, paddingHorizontal: 16, paddingBottom: 4 },
  name: { fontFamily: fonts.sans, fontSize: 16, lineHeight: 20, fontWeight: '600', color: c.textStrong },
  hint: { marginTop: 2, marginHorizontal: 0 },
  segments: { marginHorizontal: 0, marginVertical: 10 },
}));
