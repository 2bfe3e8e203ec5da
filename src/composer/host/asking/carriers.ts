/*
 * Assigns the asking commands to their carriers; help asks nobody and just passes its text on as a
 * query.
 */
import type { Carriers } from '../place';
import { carryDraft, carryTldr, carryTranslate } from './privateAnswers';
import { carryReview } from './review';

export const askingCarriers: Carriers<'draft' | 'tldr' | 'translate' | 'review' | 'help'> = {
  draft: carryDraft,
  tldr: carryTldr,
  translate: carryTranslate,
  review: carryReview,
  help: ({ text }) => ({ kind: 'help', query: text }),
};
