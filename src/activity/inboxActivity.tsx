/*
 * Draws the activity screen: a title, a row of tabs with counts, and one list below, picked by the
 * tab in local state. Threads and saved messages have lists of their own, while the other tabs
 * share Items and pass their id as its filter. The result of useWaiting feeds both the tab counts
 * and the header of the agents tab.
 */
import { useIsFocused } from 'expo-router';
import { useEffect, useEffectEvent, useState } from 'react';
import { LargeTitle } from '#/ui/navBar';
import { TabRow } from '#/ui/tabRow';
import { AgentsAtWork } from './agentWork/atWork';
import { useWaiting, WaitingList } from './agentWork/waiting';
import type { InboxContext } from './inbox';
import { type InboxTab, TABS, tabCount } from './inboxRules';
import { Items } from './messages/items';
import { ReadAllButton } from './readAllButton';
import { Saved } from './saved/saved';
import { Threads } from './threads/threads';

/** What concerns the person, list by list. */
export function InboxActivity({ inbox }: { inbox: InboxContext }) {
  const [tab, setTab] = useState<InboxTab>('all');
  const waiting = useWaiting();
  useRefreshOnFocus(inbox);

  const { asks, interrupted, held, permissions, approvals, todos } = waiting;
  const undecided = asks.length + interrupted.length + held.length;
  // Asks, interrupted runs and held knowledge count as approvals too: with 2 asks and 1 held item,
  // 4 approvals become 7, and the agents chip rises by 3.
  const needs = { ...inbox.needs, approvals: inbox.needs.approvals + undecided };
  const anyWaiting = undecided + permissions.length + approvals.length + todos.length > 0;

  return (
    <>
      <LargeTitle
        title="Activity"
        action={tab !== 'saved' && <ReadAllButton readAll={() => inbox.readAll(tab)} />}
      />
      <TabRow
        tabs={TABS.map((one) => ({ ...one, badge: tabCount(one.id, inbox.counts, needs) }))}
        shown={tab}
        onSelect={setTab}
        style={{ marginBottom: 10 }}
      />
      {tab === 'threads' ? (
        <Threads inbox={inbox} />
      ) : tab === 'saved' ? (
        <Saved inbox={inbox} />
      ) : (
        <Items
          inbox={inbox}
          filter={tab}
          waiting={tab === 'agents' && anyWaiting}
          header={
            tab === 'agents' ? (
              <>
                <WaitingList waiting={waiting} />
                <AgentsAtWork />
              </>
            ) : undefined
          }
        />
      )}
    </>
  );
}

function useRefreshOnFocus({ refresh }: InboxContext): void {
  const focused = useIsFocused();
  // Calls the refresh of the latest render, so the effect depends on focus alone and a new
  // function doesn't load again.
  const refreshNow = useEffectEvent(refresh);
  useEffect(() => {
    if (focused) refreshNow();
  }, [focused]);
}
