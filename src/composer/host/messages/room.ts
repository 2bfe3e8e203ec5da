/*
 * Carries out changing a room's topic or name, and leaving it. Topic and name share `changeRoom`,
 * which sends the update, puts the server's answer into the workspace and returns an Undo button.
 * Leaving first returns a confirmation and calls the server only from its `confirm`.
 */
import { markLeaving } from '#/core/workspace/leaving';
import type { TextArgs } from '../../slash/readers/plain';
import { DONE } from '../outcomes';
import type { Carrier, CommandPlace } from '../place';

export const carryTopic: Carrier<TextArgs> = async ({ text }, place) => {
  const { undo } = await changeRoom(place, 'topic', text);
  return place.done('Topic set.', undo);
};

export const carryRename: Carrier<TextArgs> = async ({ text }, place) => {
  const { room, undo } = await changeRoom(place, 'name', text);
  return place.done(`Renamed to #${room.name ?? text}.`, undo);
};

async function changeRoom(place: CommandPlace, field: 'name' | 'topic', text: string) {
  // Read before the update, since Undo sends this old value back through the same `change`. A
  // missing topic becomes ''.
  const before = place.conversation()[field] ?? '';
  const change = async (value: string) => {
    const answer = place.api.updateRoom(place.roomId, { [field]: value });
    await place.workspace().upsertConversation(answer);
    return answer;
  };
  return { room: await change(text), undo: place.button('Undo', () => change(before)) };
}

export const carryLeave: Carrier<unknown> = (_, place) => ({
  kind: 'confirm',
  text: `Leave ${place.label()}? ${
    place.conversation().private
      ? "It's private: someone in it has to add you back."
      : 'You can join it again from Browse rooms.'
  }`,
  action: 'Leave',
  async confirm() {
    await markLeaving(place.roomId, place.api.leaveRoom(place.roomId));
    // Not awaited, and a failure is dropped: the room has been left by then, so the outcome stays
    // "done".
    place
      .workspace()
      .reload()
      .catch(() => {});
    return DONE;
  },
});
