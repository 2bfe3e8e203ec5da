import { useRef } from 'react';
import type { HandOff } from '#/core/records/work';
import { useWorkspaceValue } from '#/core/workspace/context';
import { isRefusal } from '#/core/workspace/retry';
import { useDraft } from './drafts';
import { useTask } from './taskContext';

/** Gives the task to an agent, with the instructions that stand in their box. */
export function useHandOff() {
  const { todo, ops } = useTask();
  const { api, myId } = useWorkspaceValue(({ api, me }) => ({ api, myId: me.id }));
  const instructions = useDraft('instructions');
  /** Whether a try went without an answer: when the agent has the task by now, it was by that one. */
  const unanswered = useRef(false);

  const handOff = (fields: Omit<HandOff, 'instructions'>) =>
    instructions.handIn(async (text) => {
      const { memberId, handedBy } = todo.agent ?? {};
      if (unanswered.current && memberId === fields.agentId && handedBy === myId) return;
      const call = api.handOff(todo.id, { ...fields, instructions: text || undefined });
      await ops.detailed(call).catch((error) => {
        unanswered.current = !isRefusal(error);
        throw error;
      });
    });

  return { instructions, handOff };
}
