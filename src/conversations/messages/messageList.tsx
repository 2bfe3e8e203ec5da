import type { LegendListRef } from '@legendapp/list/react-native';
import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import { View } from 'react-native';
import type { MessageRecord } from '#/core/records/messages';
import type { Run } from '#/core/records/runs';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { groupsOf } from '#/core/workspace/derived';
import { mapById } from '#/core/workspace/recordMap';
import type { PendingMessage } from '#/core/written/outgoing';
import { ChatList } from '#/platform/chatList';
import { Spinner } from '#/ui/controls/marks';
import { LoadingRows } from '#/ui/loadingRows';
import { RevealContext } from '#/ui/revealer';
import { createRowsInSight, InRow, RowsInSightContext } from '#/ui/rowsInSight';
import { createStyles } from '#/ui/theme';
import { useKeyboardOffset } from '../foot/insets';
import { useLedUp, useReadingPosition } from '../readingPlace';
import { SystemEvent } from '../systemEvents/systemEvent';
import type { ListRow } from '../types';
import { Divider } from './divider';
import { useFieldsInSight } from './fieldsInSight';
import { useFlash } from './flash';
import { MessageRow } from './messageRow';
import { PendingRow } from './pendingRow';
import { RepliesLine } from './repliesLine';
import { RowBoundary } from './rowBoundary';
import { buildRows } from './rows';
import { Tickets } from './tickets';

interface MessageListProps {
  conversationId: string;
  /** Oldest first; absent until they are loaded. */
  messages: MessageRecord[] | undefined;
  /** The main list of a room or a direct message: it pages back and leads to threads. */
  inRoom: boolean;
  /** Shows agent work under messages outside rooms too. */
  tickets?: boolean;
  /** Stands where there are no messages yet. */
  empty?: ReactNode;
  /** The message to scroll to and to make stand out. */
  flashId?: string | null;
  /** The message to show has stood out long enough, or can't be found. */
  onFlashed?: () => void;
  /** The message to show exists, but not in this list. */
  onElsewhere?: (message: MessageRecord) => void;
  pending: readonly PendingMessage[];
  /** The messages are a thread, this one first. */
  threadRootId?: string;
  onLongPress: (message: MessageRecord) => void;
  onAddReaction?: (message: MessageRecord) => void;
  onOpenThread?: (rootId: string) => void;
  onRetry: (pending: PendingMessage) => void;
  onDiscard: (pending: PendingMessage) => void;
  /** Called once the messages have loaded and show. */
  onShown?: () => void;
}

interface LoadedListProps extends MessageListProps {
  messages: MessageRecord[];
  /** The list is still on its way to the message to show. */
  led: boolean;
  onReached: (messageId: string) => void;
}

/** The messages of one place, the newest at the bottom. */
export function MessageList(props: MessageListProps) {
  const { messages, flashId, onShown } = props;
  const shown = messages !== undefined;
  const [reachedId, setReachedId] = useState<string>();
  // Every list opens at its end, where the newest message stands: it needs no scrolling.
  const led = Boolean(flashId) && flashId !== reachedId && flashId !== messages?.at(-1)?.id;
  useLedUp(props.threadRootId ?? props.conversationId, led);
  const tellShown = useEffectEvent(() => onShown?.());
  useEffect(() => {
    if (shown) tellShown();
  }, [shown]);

  if (!messages) return <LoadingRows />;
  return <LoadedList {...props} messages={messages} led={led} onReached={setReachedId} />;
}

function LoadedList({
  conversationId,
  messages,
  inRoom,
  tickets = false,
  empty,
  flashId,
  onFlashed,
  onElsewhere,
  pending,
  threadRootId,
  onLongPress,
  onAddReaction,
  onOpenThread,
  onRetry,
  onDiscard,
  led,
  onReached,
}: LoadedListProps) {
  const styles = useStyles();
  const keyboardOffset = useKeyboardOffset();
  const list = useRef<LegendListRef>(null);
  const [rowsInSight] = useState(createRowsInSight);
  const complete = useWorkspaceValue(({ state }) => !inRoom || state.complete.get(conversationId) === true);
  const behind = useWorkspaceValue(({ state }) => state.behind.has(threadRootId ?? conversationId));
  const runs = useRunsIn(conversationId);
  const thread = threadRootId !== undefined;
  const rows = buildRows(messages, { inRoom, tickets, thread, runs, pending, now: useToday() });
  const { loadingOlder, showOlder, searchOlder } = useOlderPages(conversationId);
  useOwnSends(list, pending.length);
  useReadingPosition(list, threadRootId ?? conversationId, led);
  useFlash({
    list,
    rows,
    flashId,
    behind,
    searchOlder: complete ? undefined : searchOlder,
    onReached,
    onEnd: () => onFlashed?.(),
    onElsewhere,
  });

  const shouldRestorePosition = useSteadyRows(rows);
  const opening = useOpening(rows);
  const { revealer, writing } = useFieldsInSight(list, rows.at(-1)?.key);

  const drawRow = ({ item: row }: { item: ListRow }) => {
    switch (row.kind) {
      case 'day':
        return <Divider label={row.label} />;
      case 'system':
        return (
          <RowBoundary item={row.message}>
            <SystemEvent key={row.key} message={row.message} />
          </RowBoundary>
        );
      case 'replies':
        return <RepliesLine count={row.count} />;
      case 'pending':
        return <PendingRow pending={row.pending} onRetry={onRetry} onDiscard={onDiscard} />;
      case 'message':
        return (
          <InRow id={row.key}>
            <MessageRow
              message={row.message}
              grouped={row.grouped}
              inRoom={inRoom}
              withTickets={inRoom || tickets}
              flash={row.message.id === flashId}
              onLongPress={onLongPress}
              onAddReaction={onAddReaction}
              onOpenThread={onOpenThread}
            />
          </InRow>
        );
    }
  };

  return (
    <RowsInSightContext value={rowsInSight}>
      <RevealContext value={revealer}>
        <ChatList
          ref={list}
          data={opening.rows}
          onLoad={opening.onLoad}
          keyExtractor={keyOf}
          getItemType={typeOf}
          renderItem={drawRow}
          extraData={flashId}
          recycleItems
          // A low guess for all rows. If the list takes rows for higher than they are, it scrolls past the
          // message to show, and the screen stays empty.
          estimatedItemSize={64}
          initialScrollAtEnd
          alignItemsAtEnd={rows.length > 0}
          maintainVisibleContentPosition={{ data: true, size: true, shouldRestorePosition }}
          // Without a glide, which would show as a jolt whenever a card grows because it has loaded.
          maintainScrollAtEnd={!writing}
          maintainScrollAtEndThreshold={0.25}
          onStartReachedThreshold={0.3}
          onStartReached={complete || messages.length === 0 ? undefined : showOlder}
          viewabilityConfig={VISIBLE}
          onViewableItemsChanged={({ viewableItems }) => rowsInSight.set(viewableItems.map(({ key }) => key))}
          // Above messages only the spinner may stand, which takes no height: anything else would move them.
          ListHeaderComponent={
            messages.length === 0 ? <View>{empty}</View> : loadingOlder ? <OlderSpinner /> : undefined
          }
          ListFooterComponent={
            threadRootId ? <Tickets rootId={threadRootId} style={styles.tickets} /> : undefined
          }
          keyboardOffset={keyboardOffset}
          showsVerticalScrollIndicator={false}
          style={{ flex: 1 }}
          contentContainerStyle={{ paddingTop: inRoom ? 16 : 8, paddingBottom: 10 }}
        />
      </RevealContext>
    </RowsInSightContext>
  );
}

function OlderSpinner() {
  const styles = useStyles();
  return (
    <View style={styles.older}>
      <Spinner />
    </View>
  );
}

const VISIBLE = { itemVisiblePercentThreshold: 1 };

function keyOf(row: ListRow): string {
  return row.key;
}

/** Rows of one type take over each other's views. */
function typeOf(row: ListRow): string {
  return row.kind === 'message' && row.grouped ? 'grouped' : row.kind;
}

/**
 * Which rows keep their place on screen when older ones arrive. The topmost message doesn't: it loses its
 * day and its author line to them, and whatever stands below would move up with it.
 */
function useSteadyRows(rows: ListRow[]): (row: ListRow) => boolean {
  const topmost = rows.find(({ kind }) => kind !== 'day')?.key;
  const lastTopmost = useRef(topmost);
  useEffect(() => {
    lastTopmost.current = topmost;
  }, [topmost]);
  return ({ key }) => key !== lastTopmost.current;
}

/** How long a list measures its rows once it stands at its end, and how long it may take to get there. */
const MEASURING_MS = 100;
const OPENING_MS = 1000;

/** The rows to draw. New ones wait while the list opens: they would leave it somewhere above its end. */
function useOpening(rows: ListRow[]) {
  const [first] = useState(rows);
  const [opening, setOpening] = useState(rows.length > 0);
  useEffect(() => {
    const timer = setTimeout(setOpening, OPENING_MS, false);
    return () => clearTimeout(timer);
  }, []);
  return {
    rows: opening ? first : rows,
    onLoad: () => void setTimeout(setOpening, MEASURING_MS, false),
  };
}

/** The runs of this conversation only: when others change, its rows aren't drawn again. */
function useRunsIn(conversationId: string): ReadonlyMap<string, Run> {
  return useWorkspaceValue(({ state }) => runsByRoom(state.runs).get(conversationId)) ?? NO_RUNS;
}

const runsByRoom = groupsOf<Run, ReadonlyMap<string, Run>>(({ roomId }) => roomId, mapById);
const NO_RUNS: ReadonlyMap<string, Run> = new Map();

function useOlderPages(conversationId: string) {
  const [loadingOlder, setLoadingOlder] = useState(false);
  const load = useWorkspaceValue((workspace) => workspace.loadOlder);
  /** Answers whether the page came. If not, it is asked for again when the person reaches the top again. */
  const searchOlder = () =>
    load(conversationId).then(
      () => true,
      () => false,
    );
  const showOlder = () => {
    setLoadingOlder(true);
    searchOlder().finally(() => setLoadingOlder(false));
  };
  return { loadingOlder, showOlder, searchOlder };
}

/** Somebody who writes while reading far up wants to see their message go out. */
function useOwnSends(list: React.RefObject<LegendListRef | null>, count: number) {
  const before = useRef(count);
  useEffect(() => {
    if (count > before.current) list.current?.scrollToEnd({ animated: false });
    before.current = count;
  }, [list, count]);
}

const useStyles = createStyles(() => ({
  older: { height: 0, alignItems: 'center', justifyContent: 'center' },
  tickets: { paddingHorizontal: 16, paddingTop: 8 },
}));
