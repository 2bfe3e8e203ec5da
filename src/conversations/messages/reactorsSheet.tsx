import type { Reaction } from '#/core/records/messages';
import { useWorkspaceValue } from '#/core/workspace/context';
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
  const line = reactorsLine(others.map(displayName), others.length < ids.length);
  return (
    <Sheet title={emoji} sub={line} bodyStyle={{ paddingHorizontal: 0 }} onClose={onClose}>
      {ids.map((id, index) => {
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
      })}
    </Sheet>
  );
}
