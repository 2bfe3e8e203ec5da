import { useLocalSearchParams } from 'expo-router';
import { View } from 'react-native';
import { serverHas } from '#/core/server/features';
import { useWorkspaceValue } from '#/core/workspace/context';
import { NavBar } from '#/ui/navBar';
import { goBack } from '#/ui/navigation';
import { NeedsNewerServer } from '#/ui/newerServer';
import { NotYet } from '#/ui/notYet';
import { useTheme } from '#/ui/theme';
import { BioPage } from './bio/bioPage';

export function KnowledgeBioScreen() {
  const { c } = useTheme();
  const { memberId } = useLocalSearchParams<{ memberId: string }>();
  const hasKnowledge = useWorkspaceValue((workspace) => serverHas(workspace, 'knowledge'));
  const person = useWorkspaceValue(({ member }) => member(memberId));
  // Tells a workspace that is still loading from one that lacks this member: only the second is
  // told that the person has gone.
  const ready = useWorkspaceValue(({ state }) => state.ready);
  // This return has to stay below the hooks, since React needs the same hooks in every render.
  if (!hasKnowledge) return <NeedsNewerServer feature="knowledge" icon="book-open" />;
  return (
    <View style={{ flex: 1, backgroundColor: c.surfaceRoom }}>
      {person ? (
        // What is typed about one person must never be saved about another.
        <BioPage key={person.id} person={person} />
      ) : (
        <>
          <NavBar title="Bio" onBack={goBack} />
          <View style={{ flex: 1, alignItems: 'center', justifyContent: 'center', padding: 32 }}>
            <NotYet error={ready ? "This person isn't in the workspace any more." : undefined} />
          </View>
        </>
      )}
    </View>
  );
}
