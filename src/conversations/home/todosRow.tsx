import { Row } from '#/ui/controls/lists';
import { Count } from '#/ui/controls/marks';
import { Icon } from '#/ui/icon';
import { openScreen } from '#/ui/navigation';
import { useTheme } from '#/ui/theme';
import { needYou } from '#/work/rules/needs';
import { useTodosValue } from '#/work/todos';

/** Leads to the to-dos on servers without the newer work screens. */
export function TodosRow() {
  const { c } = useTheme();
  const { answered, open, needsYouCount, dueCount } = useTodosValue((todos) => ({
    answered: todos.answered,
    open: todos.list.filter(({ status }) => status === 'open').length,
    needsYouCount: todos.needsYouCount,
    dueCount: todos.dueCount,
  }));
  const waiting = [
    needsYouCount > 0 && `${needsYouCount} need you`,
    dueCount > 0 && `${dueCount} due today`,
  ].filter(Boolean);
  return (
    <Row
      compact
      chevron
      lead={<Icon name="list-todo" size={20} color={c.textMuted} />}
      name="To-dos"
      // An empty line keeps the row's height until the server has answered.
      sub={answered ? waiting.join(' · ') || `${open} open` : '\u00a0'}
      trail={needsYouCount > 0 && <Count at n={needsYouCount} label={needYou(needsYouCount)} />}
      onPress={() => openScreen('/todos')}
    />
  );
}
