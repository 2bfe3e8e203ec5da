/*
 * Keeps the wording for the outcomes of a review in one table, for choosing one and for naming it
 * afterwards in the log.
 */
import type { ReviewAction } from '#/core/records/knowledge';

interface ReviewWords {
  action: ReviewAction;
  label: string;
  detail: string;
  submit: string;
  /** What has been done, in the log. */
  done: string;
}

/** What somebody who checks a fact may find. */
export const REVIEW_ACTIONS: readonly ReviewWords[] = [
  {
    action: 'confirm',
    label: 'Still right',
    detail: "It's checked again as of today.",
    submit: 'Mark checked',
    done: 'Confirmed',
  },
  {
    action: 'update',
    label: 'It changed',
    detail: 'Say what it is now; that counts as checked.',
    submit: 'Save and mark checked',
    done: 'Updated',
  },
  {
    action: 'remove',
    label: 'No longer true',
    detail: 'It comes off the page; its reviews are kept.',
    submit: 'Remove it',
    done: 'Removed',
  },
];

/**
 * Gives undefined for an action that isn't in the table, so callers need a fallback; the log
 * writes "Reviewed" then.
 */
export const wordsOf = (action: ReviewAction) => REVIEW_ACTIONS.find((words) => words.action === action);
