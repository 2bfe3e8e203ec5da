/*
 * Asks somebody's status reporter how their work is going, by sending a message into the private
 * chat with that agent. The agent must belong to the person, have the reporter's job and be among
 * those that the server lists as enabled and open to questions from here.
 */
import type { StatusReporter } from '#/core/records/commands';
import { firstName } from '#/core/text/format';
import { isRefusal } from '#/core/workspace/retry';
import type { StatusOfArgs } from '../../slash/readers/agents';
import { refused } from '../outcomes';
import type { Carrier, CommandPlace } from '../place';

export const carryStatusOf: Carrier<StatusOfArgs> = async ({ person, project }, place) => {
  const open = await reportersToAsk(place);
  const theirs = place
    .workspace()
    .agents.filter(
      ({ id, agent }) =>
        agent?.ownerMemberId === person.id && agent.job === 'status_reporter' && open.has(id),
    );
  const about = project.toLowerCase();
  // A reporter whose name contains the project is preferred, else the first one is asked. Without
  // a project every name matches, which gives the first one too.
  const reporter = theirs.find(({ displayName }) => displayName.toLowerCase().includes(about)) ?? theirs[0];
  if (!reporter) {
    return refused(
      `${person.name} has no status reporter you can ask. Ask them directly, or ask them to set one up.`,
    );
  }

  const { upsertConversation, send } = place.workspace();
  const chat = place.api.agentChat(reporter.id);
  // This gets the promise itself. Awaiting the same promise again below yields the id without a
  // second request.
  await upsertConversation(chat);
  const { id } = await chat;
  await send(
    id,
    project ? `How is ${project} going?` : `What's the latest on ${firstName(person.name)}'s work?`,
  );
  return place.done(
    `Asked ${reporter.displayName}. It answers in your private chat with it.`,
    place.openChat(id),
  );
};

async function reportersToAsk(place: CommandPlace): Promise<Set<string>> {
  let reporters: StatusReporter[] = [];
  try {
    reporters = await place.commands.statusReporters();
  } catch (error) {
    // Servers without status reporters refuse this call. A lost connection says nothing about that.
    if (!isRefusal(error)) throw error;
  }
  return new Set(reporters.filter((one) => one.enabled && one.youMayAsk).map(({ agentId }) => agentId));
}
