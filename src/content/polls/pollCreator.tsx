import type { PollDraft } from '#/core/records/polls';

interface PollCreatorProps {
  /** The place it posts into, as in "Posts in #general". */
  where: string;
  initial?: Pick<PollDraft, 'question' | 'options'>;
  onClose: () => void;
  onPost: (draft: PollDraft) => Promise<void>;
}

export function PollCreator(_: PollCreatorProps) {
  return null;
}
