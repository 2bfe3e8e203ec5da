/*
 * Carries out the commands of a private agent chat: starting afresh, compacting, and showing or
 * changing its model. Each waits for the server before it reports success, so a failed request
 * throws and nothing is announced.
 */
import type { ModelArgs } from '../../slash/readers/agents';
import type { Carrier, CommandPlace } from '../place';

/** Starts a new conversation in a private agent chat. */
export const carryClear: Carrier<unknown> = async (_, place) => {
  await place.api.resetAgentChat(place.roomId);
  return place.done(
    `Started a new conversation with ${agentOf(place) ?? 'the agent'}. Earlier ones are under Past conversations.`,
  );
};

export const carryCompact: Carrier<unknown> = async (_, place) => {
  await place.commands.compact(place.roomId);
  return place.done(
    `${agentOf(place) ?? 'The agent'} is compacting this conversation. It says when it's done.`,
  );
};

export const carryModel: Carrier<ModelArgs> = async ({ model: wanted }, place) => {
  const { commands, roomId } = place;
  const agent = agentOf(place) ?? 'the agent';
  // Read even when a new model was typed, because Undo has to put `before` back.
  const { model: before, agentModel } = await commands.chatModel(roomId);
  if (!wanted) {
    return place.done(
      before
        ? `This chat uses ${before} (${agent}'s own: ${agentModel}).`
        : `This chat uses ${agent}'s own model: ${agentModel}.`,
    );
  }
  // "default" is sent as null, which drops the chat's own choice. The notice goes by the model in
  // the answer, not by the typed word.
  const { model } = await commands.setChatModel(roomId, wanted === 'default' ? null : wanted);
  return place.done(
    model ? `This chat now uses ${model}.` : `This chat is back on ${agent}'s own model.`,
    place.button('Undo', () => commands.setChatModel(roomId, before)),
  );
};

/** The name of the chat's agent, unless it has left. */
function agentOf(place: CommandPlace): string | undefined {
  return place.workspace().member(place.conversation().agentId)?.displayName;
}
