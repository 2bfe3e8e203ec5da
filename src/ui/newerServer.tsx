/*
 * Fills a screen with a notice in place of a feature: its name in the bar, its icon, a sentence
 * that names the workspace, and the command that updates the server. It doesn't check whether the
 * feature is lacking; that is up to the caller. Until the workspace's state is ready, it shows a
 * bar without a title and a spinner.
 */
import { Text, View } from 'react-native';
import { FEATURE_NAMES, type Feature, UPDATE_COMMAND } from '#/core/server/features';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Hint } from './controls/text';
import { Icon, type IconName } from './icon';
import { NavBar } from './navBar';
import { goBack } from './navigation';
import { NotYet } from './notYet';
import { createStyles, useTheme } from './theme';
import { fonts, type } from './tokens';

/**
 * The whole screen of a feature that the workspace's server doesn't have yet. At a first start it waits until the
 * phone has heard what the server can do.
 */
export function NeedsNewerServer({ feature, icon }: { feature: Feature; icon: IconName }) {
  const { c } = useTheme();
  const styles = useStyles();
  const { ready, workspace } = useWorkspaceValue(({ state }) => ({
    ready: state.ready,
    workspace: state.workspace.name,
  }));
  // Serves as the bar's title and in the middle of the sentence below, so a feature's name has to
  // read well in both places.
  const name = FEATURE_NAMES[feature];
  // Until then nothing is said about the server's age, which isn't known yet. With no error and no
  // onRetry, NotYet draws just its spinner.
  if (!ready) {
    return (
      <View style={styles.screen}>
        <NavBar onBack={goBack} />
        <View style={styles.content}>
          <NotYet error={undefined} />
        </View>
      </View>
    );
  }
  // The command can be selected, so the person can copy it for whoever runs the server.
  return (
    <View style={styles.screen}>
      <NavBar title={name} onBack={goBack} />
      <View style={styles.content}>
        <Icon name={icon} size={30} color={c.textFaint} />
        <Text style={styles.heading}>This needs a newer server</Text>
        <Hint style={styles.centred}>
          {`${workspace}'s Wickloft server is out of date, so ${name} isn't there yet. Whoever runs the server can update it with:`}
        </Hint>
        <Text selectable style={styles.command}>
          {UPDATE_COMMAND}
        </Text>
      </View>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  screen: { flex: 1, backgroundColor: c.surfaceRoom },
  content: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 10, padding: 24 },
  heading: { ...type.bodyLg, fontWeight: '600', color: c.textStrong, textAlign: 'center' },
  centred: { textAlign: 'center' },
  command: { ...type.small, fontFamily: fonts.mono, color: c.textBody, textAlign: 'center' },
}));
