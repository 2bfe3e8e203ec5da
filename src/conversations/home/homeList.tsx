/*
 * Builds the home screen's list of rooms, direct messages and agents as one flat array, so a
 * single list can scroll and recycle all of it. useEntries decides which entries exist and in what
 * order, holding ids rather than records, and HomeEntry turns each kind into its row or heading.
 * The scroll offset goes into scrollY, which the header reads. Pulling down reloads the workspace
 * and then the session's directory.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import type { SharedValue } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { NeedsYou } from '#/activity/needsYou/needsYou';
import { memoized } from '#/core/memoized';
import type { Member } from '#/core/records/workspace';
import { serverHas } from '#/core/server/features';
import { useSession } from '#/core/session/context';
import { useWorkspaceValue, type WorkspaceContext } from '#/core/workspace/context';
import { CollapsingList } from '#/platform/collapsingList';
import { Refresh } from '#/platform/refresh';
import { Row, SectionHead } from '#/ui/controls/lists';
import { RoomGlyph } from '#/ui/controls/marks';
import { Hint } from '#/ui/controls/text';
import { LoadingRows } from '#/ui/loadingRows';
import { openScreen } from '#/ui/navigation';
import { useTabBarClearance } from '#/ui/tabBar';
import { createStyles } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { fonts } from '#/ui/tokens';
import { WorkEntry } from '#/work/workEntry';
import { AgentRow } from './agentRow';
import { DirectRow } from './directRow';
import { headerHeights, restAt } from './homeHeader';
import type { HomeSheet } from './homeSheets';
import { directOrder, roomOrder } from './order';
import { RoomRow } from './roomRow';
import { TodosRow } from './todosRow';

interface HomeListProps {
  scrollY: SharedValue<number>;
  onOpen: (sheet: HomeSheet) => void;
}

/**
 * One entry of the list. Each draws itself from the workspace, so that news about one conversation draws
 * one row again.
 */
interface Entry {
  kind:
    | 'rooms'
    | 'room'
    | 'loading'
    | 'noRooms'
    | 'browse'
    | 'archived'
    | 'directs'
    | 'direct'
    | 'agents'
    | 'agent'
    | 'noAgents';
  /** The id of the conversation or the agent, or the kind where there is only one. */
  key: string;
  /**
   * Set on rows that follow another row of their section, so the first one has no line above it.
   */
  divider: boolean;
}

export function HomeList({ scrollY, onOpen }: HomeListProps) {
  // The header floats over the list, so the content starts below its full height. Both take that
  // height from headerHeights and must go on doing so.
  const { expanded } = headerHeights(useSafeAreaInsets().top);
  const paddingBottom = useTabBarClearance();
  const { refreshing, refresh } = useRefresh();
  const entries = useEntries();
  // Entries are new objects on each render, so they are compared by key and divider instead of by
  // reference. Ids and kinds share one set of keys, which therefore must not collide. With
  // recycling, a row's component can be handed another entry of its kind, so local state in a row
  // would carry over to a different conversation.
  return (
    <CollapsingList
      offset={scrollY}
      restAt={restAt}
      data={entries}
      keyExtractor={({ key }) => key}
      getItemType={({ kind }) => kind}
      itemsAreEqual={(a, b) => a.key === b.key && a.divider === b.divider}
      estimatedItemSize={60}
      recycleItems
      renderItem={({ item: { kind, key, divider } }) => (
        <HomeEntry kind={kind} id={key} divider={divider} onOpen={onOpen} />
      )}
      ListHeaderComponent={
        <View>
          <NeedsYou />
          <Work />
        </View>
      }
      // The list itself puts the spinner below its top padding, and so below the header.
      refreshControl={<Refresh refreshing={refreshing} onRefresh={refresh} />}
      showsVerticalScrollIndicator={false}
      style={{ flex: 1 }}
      contentContainerStyle={{ paddingTop: expanded, paddingBottom }}
    />
  );
}

function useEntries(): Entry[] {
  // React calls the given function once and keeps what it returns, so byName and byNews are each
  // one sorting function for as long as the list is mounted.
  const [byName] = useState(roomOrder);
  const [byNews] = useState(directOrder);
  const rooms = useWorkspaceValue(({ state }) => byName(state.conversations));
  const directs = useWorkspaceValue(({ state }) => byNews(state.conversations, state.latest));
  const agents = useWorkspaceValue((workspace) => usable(workspace.agents, workspace.canUseAgent));
  // Tells an empty workspace from one that hasn't loaded: until it is set, a lack of rooms shows
  // as loading, and a lack of agents shows nothing.
  const ready = useWorkspaceValue(({ state }) => state.ready);
  const archives = useWorkspaceValue(
    (workspace) => serverHas(workspace, 'room-archive') || serverHas(workspace, 'dm-archive'),
  );

  const one = (kind: Entry['kind'], divider = false): Entry => ({ kind, key: kind, divider });
  const each = (kind: Entry['kind'], ids: string[]): Entry[] =>
    ids.map((key, index) => ({ kind, key, divider: index > 0 }));
  // Two rooms, no direct messages, one agent and an archive give: rooms, room, room, browse,
  // archived, agents, agent. The rooms heading and the browse row are there in every case, and
  // browse gets a divider only below a room. Direct messages without entries lose their heading
  // too, while missing agents leave a hint in its place.
  return [
    one('rooms'),
    ...each('room', rooms),
    ...(rooms.length === 0 ? [one(ready ? 'noRooms' : 'loading')] : []),
    one('browse', rooms.length > 0),
    ...(archives ? [one('archived', true)] : []),
    ...(directs.length > 0 ? [one('directs'), ...each('direct', directs)] : []),
    ...(agents.length > 0 ? [one('agents'), ...each('agent', agents)] : []),
    ...(ready && agents.length === 0 ? [one('noAgents')] : []),
  ];
}

/**
 * Filtering and mapping create a new array on every call, which a selector would hand on as a new
 * value even when no agent has changed. The memo is there to prevent that.
 */
const usable = memoized((agents: Member[], canUse: WorkspaceContext['canUseAgent']) =>
  agents.filter(canUse).map(({ id }) => id),
);

/**
 * React keeps `key` to itself and doesn't pass it on as a prop, so the entry's key arrives here as
 * `id`.
 */
interface HomeEntryProps extends Omit<Entry, 'key'> {
  id: string;
  onOpen: (sheet: HomeSheet) => void;
}

/**
 * A kind added to Entry needs a case here as well. For headings and other single entries the id is
 * just the kind, and it goes unused.
 */
function HomeEntry({ kind, id, divider, onOpen }: HomeEntryProps) {
  const styles = useStyles();
  switch (kind) {
    case 'rooms':
      return <SectionHead title="Rooms" action="New" onAction={() => onOpen('create')} />;
    case 'room':
      return <RoomRow id={id} divider={divider} />;
    case 'loading':
      return <LoadingRows label="Loading rooms" face={40} />;
    case 'noRooms':
      return <Hint style={styles.empty}>No rooms yet. Make one for a project or a team.</Hint>;
    case 'browse':
      return (
        <Row
          compact
          lead={<RoomGlyph icon="search" size={32} />}
          name={<Text style={styles.quiet}>Browse rooms</Text>}
          sub="Find public rooms to join"
          divider={divider}
          onPress={() => onOpen('browse')}
        />
      );
    case 'archived':
      return (
        <Row
          compact
          lead={<RoomGlyph icon="archive" size={32} />}
          name={<Text style={styles.quiet}>Archived</Text>}
          sub="Archived rooms and group conversations"
          divider={divider}
          onPress={() => openScreen('/archived')}
        />
      );
    case 'directs':
      return <SectionHead title="Direct messages" action="New" onAction={() => onOpen('message')} />;
    case 'direct':
      return <DirectRow id={id} divider={divider} />;
    case 'agents':
      return (
        <SectionHead
          title="Ask an agent"
          action="All agents"
          actionIcon="chevron-right"
          onAction={() => openScreen('/agents')}
        />
      );
    case 'agent':
      return <AgentRow id={id} divider={divider} />;
    case 'noAgents':
      return <NoAgents />;
  }
}

function NoAgents() {
  const styles = useStyles();
  const name = useWorkspaceValue(({ state }) => state.workspace.name);
  return (
    <Hint style={styles.empty}>No agents in {name} yet. Add one from a Mac connected to this workspace.</Hint>
  );
}

/**
 * The server's features decide between the two entries, so just one of them is ever mounted.
 */
function Work() {
  const together = useWorkspaceValue((workspace) => serverHas(workspace, 'work-one'));
  return together ? <WorkEntry home /> : <TodosRow />;
}

function useRefresh() {
  const toast = useToast();
  const { refreshDirectory } = useSession();
  const reload = useWorkspaceValue((workspace) => workspace.reload);
  const [refreshing, setRefreshing] = useState(false);
  // The steps run one after the other, and each catches its own failure, so a failed reload still
  // lets the directory refresh and the spinner still ends. Only the reload's error is shown; the
  // directory's is dropped silently.
  const refresh = async () => {
    setRefreshing(true);
    await reload().catch((error) => toast.fail(error));
    await refreshDirectory().catch(() => {});
    setRefreshing(false);
  };
  return { refreshing, refresh };
}

const useStyles = createStyles((c) => ({
  empty: { marginTop: 2, marginBottom: 12, marginHorizontal: 16 },
  quiet: { fontFamily: fonts.sans, fontSize: 15, fontWeight: '600', color: c.textMuted },
}));
