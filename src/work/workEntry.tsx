/*
 * Draws one pressable row that sums up what waits on the member and what is due, and opens the
 * work screen. The needs come from the context of `YourWorkProvider`, the due count from the to-do
 * store, so it throws unless both providers stand above it.
 */
import { Row } from '#/ui/controls/lists';
import { RoomGlyph } from '#/ui/controls/marks';
import { Icon } from '#/ui/icon';
import { openScreen } from '#/ui/navigation';
import { useTheme } from '#/ui/theme';
import { Waiting } from '#/ui/waiting';
import { needYou, workSummary } from './rules/needs';
import { useTodosValue } from './todos';
import { useYourWork } from './yourWork';

/** The row that leads to the person's work; `home` draws it for the home screen. */
export function WorkEntry({ home = false }: { home?: boolean }) {
  const { c } = useTheme();
  const { needs } = useYourWork();
  // Picking out the number alone means that a to-do with a new title doesn't draw the row again.
  const dueCount = useTodosValue((todos) => todos.dueCount);
  return (
    <Row
      compact
      chevron
      divider={!home}
      lead={
        home ? (
          <RoomGlyph icon="briefcase" size={32} />
        ) : (
          <Icon name="briefcase" size={20} color={c.textMuted} />
        )
      }
      name="Work"
      sub={workSummary(needs, dueCount) || "Your tasks, your team's and your projects"}
      trail={<Waiting count={needs} label={needYou(needs)} />}
      onPress={() => openScreen('/work')}
    />
  );
}
