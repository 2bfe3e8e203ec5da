import type { WrittenAt } from '#/core/written/written';
import { createAnswers } from './answers';
import { createCommand } from './command';

const places = new WeakMap<WrittenAt, ReturnType<typeof createCommands>>();

/** The command under way at a place, and what agents were asked there for the person alone. */
export function commandsAt(written: WrittenAt) {
  const commands = places.get(written) ?? createCommands(written);
  places.set(written, commands);
  return commands;
}

function createCommands({ draft }: WrittenAt) {
  const answers = createAnswers();
  return { answers, command: createCommand(draft, answers) };
}
