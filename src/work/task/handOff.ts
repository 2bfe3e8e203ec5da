import type { HandOff, Todo } from '#/core/records/work';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useForm } from '#/ui/form';
import { useTask } from './taskContext';

type Choices = Required<Pick<HandOff, 'agentId' | 'report' | 'finish'>>;

const FINISHED = 'The agent has finished with your first instructions. Close this to see its work.';

/** The form by which the task is given to an agent. `start` is what it begins with. */
export function useHandOff(start: Choices) {
  const { todo, ops } = useTask();
  const { api, myId } = useWorkspaceValue(({ api, me }) => ({ api, myId: me.id }));
  const form = useForm(
    `task:${todo.id}:hand over`,
    { ...start, instructions: '' },
    { anew: ['agentId', 'report', 'finish'] },
  );

  /** `report` may differ from the picked one: an agent can't report in every thread. */
  const handOff = (report: Choices['report']) => {
    const { agentId, finish, instructions } = form.fields;
    const isHanded = ({ agent }: Todo) =>
      agent?.memberId === agentId &&
      agent.handedBy === myId &&
      agent.state !== 'none' &&
      (agent.report ?? report) === report &&
      (agent.finish ?? finish) === finish;
    return form.once({
      // Only a task that no agent works on can be handed over. If one does afterwards, this form did it.
      known: [],
      look: async () => [(await ops.detailed(api.todoDetail(todo.id))).todo].filter(isHanded),
      make: () =>
        ops.detailed(
          api.handOff(todo.id, { agentId, report, finish, instructions: instructions.trim() || undefined }),
        ),
      named: todo.id,
      // The agent is at work with what it was told first.
      correct: async (there) => {
        // Taken back, finished work would be done again before anybody has looked at it.
        if ('agent' in there && there.agent?.state === 'review') throw new Error(FINISHED);
        await ops.detailed(api.takeBack(todo.id));
        return undefined;
      },
    });
  };

  return { form, handOff };
}
