/*
 * Shows saved messages under a switch between two lists. `shown` picks what the API is asked for
 * and the words for an empty list. A tap opens the message in its room, and a long press puts the
 * item in `pressed`, which brings up its sheet.
 */
import { useState } from 'react';
import type { SavedItem } from '#/core/records/inbox';
import { Segmented } from '#/ui/controls/segmented';
import { openMessage } from '#/ui/navigation';
import type { InboxContext } from '../inbox';
import { ActivityList } from '../lists/activityList';
import { useInboxList } from '../lists/inboxList';
import { ListEnd } from '../lists/listEnd';
import { SavedRow } from './savedRow';
import { SavedSheet } from './savedSheet';

const LISTS = [
  ['saved', 'Saved'],
  ['done', 'Done'],
] as const;

const EMPTY = {
  saved: 'Nothing saved. Long-press a message and choose Save for later.',
  done: 'Nothing marked done.',
};

/** The messages that the person kept for later, and those they are done with. */
export function Saved({ inbox }: { inbox: InboxContext }) {
  const [shown, setShown] = useState<'saved' | 'done'>('saved');
  // The loader goes by `asked`, the list it is called for, and not by `shown`: 'done' asks for
  // `saved(true)`, 'saved' for `saved(false)`.
  const list = useInboxList(inbox, shown, async (asked) => ({
    items: await inbox.api.saved(asked === 'done'),
  }));
  // The item as it was when pressed, so the sheet keeps it even if the list changes below.
  // Undefined closes the sheet.
  const [pressed, setPressed] = useState<SavedItem>();
  return (
    <>
      <Segmented value={shown} onChange={setShown} options={LISTS} style={{ marginBottom: 8 }} />
      <ActivityList
        of={shown}
        data={list.items ?? []}
        keyExtractor={({ message }) => message.id}
        estimatedItemSize={72}
        renderItem={({ item, index }) => (
          <SavedRow
            item={item}
            divider={index > 0}
            onPress={() => openMessage(item.message.roomId, item.message.id, item.message.parentId)}
            onMore={() => setPressed(item)}
          />
        )}
        ListFooterComponent={<ListEnd list={list} icon="bookmark" empty={EMPTY[shown]} />}
      />
      {pressed && <SavedSheet item={pressed} inbox={inbox} onClose={() => setPressed(undefined)} />}
    </>
  );
}
