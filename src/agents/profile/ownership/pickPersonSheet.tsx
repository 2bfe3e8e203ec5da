/*
 * Lets the viewer search a list of people in a full-height sheet and hands the chosen id back to
 * the caller. PickPersonSheet keeps the title, sub and onClose for the sheet and passes the rest
 * on to PeopleList, which filters and draws the rows. A tap on a person or on the fixed first
 * choice takes the same path: the sheet is closed, and the id is reported from the callback given
 * to close.
 */
import type { Member } from '#/core/records/workspace';
import { Action, ActionList } from '#/ui/controls/lists';
import { PersonFace } from '#/ui/faces';
import { GroupedList } from '#/ui/groupedList';
import { SearchedPeople } from '#/ui/searchedList';
import { Sheet, useSheet } from '#/ui/sheet';

interface PeopleListProps {
  people: Member[];
  /** A choice that stays above the people, whatever name is searched for. */
  first?: { id: string; label: string; sub: string };
  /** The sheet has gone by then. */
  onPick: (id: string) => void;
}

interface PickPersonSheetProps extends PeopleListProps {
  title: string;
  sub: string;
  onClose: () => void;
}

/** Picks one of the workspace's people, who may be thousands. */
export function PickPersonSheet({ title, sub, onClose, ...list }: PickPersonSheetProps) {
  return (
    <Sheet full scroll={false} title={title} sub={sub} onClose={onClose}>
      <PeopleList {...list} />
    </Sheet>
  );
}

function PeopleList({ people, first, onPick }: PeopleListProps) {
  // Read here, beneath the Sheet that PickPersonSheet renders, because close belongs to the sheet
  // around this list.
  const { close } = useSheet();
  // The id may be that of `first` and not of a member, so onPick has to tell them apart.
  const pick = (id: string) => close(() => onPick(id));
  return (
    <SearchedPeople people={people}>
      {(found) => (
        <GroupedList
          data={found}
          keyExtractor={({ id }) => id}
          estimatedItemSize={60}
          recycleItems
          renderRow={(member) => (
            <Action
              minHeight={60}
              lead={<PersonFace member={member} size={34} />}
              label={member.displayName}
              sub={`@${member.handle}`}
              onPress={() => pick(member.id)}
            />
          )}
          ListHeaderComponent={
            first && (
              <ActionList style={{ marginBottom: 12 }}>
                <Action
                  icon="users"
                  minHeight={60}
                  label={first.label}
                  sub={first.sub}
                  onPress={() => pick(first.id)}
                />
              </ActionList>
            )
          }
          showsVerticalScrollIndicator={false}
          style={{ flex: 1 }}
          contentContainerStyle={{ paddingBottom: 12 }}
        />
      )}
    </SearchedPeople>
  );
}
