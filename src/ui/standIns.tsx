/*
 * Draws what a screen shows in the place of content: an error line or a spinner for what isn't
 * loaded, and an icon with words for an empty list. Both components keep no state of their own and
 * share one style sheet made for the current colours. Which of them applies, and when, is up to
 * the caller.
 */
import { Text, View } from 'react-native';
import { Spinner } from './controls/marks';
import { ErrorLine, Hint } from './controls/text';
import { Icon, type IconName } from './icon';
import { createStyles, useTheme } from './theme';
import { type } from './tokens';

/** Stands in place of what hasn't loaded: a spinner, or why loading failed. */
export function NotLoaded({ error }: { error: string | undefined }) {
  const styles = useStyles();
  // Only undefined means that there is no error yet: an empty string would also end the spinner.
  if (error !== undefined) return <ErrorLine style={styles.error}>{error}</ErrorLine>;
  return (
    <View style={styles.middle}>
      <Spinner size={20} />
    </View>
  );
}

interface NothingProps {
  icon: IconName;
  title?: string;
  text: string;
}

/** Stands in place of a list that has nothing in it. */
export function Nothing({ icon, title, text }: NothingProps) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <View style={styles.middle}>
      <Icon name={icon} size={28} color={c.textFaint} />
      {title !== undefined && (
        <Text role="heading" style={styles.title}>
          {title}
        </Text>
      )}
      <Hint style={styles.text}>{text}</Hint>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  middle: { alignItems: 'center', gap: 10, paddingVertical: 56, paddingHorizontal: 32 },
  error: { marginTop: 16, marginHorizontal: 18 },
  title: { ...type.bodyLg, fontWeight: '600', color: c.textStrong },
  text: { marginTop: 0, textAlign: 'center' },
}));
