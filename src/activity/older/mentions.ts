import { ROOM_MENTION_WORDS } from '#/composer/roomMentions';
import type { SearchHit } from '#/core/records/messages';
import { serverHas } from '#/core/server/features';
import { mentionsHandle } from '#/core/text/mentions';
import type { WorkspaceContext } from '#/core/workspace/context';
import { isRefusal } from '#/core/workspace/retry';

const MOST = 40;

/** Finds the messages that call on the person, by name or with everybody, newest first. */
export async function findMentions(workspace: WorkspaceContext): Promise<SearchHit[]> {
  const { me } = workspace;
  const named = await search(workspace, me.handle);
  const hits = await Promise.all(roomWords(workspace).map((word) => search(workspace, word)));
  const toRooms = hits
    .flat()
    .filter(
      ({ message, roomId }) =>
        message.roomMention && workspace.state.conversations.get(roomId)?.notify !== 'off',
    );

  const found = new Map<string, SearchHit>();
  for (const hit of [...named, ...toRooms]) {
    const { id, authorMemberId, body, roomMention } = hit.message;
    const calls = roomMention || mentionsHandle(body ?? '', me.handle);
    if (calls && authorMemberId !== me.id && !found.has(id)) found.set(id, hit);
  }
  return Array.from(found.values())
    .sort((a, b) => (a.message.createdAt < b.message.createdAt ? 1 : -1))
    .slice(0, MOST);
}

/** A search that the server refuses finds nothing; one that got no answer fails, and is tried again. */
async function search({ api }: WorkspaceContext, name: string): Promise<SearchHit[]> {
  try {
    return await api.search(`@${name}`);
  } catch (error) {
    if (isRefusal(error)) return [];
    throw error;
  }
}

/** The words that mention everybody in a room, as far as this server knows them. */
function roomWords(workspace: WorkspaceContext): readonly string[] {
  if (serverHas(workspace, 'channel-mention')) return ROOM_MENTION_WORDS;
  return serverHas(workspace, 'room-mention') ? ['room'] : [];
}
