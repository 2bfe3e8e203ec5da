import type { HandOff } from '#/core/records/work';
import type { CommandPlace } from './place';

/** Gives a new to-do to an agent. When that fails, the to-do stays with the person. */
export async function handOver(place: CommandPlace, todoId: string, work: HandOff): Promise<void> {
  await place.api.handOff(todoId, work);
  place
    .todos()
    .reload()
    .catch(() => {});
}
