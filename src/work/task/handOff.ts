import { useState } from 'react';
import type { HandOff, Todo } from '#/core/records/work';
import { useWorkspaceValue } from '#/core/workspace/context';
import { createOnce } from '#/core/workspace/once';
import { useDraft } from './drafts';
import { useTask } from './taskContext';

/** Gives the task to an agent, with the instructions that stand in their box. */
export function useHandOff() {
  const { todo, ops } = useTask();
  const { api, myId } = useWorkspaceValue(({ api, me }) => ({ api, myId: me.id }));
  const instructions = useDraft('instructions');
  const [once] = useState(createOnce);

  const handOff = (fields: Omit<HandOff, 'instructions'>) => {
    const isHanded = ({ agent }: Todo) =>
      agent?.memberId === fields.agentId && agent.handedBy === myId && agent.state !== 'none';
    return instructions.handIn((text) =>
      once({
        // No agent was at the task before, or it couldn't have been handed over.
        known: [],
        look: async () => [(await ops.detailed(api.todoDetail(todo.id))).todo].filter(isHanded),
        make: () => ops.detailed(api.handOff(todo.id, { ...fields, instructions: text || undefined })),
      }),
    );
  };

  return { instructions, handOff };
}
