/*
 * Shows the workspace's computers in a single list, where a plain string in the data is drawn as a
 * section title and a gateway record as a card. The rows come from the workspace state through a
 * memoized helper that groups the computers by owner. Two pieces of local state sit beside them:
 * which cards are unfolded, and whether the view for adding a computer is shown. That view opens
 * from the nav bar, from the button of the empty list, or at once when the route asks for it.
 */
import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { memoized } from '#/core/memoized';
import type { Gateway } from '#/core/records/workspace';
import { useWorkspaceValue } from '#/core/workspace/context';
import { LongList } from '#/platform/longList';
import { Button, IconButton } from '#/ui/controls/button';
import { toggled } from '#/ui/controls/choice';
import { Hint, Label } from '#/ui/controls/text';
import { LoadingRows } from '#/ui/loadingRows';
import { NavBar } from '#/ui/navBar';
import { goBack } from '#/ui/navigation';
import { createStyles } from '#/ui/theme';
import { AddComputer } from './computers/addComputer';
import { Computer } from './computers/computer';

/** The computers that agents run on, the person's own first. */
export function ComputersScreen() {
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  const { add } = useLocalSearchParams<{ add?: string }>();
  // The route parameter only seeds this state: add=1 opens the adding view on the first render,
  // and a later change of the parameter does nothing to a mounted screen.
  const [adding, setAdding] = useState(add === '1');
  // Ids of the unfolded computers. The list also gets this array as extraData, because toggling a
  // card changes none of the entries themselves.
  const [open, setOpen] = useState<string[]>([]);
  // An empty list alone can't tell a workspace without computers from one still loading, so ready
  // decides between the invitation to add one and the loading rows.
  const { entries, ready } = useWorkspaceValue(({ state, me }) => ({
    entries: entriesOf(state.gateways, me.id),
    ready: state.ready,
  }));

  return (
    <View style={styles.screen}>
      <NavBar
        title="Computers"
        sub="Where agents run"
        onBack={goBack}
        actions={<IconButton icon="plus" label="Add a computer" onPress={() => setAdding(true)} />}
      />
      <LongList
        data={entries}
        extraData={open}
        keyExtractor={(entry) => (typeof entry === 'string' ? entry : entry.id)}
        getItemType={(entry) => typeof entry}
        estimatedItemSize={130}
        renderItem={({ item }) =>
          typeof item === 'string' ? (
            <Label style={styles.label}>{item}</Label>
          ) : (
            <Computer
              computer={item}
              open={open.includes(item.id)}
              onToggle={() => setOpen((now) => toggled(now, item.id))}
            />
          )
        }
        ListHeaderComponent={
          <Hint style={styles.hint}>
            Agents run on these computers with their owner's Claude Code or Codex. Your phone never runs an
            agent.
          </Hint>
        }
        ListEmptyComponent={
          ready ? (
            <View style={styles.nothing}>
              <Hint style={styles.centred}>
                No computers connected yet. Add the Mac or PC your agents should run on.
              </Hint>
              <Button icon="laptop" onPress={() => setAdding(true)} style={styles.add}>
                Add a computer
              </Button>
            </View>
          ) : (
            <LoadingRows label="Loading computers" face={40} />
          )
        }
        style={styles.list}
        contentContainerStyle={{ paddingBottom: insets.bottom + 24 }}
      />
      {adding && <AddComputer onClose={() => setAdding(false)} />}
    </View>
  );
}

/** The person's computers and then the others', each under their title. */
const entriesOf = memoized((gateways: ReadonlyMap<string, Gateway>, meId: string): (string | Gateway)[] => {
  const all = [...gateways.values()];
  // A title comes only with at least one computer under it. Two own computers and no others give
  // ['Your computers', a, b], and no gateways at all give [], which makes the list show its empty
  // view.
  const under = (title: string, part: Gateway[]) => (part.length > 0 ? [title, ...part] : []);
  // The two filters are opposites, so each gateway lands in exactly one section. The titles double
  // as row keys and have to differ from each other.
  return [
    ...under(
      'Your computers',
      all.filter(({ ownerMemberId }) => ownerMemberId === meId),
    ),
    ...under(
      "Teammates'",
      all.filter(({ ownerMemberId }) => ownerMemberId !== meId),
    ),
  ];
});

const useStyles = createStyles((c) => ({
  screen: { flex: 1, backgroundColor: c.surfaceRoom },
  list: { flex: 1 },
  hint: { marginTop: 14, marginHorizontal: 18 },
  label: { marginHorizontal: 18 },
  nothing: { alignItems: 'center', gap: 16, paddingVertical: 40, paddingHorizontal: 32 },
  centred: { marginTop: 0, textAlign: 'center' },
  add: { alignSelf: 'center' },
}));
