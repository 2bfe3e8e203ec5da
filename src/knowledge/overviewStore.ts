import { createBus } from '#/core/bus';
import type { KnowledgeOverview } from '#/core/records/knowledge';
import type { Source } from '#/core/source';
import { onAcceptedEvent, onConnected } from '#/core/workspace/buses';
import { reuse, reuseList } from '#/core/workspace/reuse';

/** Changes often come several at a time. */
const REST = 250;

interface Overview {
  /** Null until the first load that succeeded. */
  overview: KnowledgeOverview | null;
  /** How the last load failed. */
  failure: { error: unknown } | null;
}

export interface OverviewStore extends Source<Overview> {
  /** Loads it again. However many ask during a load, one more follows it. */
  refresh(this: void): void;
}

/**
 * The overview of one workspace for all screens that show it. It follows changes while one of them does, and makes up
 * for those that it missed when the next one comes.
 */
export function createOverviewStore(load: () => Promise<KnowledgeOverview>): OverviewStore {
  const changes = createBus();
  let state: Overview = { overview: null, failure: null };
  let screens = 0;
  /** Something may have changed since the last load began. */
  let outdated = true;
  let loading = false;
  let onceMore = false;
  let planned: ReturnType<typeof setTimeout> | undefined;

  async function refresh(): Promise<void> {
    if (loading) {
      onceMore = true;
      return;
    }
    unplan();
    loading = true;
    outdated = false;
    try {
      state = { overview: withKnownRows(state.overview, await load()), failure: null };
    } catch (error) {
      outdated = true;
      state = { ...state, failure: { error } };
    }
    loading = false;
    changes.emit();
    if (onceMore) {
      onceMore = false;
      refresh();
    }
  }

  function unplan() {
    clearTimeout(planned);
    planned = undefined;
  }

  function refreshIfShown() {
    unplan();
    if (screens > 0) refresh();
  }

  onAcceptedEvent(({ type }) => {
    if (type !== 'knowledge.changed') return;
    outdated = true;
    unplan();
    if (screens > 0) planned = setTimeout(refreshIfShown, REST);
  });
  onConnected(() => {
    outdated = true;
    refreshIfShown();
  });

  return {
    current: () => state,
    subscribe(screen) {
      const unsubscribe = changes.subscribe(screen);
      screens += 1;
      if (outdated && !planned) refresh();
      return () => {
        screens -= 1;
        unsubscribe();
      };
    },
    refresh,
  };
}

function withKnownRows(before: KnowledgeOverview | null, after: KnowledgeOverview): KnowledgeOverview {
  if (!before) return after;
  return {
    ...after,
    index: reuse(before.index, after.index),
    pages: reuseList(before.pages, after.pages),
    proposals: reuseList(before.proposals, after.proposals),
  };
}
