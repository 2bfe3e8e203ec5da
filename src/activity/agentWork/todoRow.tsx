/*
 * Shows one to-do as an unread row that opens its task. needLine works out from the to-do and the
 * person's id who is behind it and what they want, and that member then supplies the name and
 * avatar.
 */
import type { Todo } from '#/core/records/work';
import { formatTime } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Avatar } from '#/ui/controls/avatar';
import { Row } from '#/ui/controls/lists';
import { Dot } from '#/ui/controls/marks';
import { openTask } from '#/ui/navigation';
import { needLine } from '#/work/todoRules';

/** A to-do that waits for the person, and what it wants of them. */
export function TodoRow({ todo, divider }: { todo: Todo; divider: boolean }) {
  const today = useToday();
  const meId = useWorkspaceValue(({ me }) => me.id);
  const { who, says } = needLine(todo, meId);
  // A second read of the workspace, because who is known only after needLine has had the person's
  // id.
  const member = useWorkspaceValue((workspace) => workspace.member(who));
  // A member who can't be found is shown as "Someone", with an agent's avatar.
  const name = member?.displayName ?? 'Someone';
  return (
    <Row
      unread
      lead={
        <Avatar
          size={40}
          name={name}
          handle={member?.handle}
          kind={member?.kind ?? 'agent'}
          photo={member?.photoUrl}
        />
      }
      name={todo.title}
      time={formatTime(todo.updatedAt, today)}
      sub={`${name} · ${says}`}
      trail={<Dot status="agent" />}
      divider={divider}
      onPress={() => openTask(todo.id)}
    />
  );
}
