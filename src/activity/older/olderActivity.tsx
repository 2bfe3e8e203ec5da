import { useIsFocused } from 'expo-router';
import { useState } from 'react';
import { useLoaded } from '#/core/loaded';
import { memoized } from '#/core/memoized';
import { useOnChange } from '#/core/onChange';
import type { SearchHit } from '#/core/records/messages';
import type { Run } from '#/core/records/runs';
import type { Todo } from '#/core/records/work';
import { useWorkspaceNow, useWorkspaceValue, type WorkspaceContext } from '#/core/workspace/context';
import { totalOf } from '#/core/workspace/derived';
import { Segmented } from '#/ui/controls/segmented';
import { LargeTitle } from '#/ui/navBar';
import { Nothing } from '#/ui/standIns';
import { isUnfinished, lastTime, newest, ownRuns } from '../agentWork/ownRuns';
import { RunRow } from '../agentWork/runRow';
import { TodoRow } from '../agentWork/todoRow';
import { DecisionCards, useWaiting } from '../agentWork/waiting';
import { ActivityList } from '../lists/activityList';
import { useMarkShown } from '../lists/markShown';
import { ReadAllButton } from '../readAllButton';
import { MentionRow } from './mentionRow';
import { findMentions } from './mentions';

/**
 * The kind decides which row is drawn and is also the list's item type. The key is the id of the
 * record behind the entry.
 */
type Entry =
  | { kind: 'todo'; key: string; todo: Todo }
  | { kind: 'run'; key: string; run: Run }
  | { kind: 'mention'; key: string; hit: SearchHit };

const MOST_RUNS = 30;

/** For servers without an inbox: what the phone knows by itself, and the mentions that a search finds. */
export function OlderActivity() {
  const [view, setView] = useState<'all' | 'mentions' | 'agents'>('all');
  const workspace = useWorkspaceNow();
  const mentions = useMentions();
  const { permissions, approvals, todos } = useWaiting();
  // Kept in state so that its memory lasts from render to render. recentRuns filters and picks
  // anew on each call, which the selector would otherwise repeat for unchanged runs.
  const [recent] = useState(() => memoized(recentRuns));
  const runs = useWorkspaceValue(({ state, member, me }) => recent(state.runs, member, me));
  // Adds up the counters of the conversations, not the hits of the search, so the number on the
  // tab needn't match the mentions listed.
  const [totalMentions] = useState(() => totalOf<{ mentions: number }>((place) => place.mentions));
  const mentionCount = useWorkspaceValue(({ state }) => totalMentions(state.conversations));

  const decisions = permissions.length + approvals.length;
  const work: Entry[] = [
    ...todos.map((todo) => ({ kind: 'todo' as const, key: todo.id, todo })),
    ...runs.map((run) => ({ kind: 'run' as const, key: run.id, run })),
  ];
  const calls: Entry[] = (mentions.value ?? []).map((hit) => ({
    kind: 'mention',
    key: hit.message.id,
    hit,
  }));
  // As long as the search has given no value, this stays falsy, so the screen doesn't claim that
  // there is nothing while mentions may still come. Decisions count as well, although they are in
  // the header and not among the entries.
  const isEmpty = mentions.value && decisions + work.length + calls.length === 0;

  return (
    <>
      <LargeTitle title="Activity" action={<ReadAllButton readAll={() => readAll(workspace())} />} />
      <Segmented
        value={view}
        onChange={setView}
        options={[
          ['all', 'All'],
          ['mentions', 'Mentions', mentionCount],
          ['agents', 'Agents', decisions + runs.filter(isUnfinished).length + todos.length],
        ]}
        style={{ marginBottom: 8 }}
      />
      <ActivityList
        of={view}
        data={[...(view === 'mentions' ? [] : work), ...(view === 'agents' ? [] : calls)]}
        keyExtractor={({ key }) => key}
        getItemType={({ kind }) => kind}
        estimatedItemSize={76}
        renderItem={({ item, index }) => <ActivityEntry entry={item} divider={index > 0} />}
        ListHeaderComponent={
          view === 'mentions' ? undefined : <DecisionCards permissions={permissions} approvals={approvals} />
        }
        ListFooterComponent={
          isEmpty ? (
            <Nothing
              icon="bell"
              text="Nothing yet. Mentions, approvals and your agents' work show up here."
            />
          ) : undefined
        }
        onRefresh={mentions.reload}
      />
    </>
  );
}

/**
 * A new kind of entry needs a case here, or it would have no row to draw.
 */
function ActivityEntry({ entry, divider }: { entry: Entry; divider: boolean }) {
  switch (entry.kind) {
    case 'todo':
      return <TodoRow todo={entry.todo} divider={divider} />;
    case 'run':
      return <RunRow run={entry.run} divider={divider} />;
    case 'mention':
      return <MentionRow hit={entry.hit} divider={divider} />;
  }
}

/** Looked for anew whenever the person comes to the screen. */
function useMentions() {
  // This is a function, called inside the loader, so each reload asks for the workspace again
  // instead of holding on to the one from the first load.
  const workspace = useWorkspaceNow();
  const mentions = useLoaded('mentions', () => findMentions(workspace()));
  // Leaving the screen changes the focus as well, but only coming to it searches again.
  useOnChange(useIsFocused(), (focused) => {
    if (focused) mentions.reload();
  });
  useMarkShown(mentions.value);
  return mentions;
}

function recentRuns(
  runs: ReadonlyMap<string, Run>,
  member: WorkspaceContext['member'],
  me: WorkspaceContext['me'],
): Run[] {
  // Runs that wait for an OK have a card of their own.
  const others = ownRuns(runs, { member, me }).filter(({ status }) => status !== 'approval');
  // The cut comes after the filter, so runs that wait for approval take none of the 30 places.
  return newest(others, lastTime, MOST_RUNS);
}

/** Marks unread conversations as read on the server. The counters are loaded even when it refuses some. */
async function readAll({ api, state, refreshConversations }: WorkspaceContext): Promise<void> {
  // Either counter is enough: a conversation with 0 unread and 1 mention is marked too.
  const unread = Array.from(state.conversations.values()).filter(
    (conversation) => conversation.unread > 0 || conversation.mentions > 0,
  );
  // The requests go out together. If one fails, the others aren't called back, and the error still
  // reaches the caller after the counters were asked for.
  try {
    await Promise.all(unread.map(({ id }) => api.markRead(id)));
  } finally {
    refreshConversations();
  }
}
