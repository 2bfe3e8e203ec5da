import { isConflict } from '#/core/server/request';
import type { SlashPerson } from '../slash/types';
import type { SlashOutcome } from '../types';
import { refused } from './outcomes';
import type { CommandPlace } from './place';

interface Asked {
  /** Null: the agent that the server remembers for the person. */
  agentId: string | null;
  remember: boolean;
}

interface PickWords {
  title: string;
  note: string;
  /** Why nobody can be picked in a direct message without agents. */
  nobodyHere: string;
  nobody: string;
}

/** Asks the named agent, else the one that the server remembers, else has the person pick one to remember. */
export async function askAgent(
  place: CommandPlace,
  named: SlashPerson | undefined,
  ask: (asked: Asked) => Promise<SlashOutcome>,
  words: PickWords,
): Promise<SlashOutcome> {
  try {
    return await ask({ agentId: named?.id ?? null, remember: false });
  } catch (error) {
    if (named || !isConflict(error)) throw error;
  }
  const options = place.agentsToPick();
  if (options.length === 0) {
    return refused(place.conversation().kind === 'dm' ? words.nobodyHere : words.nobody);
  }
  return {
    kind: 'pick',
    title: words.title,
    note: words.note,
    options,
    async choose(agentId) {
      const outcome = await ask({ agentId, remember: true });
      place.reloadCatalog();
      return outcome;
    },
  };
}
