import { useState } from 'react';
import type { Member } from '#/core/records/workspace';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useReport } from '#/ui/busy';
import { toggled } from '#/ui/controls/choice';
import { Action, ActionList } from '#/ui/controls/lists';
import { ErrorLine } from '#/ui/controls/text';
import { PersonFace } from '#/ui/faces';
import { GroupedList } from '#/ui/groupedList';
import { SearchedPeople } from '#/ui/searchedList';
import { Sheet } from '#/ui/sheet';
import { useDoers } from '../doers';
import { useTask } from '../taskContext';

/** With more people than these, the sheet is as high as the screen. */
const FEW = 6;

/** Who does the task. */
export function PeopleSheet({ onClose }: { onClose: () => void }) {
  const { access } = useTask();
  const assignees = useDoers();
  // Stays as it was when the sheet opened: a member who takes the task on, or hands it back, would see
  // another list at once.
  const [decides] = useState(access.decides);
  const people = useWorkspaceValue((workspace) =>
    decides ? workspace.people : workspace.people.filter(({ id }) => assignees.includes(id)),
  );
  const many = people.length > FEW;
  return (
    <Sheet
      title="Doing it"
      sub="With nobody assigned, its owner does it"
      full={many}
      scroll={!many}
      onClose={onClose}
    >
      <People people={people} assignees={assignees} decides={decides} many={many} />
    </Sheet>
  );
}

interface PeopleProps {
  people: Member[];
  assignees: string[];
  /** The member may choose anybody. Others can only take themselves off. */
  decides: boolean;
  many: boolean;
}

function People({ people, assignees, decides, many }: PeopleProps) {
  const { ops } = useTask();
  const [problem, setProblem] = useState<string>();
  const report = useReport(setProblem);
  // A change shows at once, so the next can be made before the server has answered.
  const toggle = (id: string) => {
    setProblem(undefined);
    ops.save({ assigneeIds: toggled(assignees, id) }).catch(report);
  };
  const me = useWorkspaceValue((workspace) => workspace.me.id);
  const rowOf = (person: Member) => (
    <Person
      key={person.id}
      person={person}
      isMe={person.id === me}
      on={assignees.includes(person.id)}
      onPress={decides || person.id === me ? () => toggle(person.id) : undefined}
    />
  );
  return (
    <>
      {problem && <ErrorLine style={{ marginTop: 0, marginBottom: 10 }}>{problem}</ErrorLine>}
      {many ? (
        <SearchedPeople people={people}>
          {(found) => (
            <GroupedList
              data={found}
              extraData={assignees}
              keyExtractor={({ id }) => id}
              estimatedItemSize={57}
              renderRow={rowOf}
              showsVerticalScrollIndicator={false}
              style={{ flex: 1 }}
            />
          )}
        </SearchedPeople>
      ) : (
        <ActionList>{people.map(rowOf)}</ActionList>
      )}
    </>
  );
}

interface PersonProps {
  person: Member;
  isMe: boolean;
  on: boolean;
  onPress: (() => void) | undefined;
}

function Person({ person, isMe, on, onPress }: PersonProps) {
  return (
    <Action
      lead={<PersonFace member={person} size={30} />}
      label={`${person.displayName}${isMe ? ' (you)' : ''}`}
      sub={`@${person.handle}`}
      checked={on}
      onPress={onPress}
    />
  );
}
