/*
 * Puts the form for bringing in an agent into a full sheet, with its button in the foot. A single
 * useBringing call feeds both, so the button gets the same choices that the form edits. Without
 * candidates the foot is left out, and the form shows a note instead.
 */
import { useWorkspaceValue } from '#/core/workspace/context';
import { Sheet } from '#/ui/sheet';
import { BringButton } from './bringButton';
import { BringForm } from './bringForm';
import { type BringingStart, useBringing } from './useBringing';

interface BringSheetProps extends BringingStart {
  onClose: () => void;
}

/** Brings an agent into a conversation, with as much of it as the person lets it read. */
export function BringSheet({ onClose, ...start }: BringSheetProps) {
  const bringing = useBringing(start);
  const { conversation, candidates } = bringing;
  const { kind, name } = conversation;
  const title = useWorkspaceValue((workspace) => workspace.conversationTitle(conversation));
  const place = kind === 'room' ? `#${name}` : `your conversation with ${title}`;
  return (
    <Sheet
      full
      title="Bring in an agent"
      sub={`Into ${place}`}
      onClose={onClose}
      foot={candidates.length > 0 && <BringButton {...bringing} />}
    >
      <BringForm {...bringing} />
    </Sheet>
  );
}
