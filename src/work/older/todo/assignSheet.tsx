/*
 * Lets someone pick who does the current to-do, or leave it with its owner. The sheet mounts a
 * body that reads the to-do and its operations from the task context, and the people and the
 * current user's id from the workspace. A search narrows the people, and each result becomes a row
 * that is checked when it matches the assignee. A tap hands the save to the sheet's close
 * function.
 */
import { View } from 'react-native';
import type { Member } from '#/core/records/workspace';
import { firstName } from '#/core/text/format';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Action } from '#/ui/controls/lists';
import { PersonFace } from '#/ui/faces';
import { GroupedList } from '#/ui/groupedList';
import { Icon } from '#/ui/icon';
import { SearchedPeople } from '#/ui/searchedList';
import { Sheet, useSheet } from '#/ui/sheet';
import { useTheme } from '#/ui/theme';
import { useTask } from '../../task/taskContext';

export function AssignSheet({ onClose }: { onClose: () => void }) {
  return (
    <Sheet
      full
      scroll={false}
      title="Assign to"
      sub="They see it in their to-dos, with reminders"
      onClose={onClose}
    >
      <AssignBody />
    </Sheet>
  );
}

/** The first line of the list. */
const NOBODY = 'nobody';

/**
 * Kept apart from AssignSheet because useSheet has to run inside the sheet that it closes.
 */
function AssignBody() {
  const { c } = useTheme();
  const { close } = useSheet();
  const { todo, ops } = useTask();
  const { people, myId } = useWorkspaceValue(({ people, me }) => ({ people, myId: me.id }));
  const { assigneeId } = todo;

  // Called without a person it saves an explicit null, so the patch clears the assignee instead of
  // carrying an undefined id. The toast wording follows the same test.
  const assign = (person?: Member) =>
    close(() =>
      ops.act(
        () => ops.save({ assigneeId: person?.id ?? null }),
        person ? `Assigned to ${firstName(person.displayName)}` : 'Unassigned',
      ),
    );
  const rowOf = (person: Member | typeof NOBODY) => {
    if (person === NOBODY) {
      // The icon sits in a box 30 wide, the size of the faces in the other rows, so that the
      // labels line up.
      return (
        <Action
          lead={
            <View style={{ width: 30, alignItems: 'center' }}>
              <Icon name="user" size={20} color={c.textMuted} />
            </View>
          }
          label="Nobody else"
          sub="It stays with its owner"
          checked={!assigneeId}
          onPress={() => assign()}
        />
      );
    }
    return (
      <Action
        lead={<PersonFace member={person} size={30} />}
        label={`${person.displayName}${person.id === myId ? ' (you)' : ''}`}
        sub={`@${person.handle}`}
        checked={person.id === assigneeId}
        onPress={() => assign(person)}
      />
    );
  };

  // The extra row is added after the search, so it stays first even when nobody matches. The check
  // marks depend on assigneeId, which is not part of the data, hence extraData.
  return (
    <SearchedPeople people={people}>
      {(found) => (
        <GroupedList
          data={[NOBODY, ...found]}
          extraData={assigneeId}
          keyExtractor={(person) => (person === NOBODY ? person : person.id)}
          estimatedItemSize={57}
          renderRow={rowOf}
          showsVerticalScrollIndicator={false}
          style={{ flex: 1 }}
        />
      )}
    </SearchedPeople>
  );
}
