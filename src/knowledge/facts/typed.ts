import type { KnowledgeFact } from '#/core/records/knowledge';

/** What a fact is opened in. */
export type FactSheet = 'review' | 'edit' | 'log';

/** A form about a fact. */
export interface FactFormProps {
  fact: KnowledgeFact;
  /** The fact has been changed since the form was opened. */
  outdated: boolean;
  onSent: () => void;
  /** The sheet has gone. */
  onClose: () => void;
}
