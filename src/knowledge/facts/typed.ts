import type { KnowledgeFact, ReviewAction } from '#/core/records/knowledge';

/** What a fact is opened in. */
export type FactSheet = 'review' | 'edit' | 'log';

/** What has been filled in about a fact; the rest is as the fact has it. */
export interface Typed {
  text?: string;
  ownerId?: string | null;
  action?: ReviewAction;
  evidence?: string;
}

/** A form about a fact. What is typed outlives it, for when it has to go before it was sent. */
export interface FactFormProps {
  fact: KnowledgeFact;
  /** The fact has been changed since the form was opened. */
  outdated: boolean;
  typed: Typed;
  onType: (more: Typed) => void;
  onSent: () => void;
  /** The sheet has gone. */
  onClose: () => void;
}
