import { growing } from '#/platform/growing';
import { Input, type InputProps } from '#/ui/controls/input';
import type { useDraft } from '../drafts';

interface DraftInputProps extends Omit<InputProps, 'value' | 'onChangeText' | 'multiline' | 'style'> {
  draft: ReturnType<typeof useDraft>;
}

/** A box of several lines for one of the task's drafts. */
export function DraftInput({ draft, ...input }: DraftInputProps) {
  return (
    <Input
      {...input}
      multiline
      value={draft.text}
      onChangeText={draft.change}
      style={[growing, { minHeight: 72, maxHeight: 220 }]}
    />
  );
}
