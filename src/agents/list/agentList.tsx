/*
 * Turns the workspace into one flat list of headings, agents and rows about computers.
 * `useEntries` decides which entries there are and in what order, and `AgentsEntry` draws each by
 * its kind. Offers stand above them as the list's header, and a pull reloads both the workspace
 * and the offers.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import { useWorkspaceValue } from '#/core/workspace/context';
import { LongList } from '#/platform/longList';
import { Button } from '#/ui/controls/button';
import { SectionHead } from '#/ui/controls/lists';
import { LoadingRows } from '#/ui/loadingRows';
import { openScreen } from '#/ui/navigation';
import { usePull } from '#/ui/pull';
import { useTabBarClearance } from '#/ui/tabBar';
import { createStyles } from '#/ui/theme';
import { serif, type } from '#/ui/tokens';
import { computersOf } from '../computers';
import { IncomingTransfers } from '../transfers/incomingTransfers';
import { useOffers } from '../transfers/useOffers';
import { AgentRow } from './agentRow';
import { ComputersRow } from './computersRow';
import { agentLists } from './lists';

/** One entry of the list. Each draws itself from the workspace, so that news about one agent draws one row again. */
interface Entry {
  /**
   * Also given to the list as the item's type, so that a row is recycled for another of its kind.
   */
  kind: 'loading' | 'own' | 'shared' | 'agent' | 'none' | 'computers' | 'connect';
  /** The agent's id, or the kind where there is only one. */
  key: string;
  /**
   * False for the first agent of a section, which stands right under the heading.
   */
  divider: boolean;
}

export function AgentList() {
  const paddingBottom = useTabBarClearance();
  const reload = useWorkspaceValue((workspace) => workspace.reload);
  const offers = useOffers();
  // Whatever fails stays as it was.
  const pull = usePull(() => Promise.all([reload().catch(() => {}), offers.reload()]));
  const entries = useEntries();
  // Key and divider are enough to compare, as an entry holds nothing else that changes: a renamed
  // agent leaves its entry equal, and its own row shows the new name.
  return (
    <LongList
      data={entries}
      keyExtractor={({ key }) => key}
      getItemType={({ kind }) => kind}
      itemsAreEqual={(a, b) => a.key === b.key && a.divider === b.divider}
      estimatedItemSize={60}
      recycleItems
      renderItem={({ item: { kind, key, divider } }) => (
        <AgentsEntry kind={kind} id={key} divider={divider} />
      )}
      ListHeaderComponent={<IncomingTransfers {...offers} />}
      refreshControl={pull}
      showsVerticalScrollIndicator={false}
      style={{ flex: 1 }}
      // Offers come in above the first row. Without space there, the list would stay at that row and hide
      // them.
      contentContainerStyle={{ paddingTop: 4, paddingBottom }}
    />
  );
}

function useEntries(): Entry[] {
  // Passed without being called, so that React calls it once and keeps the `listsOf` it returns
  // for as long as the list is mounted.
  const [listsOf] = useState(agentLists);
  const { own, shared } = useWorkspaceValue(({ agents, me }) => listsOf(agents, me));
  const ownsComputer = useWorkspaceValue((workspace) => computersOf(workspace).own.length > 0);
  const ready = useWorkspaceValue(({ state }) => state.ready);

  // The kind can be the key because each of these entries occurs at most once.
  const one = (kind: Entry['kind']): Entry => ({ kind, key: kind, divider: false });
  // Without this, a workspace that is still loading would say that it has no agents. It comes
  // after the hooks, which must run on every render.
  if (!ready) return [one('loading')];
  // No ids, no heading. Ids 'x' and 'y' under 'own' give the heading, then 'x' without a divider
  // and 'y' with one.
  const section = (kind: Entry['kind'], ids: string[]): Entry[] => {
    if (ids.length === 0) return [];
    return [one(kind), ...ids.map((key, index): Entry => ({ kind: 'agent', key, divider: index > 0 }))];
  };
  // The computers are always listed. Someone with two agents and a computer gets 'own', both
  // agents and 'computers'; someone with nothing gets 'none', 'computers' and 'connect'.
  return [
    ...(own.length + shared.length === 0 ? [one('none')] : []),
    ...section('own', own),
    ...section('shared', shared),
    one('computers'),
    ...(ownsComputer ? [] : [one('connect')]),
  ];
}

/**
 * `id` is the entry's key, so it's an agent's id only for the kind 'agent'; the others don't use
 * it.
 */
function AgentsEntry({ kind, id, divider }: Omit<Entry, 'key'> & { id: string }) {
  const styles = useStyles();
  switch (kind) {
    case 'loading':
      return <LoadingRows label="Loading agents" face={40} />;
    case 'own':
      return <SectionHead title="Yours" />;
    case 'shared':
      return <SectionHead title="Shared with you" />;
    case 'agent':
      return <AgentRow id={id} divider={divider} />;
    case 'none':
      return <NoAgents />;
    case 'computers':
      return <ComputersRow />;
    case 'connect':
      return (
        <View style={styles.connect}>
          <Button full variant="secondary" icon="laptop" onPress={() => openScreen('/computers?add=1')}>
            Connect a computer
          </Button>
        </View>
      );
  }
}

function NoAgents() {
  const styles = useStyles();
  const name = useWorkspaceValue(({ state }) => state.workspace.name);
  return (
    <View style={styles.none}>
      <Text role="heading" style={styles.title}>
        No agents in {name} yet.
      </Text>
      <Text style={styles.text}>
        Agents run on someone's Mac with their Claude Code or Codex. Connect one from the desktop app, then
        create agents here or there.
      </Text>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  none: { gap: 8, paddingTop: 24, paddingHorizontal: 16, paddingBottom: 20 },
  title: { ...serif(24, 1.2, -0.02), color: c.textStrong },
  text: { ...type.body, color: c.textMuted },
  connect: { paddingTop: 14, paddingHorizontal: 16 },
}));
