/*
 * Shows the automations in one long list, or a notice where the server lacks the feature. The
 * outer component checks the server, and the inner one loads, groups and draws. Headings and
 * automations travel in the same array: a heading is a bare string, an automation an object, and
 * the list tells them apart by type.
 */
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { Automation } from '#/core/records/integrations';
import { serverHas } from '#/core/server/features';
import { useWorkspaceValue } from '#/core/workspace/context';
import { LongList } from '#/platform/longList';
import { Label } from '#/ui/controls/text';
import { NavBar } from '#/ui/navBar';
import { goBack } from '#/ui/navigation';
import { NeedsNewerServer } from '#/ui/newerServer';
import { usePull } from '#/ui/pull';
import { Nothing, NotLoaded } from '#/ui/standIns';
import { createStyles } from '#/ui/theme';
import { needsAttention } from './automations/attention';
import { AutomationRow } from './automations/automationRow';
import { useAutomations } from './automations/automations';

export function AutomationsScreen() {
  // The check has a component to itself, so useAutomations isn't called at all on a server without
  // the feature.
  const hasAutomations = useWorkspaceValue((workspace) => serverHas(workspace, 'automations'));
  return hasAutomations ? <Automations /> : <NeedsNewerServer feature="automations" icon="zap" />;
}

/** Every automation that the member can see, the troubled ones first. */
function Automations() {
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  // Until a list has arrived, automations is missing: the bar shows no count and the empty list
  // shows NotLoaded with the error, if there is one. An empty array counts as loaded, so it gives
  // "0 you can see" and the "No automations yet" words.
  const { automations, error, reload } = useAutomations();
  const refreshControl = usePull(reload);
  return (
    <View style={styles.screen}>
      <NavBar title="Automations" sub={automations && `${automations.length} you can see`} onBack={goBack} />
      <LongList
        data={entriesOf(automations ?? [])}
        keyExtractor={(entry) => (typeof entry === 'string' ? entry : entry.id)}
        getItemType={(entry) => typeof entry}
        estimatedItemSize={96}
        renderItem={({ item }) =>
          typeof item === 'string' ? (
            <Label style={styles.label}>{item}</Label>
          ) : (
            <AutomationRow automation={item} />
          )
        }
        ListEmptyComponent={
          automations ? (
            <Nothing
              icon="zap"
              title="No automations yet"
              text="Ask an agent in a room to run something on a schedule, or make one on the desktop. You will see it here, and can run or pause it."
            />
          ) : (
            <NotLoaded error={error} />
          )
        }
        refreshControl={refreshControl}
        style={styles.list}
        contentContainerStyle={{ paddingBottom: insets.bottom + 24 }}
      />
    </View>
  );
}

/** The automations under the names of their groups. One group alone needs no name. */
function entriesOf(automations: Automation[]): (string | Automation)[] {
  // Filtering keeps the given order inside each group. With A and C fine and B troubled, A, B, C
  // becomes "Needs a look", B, "Everything else", A, C.
  const troubled = automations.filter(needsAttention);
  if (troubled.length === 0) return automations;
  const others = automations.filter((automation) => !needsAttention(automation));
  // A heading's text is also its key in the list, so two headings must not share their words. The
  // second heading is left out when every automation is troubled.
  return ['Needs a look', ...troubled, ...(others.length > 0 ? ['Everything else', ...others] : [])];
}

const useStyles = createStyles((c) => ({
  screen: { flex: 1, backgroundColor: c.surfaceRoom },
  list: { flex: 1 },
  label: { marginHorizontal: 16 },
}));
