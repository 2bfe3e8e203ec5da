/*
 * Turns the route's `id` and `tab` into an agent's profile, or into a plain screen with a way back
 * when there is none to show.
 */
import { useLocalSearchParams } from 'expo-router';
import { Text, View } from 'react-native';
import { useWorkspaceValue } from '#/core/workspace/context';
import { NavBar } from '#/ui/navBar';
import { goBack } from '#/ui/navigation';
import { NotLoaded } from '#/ui/standIns';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import type { Agent } from './profile/draft';
import { Profile } from './profile/profile';
import { tabFromParam } from './profile/tabs';

export function AgentProfileScreen() {
  const styles = useStyles();
  const { id, tab } = useLocalSearchParams<{ id: string; tab?: string }>();
  const member = useWorkspaceValue((workspace) => workspace.member(id));
  // Until the workspace has loaded, nobody knows whether there is such an agent.
  const ready = useWorkspaceValue(({ state }) => state.ready);
  // What is typed for one agent must never be saved on another.
  if (member?.kind === 'agent' && member.agent && !member.hidden) {
    // A new id is a new key, so React drops the old profile with its state instead of reusing it.
    // The cast rests on the condition above, which has seen that `agent` is there.
    return <Profile key={id} agent={member as Agent} tab={tabFromParam(tab)} />;
  }
  // People, hidden agents and unknown ids end up here, but they are turned down only once the
  // workspace is ready.
  return (
    <View style={styles.screen}>
      <NavBar onBack={goBack} />
      {ready ? (
        <Text style={styles.text}>This agent isn't available to you.</Text>
      ) : (
        <NotLoaded error={undefined} />
      )}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  screen: { flex: 1, backgroundColor: c.surfaceRoom },
  text: { ...type.bodyLg, padding: 24, textAlign: 'center', color: c.textMuted },
}));
