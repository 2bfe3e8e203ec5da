/*
 * Sends a parsed command to the function for its kind, and a built-in one on through a table keyed
 * by its name. The whole run sits inside `outcomeOf`, which turns an exception or a rejected
 * promise into a refusal with a reason. It also wraps the callbacks inside an outcome, so steps
 * taken later are covered too.
 */
import { reasonOf } from '#/core/server/reason';
import { doubtAfter } from '#/core/workspace/buses';
import type { BuiltinArgs, BuiltinName, ParsedBuiltin } from '../slash/builtinArgs';
import type { ParsedCommand } from '../slash/types';
import type { SlashHooks, SlashOutcome } from '../types';
import { agentCarriers } from './agents/carriers';
import { askingCarriers } from './asking/carriers';
import { carryCustom } from './asking/custom';
import { carryRelay } from './asking/relay';
import { carrySkill } from './asking/skill';
import { followCarriers } from './follows/carriers';
import { messageCarriers } from './messages/carriers';
import { refused } from './outcomes';
import type { Carrier, Carriers, CommandPlace } from './place';
import { youCarriers } from './you/carriers';

const carriers: Carriers<BuiltinName> = {
  ...youCarriers,
  ...messageCarriers,
  ...askingCarriers,
  ...followCarriers,
  ...agentCarriers,
};

/** Carries out what was read from a line. It never fails: what went wrong is the outcome. */
export function execute(
  command: ParsedCommand,
  place: CommandPlace,
  hooks: SlashHooks,
): Promise<SlashOutcome> {
  // The switch runs inside the callback, so a carrier that throws before it returns a promise is
  // caught as well.
  return outcomeOf(() => {
    switch (command.kind) {
      case 'skill':
        return carrySkill(command, place, hooks);
      case 'relay':
        return carryRelay(command, place, hooks);
      case 'custom':
        return carryCustom(command, place, hooks);
      case 'builtin':
        return carryBuiltin(command, place, hooks);
    }
  });
}

function carryBuiltin<Name extends BuiltinName>(
  { name, args }: ParsedBuiltin<Name>,
  place: CommandPlace,
  hooks: SlashHooks,
) {
  // `Name` ties the arguments to the carrier: looked up by the same name, the two have matching
  // types.
  const carry: Carrier<BuiltinArgs[Name]> = carriers[name];
  return carry(args, place, hooks);
}

/** What a step answers, or why it failed. The same goes for every step that it leads on to. */
export async function outcomeOf(step: () => Promise<SlashOutcome> | SlashOutcome): Promise<SlashOutcome> {
  try {
    const outcome = await step();
    switch (outcome.kind) {
      case 'pick':
        // The answer to a choice goes through here again, so a pick that leads to a confirm stays
        // covered at both steps.
        return { ...outcome, choose: (id) => outcomeOf(() => outcome.choose(id)) };
      case 'confirm':
      case 'preview':
        // `confirm` is passed on without its object, so an implementation can't rely on `this`.
        return { ...outcome, confirm: () => outcomeOf(outcome.confirm) };
      default:
        return outcome;
    }
  } catch (error) {
    doubtAfter(error);
    return refused(reasonOf(error));
  }
}
