import { useWorkspaceValue } from '#/core/workspace/context';
import { Sheet } from '#/ui/sheet';
import { BringForm, type BringFormProps } from './bringForm';

interface BringSheetProps extends BringFormProps {
  onClose: () => void;
}

/** Brings an agent into a conversation, with as much of it as the person lets it read. */
export function BringSheet({ onClose, ...form }: BringSheetProps) {
  const { kind, name } = form.conversation;
  const title = useWorkspaceValue((workspace) => workspace.conversationTitle(form.conversation));
  const place = kind === 'room' ? `#${name}` : `your conversation with ${title}`;
  return (
    <Sheet full title="Bring in an agent" sub={`Into ${place}`} onClose={onClose}>
      <BringForm {...form} />
    </Sheet>
  );
}
