import { firstPart } from '#/core/text/format';
import { plainText } from '#/core/text/markdown';
import type { ParsedCustom } from '../../slash/types';
import { DONE } from '../outcomes';
import type { Carrier } from '../place';

/** Shows only a relay's private answer: what it tells everybody comes as messages. */
export const carryRelay: Carrier<ParsedCustom> = async ({ commandId, args: { text } }, place) => {
  const { roomId, threadRootId: threadId } = place;
  const answer = await place.commands.relayCommand(commandId, { roomId, threadId, text });
  const words = answer.private ? firstPart(plainText(answer.text ?? ''), 300) : '';
  return words ? place.done(words) : DONE;
};
