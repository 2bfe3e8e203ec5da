import { type ReactElement, useState } from 'react';
import type { InboxFilter, InboxItem } from '#/core/records/inbox';
import { useToday } from '#/core/today';
import { SectionHead } from '#/ui/controls/lists';
import { openMessage } from '#/ui/navigation';
import type { InboxContext } from '../inbox';
import { grouped, withRead } from '../inboxRules';
import { ActivityList } from '../lists/activityList';
import { useInboxList } from '../lists/inboxList';
import { ListEnd } from '../lists/listEnd';
import { ItemRow } from './itemRow';
import { ItemSheet } from './itemSheet';

const EMPTY: Record<InboxFilter, string> = {
  all: "Nothing yet. Mentions, direct messages and your agents' answers show up here.",
  me: "Nothing yet. Mentions, direct messages and your agents' answers show up here.",
  unread: "You're all caught up.",
  agents: 'Nothing from your agents yet.',
};

interface ItemsProps {
  inbox: InboxContext;
  filter: InboxFilter;
  /** Stands above and scrolls with the list. */
  header?: ReactElement;
  /** Whether something above the list waits for the person: then it isn't empty. */
  waiting: boolean;
}

/** The messages that concern the person, by day. */
export function Items({ inbox, filter, header, waiting }: ItemsProps) {
  const today = useToday();
  const list = useInboxList(inbox, filter, (asked, before) => inbox.api.list(asked, before));
  const [pressed, setPressed] = useState<InboxItem>();

  const items = list.items ?? [];
  // The pressed message as it is by now: it may have been read meanwhile.
  const held = pressed && (items.find(({ message }) => message.id === pressed.message.id) ?? pressed);
  const open = ({ message, unread }: InboxItem) => {
    if (unread) {
      list.change((page) => ({ ...page, items: withRead(page.items, [message.id], false) }));
      // If that fails, it is unread again when the list is loaded the next time.
      inbox.markRead([message.id]).catch(() => {});
    }
    openMessage(message.roomId, message.id, message.parentId);
  };

  return (
    <>
      <ActivityList
        of={filter}
        data={grouped(items, today)}
        keyExtractor={({ item }) => item.message.id}
        getItemType={({ label }) => (label ? 'first' : 'other')}
        estimatedItemSize={88}
        renderItem={({ item: { label, item }, index }) => (
          <>
            {label && <SectionHead title={label} />}
            <ItemRow
              item={item}
              divider={index > 0 && !label}
              onPress={() => open(item)}
              onMore={() => setPressed(item)}
            />
          </>
        )}
        ListHeaderComponent={header}
        ListFooterComponent={<ListEnd list={list} icon="bell" empty={waiting ? null : EMPTY[filter]} />}
      />
      {held && (
        <ItemSheet
          item={held}
          inbox={inbox}
          onOpen={() => open(held)}
          onClose={() => setPressed(undefined)}
        />
      )}
    </>
  );
}
