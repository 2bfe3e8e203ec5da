/*
 * Finds the conversation to return to by its title. A text that matches exactly one title
 * continues that conversation at once. Otherwise the person chooses: through onResume when nothing
 * matched and the place provides it, or else from a list built here.
 */
import type { PastChat } from '#/core/records/conversations';
import { firstPart } from '#/core/text/format';
import { languageTag } from '#/platform/locale';
import { placeNow } from '#/ui/goingOn';
import type { TextArgs } from '../../slash/readers/plain';
import { DONE, refused } from '../outcomes';
import type { Carrier } from '../place';

/** Goes back to an earlier conversation of a private agent chat. */
export const carryResume: Carrier<TextArgs> = async ({ text }, place) => {
  const { api, roomId, onResume } = place;
  const goOn = ({ id }: PastChat) => api.continueChatConversation(roomId, id);

  // Taken before the request, so that the check after it can tell whether the person is still in
  // the same place. If they have moved on, onResume isn't called.
  const stillHere = placeNow();
  const earlier = (await api.chatConversations(roomId)).filter(({ current }) => !current);
  const words = text.toLowerCase();
  const matches = words ? earlier.filter(({ title }) => title?.toLowerCase().includes(words)) : [];
  const [match, ...others] = matches;
  if (match && others.length === 0) {
    await goOn(match);
    return place.done(`Back in “${firstPart(match.title ?? '', 60)}”.`);
  }
  if (earlier.length === 0) return refused("There's no earlier conversation to go back to.");
  if (!match && onResume && stillHere()) {
    onResume();
    return DONE;
  }

  // Several matches narrow the list. Without a match all earlier conversations are candidates, and
  // the first eight are offered.
  const offered = (match ? matches : earlier).slice(0, 8);
  return {
    kind: 'pick',
    title: 'Go back to which conversation?',
    options: offered.map(({ id, title, lastMessageAt, startedAt }) => ({
      id,
      label: title || 'Untitled',
      detail: new Date(lastMessageAt ?? startedAt).toLocaleDateString(languageTag()),
    })),
    async choose(id) {
      const chosen = offered.find((chat) => chat.id === id);
      if (chosen) await goOn(chosen);
      return DONE;
    },
  };
};
