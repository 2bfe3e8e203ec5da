/*
 * Shows the start of the knowledge area: a bar that counts what waits for the member, the overview
 * below it, and a sheet for adding a page. An overview that has loaded goes before an error, which
 * is only passed on when there is nothing else to show.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { serverHas } from '#/core/server/features';
import { useWorkspaceValue } from '#/core/workspace/context';
import { IconButton } from '#/ui/controls/button';
import { NavBar } from '#/ui/navBar';
import { goBack, openScreen } from '#/ui/navigation';
import { NeedsNewerServer } from '#/ui/newerServer';
import { NotLoaded } from '#/ui/standIns';
import { useTheme } from '#/ui/theme';
import { useKnowledge } from './knowledge';
import { OverviewPage } from './overview/overviewPage';
import { NewPageSheet } from './page/newPageSheet';
import { encoded } from './text/encoded';

export function KnowledgeScreen() {
  // The check sits outside `Knowledge`, so its hooks don't run on a server without the feature.
  const hasKnowledge = useWorkspaceValue((workspace) => serverHas(workspace, 'knowledge'));
  return hasKnowledge ? <Knowledge /> : <NeedsNewerServer feature="knowledge" icon="book-open" />;
}

/** The way in to the team's pages. */
function Knowledge() {
  const { c } = useTheme();
  const { overview, error, refresh } = useKnowledge();
  const [adding, setAdding] = useState(false);
  // With `needsYou` 2 and `dueForYou` 3 the bar says "5 for you". At 0, also before anything has
  // loaded, it shows its general line.
  const forYou = overview ? overview.needsYou + overview.dueForYou : 0;
  return (
    <View style={{ flex: 1, backgroundColor: c.surfaceRoom }}>
      <NavBar
        title="Knowledge"
        sub={forYou > 0 ? `${forYou} for you` : "The team's shared pages"}
        onBack={goBack}
        actions={overview && <IconButton icon="plus" label="New page" onPress={() => setAdding(true)} />}
      />
      {overview ? <OverviewPage overview={overview} refresh={refresh} /> : <NotLoaded error={error} />}
      {adding && (
        <NewPageSheet
          onClose={() => setAdding(false)}
          onCreated={({ id }) => {
            // The overview doesn't have the new page yet, so it is loaded again before leaving for
            // that page's editor.
            refresh();
            openScreen(`/knowledge/${encoded(id)}?edit=1`);
          }}
        />
      )}
    </View>
  );
}
