/*
 * Adds the named people and agents who aren't in the room yet. People are added straight away; for
 * agents the command ends in a pick, and they join once someone has chosen how much they may read.
 * Whoever is already there is dropped first, and if nobody remains the command is refused without
 * a request.
 */
import type { AgentInvitation } from '#/core/server/api/conversations';
import { firstName } from '#/core/text/format';
import type { InviteArgs } from '../../slash/readers/room';
import type { SlashPerson } from '../../slash/types';
import type { SlashOutcome } from '../../types';
import { DONE, refused } from '../outcomes';
import type { Carrier, CommandPlace } from '../place';

const SCOPES: { id: AgentInvitation['scope']; label: string; detail: string }[] = [
  { id: 'recent', label: 'The last 20 messages', detail: 'Enough to follow along' },
  { id: 'all', label: 'Everything said here', detail: 'The whole room, from the start' },
  { id: 'none', label: "Only what's new", detail: 'From now on' },
];

export const carryInvite: Carrier<InviteArgs> = async (named, place) => {
  const { memberIds, agents: present = [] } = place.conversation();
  const people = named.people.filter(({ id }) => !memberIds.includes(id));
  const agents = named.agents.filter(({ id }) => !present.some(({ memberId }) => memberId === id));
  if (people.length + agents.length === 0) {
    const [first, ...others] = [...named.people, ...named.agents];
    return refused(first && !others.length ? `${first.name} is already here.` : "They're all here already.");
  }

  // Runs before the question about agents, so the people stay added even if that question is never
  // answered.
  if (people.length > 0) {
    const ids = people.map(({ id }) => id);
    await place.workspace().upsertConversation(place.api.addRoomMembers(place.roomId, ids));
    place.done(`Added ${people.map(({ name }) => firstName(name)).join(', ')} to ${place.label()}.`);
  }
  return agents.length > 0 ? askWhatTheyRead(agents, place) : DONE;
};

function askWhatTheyRead(agents: SlashPerson[], place: CommandPlace): SlashOutcome {
  const names = agents.map(({ name }) => name).join(' and ');
  const reader = agents.length === 1 ? 'it reads' : 'they read';
  return {
    kind: 'pick',
    title: `What can ${names} read?`,
    note: `${place.label()} is private: ${reader} only from where you choose.`,
    options: SCOPES,
    async choose(id) {
      // An id that isn't on the list falls back to 'none', the choice that reveals the least.
      const scope = SCOPES.find((option) => option.id === id)?.id ?? 'none';
      // One request after another: if one fails, the agents before it have already joined and the
      // closing message isn't shown.
      for (const agent of agents) {
        const answer = place.api.bringAgentToRoom(place.roomId, { agentId: agent.id, scope });
        await place.workspace().upsertConversation(answer);
      }
      return place.done(`${names} joined ${place.label()}.`);
    },
  };
}
