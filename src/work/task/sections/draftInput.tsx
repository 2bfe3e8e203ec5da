import { growing } from '#/platform/growing';
import { Input, type InputProps } from '#/ui/controls/input';
import type { useTyped } from '#/ui/form';

interface DraftInputProps extends Omit<InputProps, 'value' | 'onChangeText' | 'multiline' | 'style'> {
  draft: ReturnType<typeof useTyped>;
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
