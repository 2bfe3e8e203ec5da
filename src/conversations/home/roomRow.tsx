/*
 * Draws one room's row from its id alone. The line under the name shows the work of a running run
 * if there is one, else the newest message, else the topic. Mentions take the place of the plain
 * unread count.
 */
import { LiveWork } from '#/content/runs/liveWork';
import { liveText } from '#/content/runs/narration';
import type { Run } from '#/core/records/runs';
import { formatTime, plural } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { groupsOf } from '#/core/workspace/derived';
import { Row } from '#/ui/controls/lists';
import { Count, RoomGlyph } from '#/ui/controls/marks';
import { openConversation } from '#/ui/navigation';
import { latestLine } from './latest';

interface RoomRowProps {
  id: string;
  divider: boolean;
}

export function RoomRow({ id, divider }: RoomRowProps) {
  const today = useToday();
  // Picks just the values that the row shows, so that an event in another room doesn't draw this
  // one again. Author and worker are looked up here for the same reason: the row follows two
  // members, not the whole list.
  const { room, latest, author, myId, run, worker } = useWorkspaceValue(({ state, member, me }) => {
    const newest = state.latest.get(id);
    const running = runsByRoom(state.runs).get(id);
    return {
      room: state.conversations.get(id),
      latest: newest,
      author: member(newest?.authorMemberId),
      myId: me.id,
      run: running,
      worker: member(running?.agentMemberId)?.displayName,
    };
  });
  // The room may be absent from the workspace; this check comes after the hooks, which must run on
  // every render.
  if (!room) return null;

  // With notify 'off' the unread count is hidden, but mentions still show and the row is still
  // marked as unread.
  const { name, topic, unread, mentions, notify } = room;
  return (
    <Row
      lead={<RoomGlyph locked={room.private} />}
      name={name ?? ''}
      time={formatTime(latest?.createdAt, today)}
      sub={
        run ? (
          <LiveWork size={14} text={`${worker ?? 'An agent'} · ${liveText(run.activity)}`} />
        ) : (
          (latestLine(latest, myId, author, room) ?? topic)
        )
      }
      trail={
        mentions > 0 ? (
          <Count at n={mentions} label={plural(mentions, 'mention')} />
        ) : (
          unread > 0 && notify !== 'off' && <Count n={unread} label={`${unread} unread`} />
        )
      }
      unread={unread > 0}
      divider={divider}
      onPress={() => openConversation(id)}
    />
  );
}

/** The first of the running runs in each room, worked out once for all rows. */
const runsByRoom = groupsOf<Run, Run | undefined>(
  ({ status, roomId }) => status === 'running' && roomId,
  ([first]) => first,
);
