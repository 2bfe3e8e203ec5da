import { Icon } from '#/ui/icon';
import { useTheme } from '#/ui/theme';

/** The arrow beside the words that open and close a part of a block. */
export function Chevron({ open }: { open: boolean }) {
  const { c } = useTheme();
  return <Icon name={open ? 'chevron-up' : 'chevron-down'} size={14} color={c.textFaint} />;
}
