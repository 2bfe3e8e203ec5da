/** The poll of a message, and the answer of every poll call. Its id is the message's. */
export interface Poll {
  question: string;
  options: PollOption[];
  /** Each person may pick several answers. */
  multiple?: boolean;
  /** Only counts are shown, never who voted. */
  anonymous?: boolean;
  /** People may add answers while it is open. */
  allowAdding?: boolean;
  closesAt?: string | null;
  closedAt?: string | null;
  /** Empty when it closed at its time. */
  closedBy?: string | null;
  /** How many people voted. */
  voters?: number;
  /** The caller's own choice. Only answers of the poll calls carry it. */
  mine?: PollOptionId[];
}

export type PollOptionId = number | string;

export interface PollOption {
  /** Absent: the option's position, from 0. */
  id?: PollOptionId;
  text: string;
  votes?: number;
  voterIds?: string[];
  /** Who added it after the poll was posted. */
  addedBy?: string | null;
}

/** A poll as its writer posts it. */
export interface PollDraft {
  question: string;
  options: string[];
  multiple: boolean;
  anonymous: boolean;
  allowAdding: boolean;
  closesAt: string | null;
}

/** Answers that a poll may be posted with. */
export const MAX_ANSWERS = 10;
/** Answers that a poll may have once people have added some. */
export const MAX_WITH_ADDED = 20;
/** Characters of a question. */
export const MAX_QUESTION = 300;
/** Characters of an answer. */
export const MAX_ANSWER = 100;
