/*
 * Lists the people behind one emoji in a sheet, with a sentence summing them up under the title.
 * `reactorIds` puts the user first, and both the sentence and the rows come from that one order.
 */
import type { Reaction } from '#/core/records/messages';
import { useWorkspaceValue } from '#/core/workspace/context';
import { LongList } from '#/platform/longList';
import { Avatar } from '#/ui/controls/avatar';
import { Row } from '#/ui/controls/lists';
import { Sheet } from '#/ui/sheet';
import { reactorIds, reactorsLine } from './reactors';

/** Who reacted with an emoji. */
export function ReactorsSheet({ emoji, memberIds, onClose }: Reaction & { onClose: () => void }) {
  const { me, member, displayName } = useWorkspaceValue(({ me, member, displayName }) => ({
    me,
    member,
    displayName,
  }));
  const ids = reactorIds(memberIds, me.id);
  const others = ids.filter((id) => id !== me.id);
  // `others` is shorter than `ids` exactly when the user reacted: 3 ids and 2 others make the line
  // start with "You".
  const line = reactorsLine(others.map(displayName), others.length < ids.length);
  // From 41 people on, `LongList` does the scrolling in a full sheet, so the sheet's own is turned
  // off; up to 40 are drawn all at once.
  const long = ids.length > 40;
  const draw = (id: string, index: number) => {
    const reactor = member(id);
    const name = displayName(id);
    return (
      <Row
        key={id}
        compact
        divider={index > 0}
        lead={
          <Avatar
            name={name}
            handle={reactor?.handle}
            kind={reactor?.kind}
            photo={reactor?.photoUrl}
            size={32}
          />
        }
        name={id === me.id ? 'You' : name}
      />
    );
  };
  return (
    <Sheet
      title={emoji}
      sub={line}
      full={long}
      scroll={!long}
      bodyStyle={{ paddingHorizontal: 0 }}
      onClose={onClose}
    >
      {long ? (
        <LongList
          data={ids}
          keyExtractor={(id) => id}
          estimatedItemSize={52}
          renderItem={({ item, index }) => draw(item, index)}
          style={{ flex: 1 }}
        />
      ) : (
        ids.map(draw)
      )}
    </Sheet>
  );
}
