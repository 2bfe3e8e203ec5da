/*
 * Draws the one sheet that is open over a page. The `name` in a tagged union picks it, and brings
 * along the fields which that sheet needs, such as a title or a proposal. Results come back
 * through `onChanged`; deleting a page or creating one also leads to another screen.
 */
import { useNavigation } from 'expo-router';
import type { PageDetail, Proposal } from '#/core/records/knowledge';
import { goBack, openScreen } from '#/ui/navigation';
import { HistorySheet } from '../history/historySheet';
import { ProposalSheet } from '../proposals/proposalSheet';
import { encoded } from '../text/encoded';
import { NewPageSheet } from './newPageSheet';
import { PageSettingsSheet } from './pageSettingsSheet';

export type PageSheet =
  | { name: 'history' | 'settings' }
  | { name: 'proposal'; proposal: Proposal }
  /** Makes the page that a link names. */
  | { name: 'new'; title: string };

interface OpenPageSheetProps {
  sheet: PageSheet;
  detail: PageDetail;
  onClose: () => void;
  /** The page has changed, or its place among the others. */
  onChanged: () => void;
}

export function OpenPageSheet({ sheet, detail, onClose, onChanged }: OpenPageSheetProps) {
  const { page, proposals } = detail;
  const navigation = useNavigation();
  /** A person who has gone on to another screen meanwhile stays there. */
  const goOn = (go: () => void) => {
    // Comes first and whether or not the screen has focus: the change has happened even if the
    // person has moved on.
    onChanged();
    // Asked when the work is done, not when the sheet was drawn, as focus may have changed in
    // between.
    if (navigation.isFocused()) go();
  };
  switch (sheet.name) {
    case 'history':
      return <HistorySheet page={page} onClose={onClose} onRestored={onChanged} />;
    case 'settings':
      return (
        <PageSettingsSheet page={page} onClose={onClose} onSaved={onChanged} onDeleted={() => goOn(goBack)} />
      );
    // Passes the proposal as it was when opened together with the present list, in which the sheet
    // looks it up again by id.
    case 'proposal':
      return (
        <ProposalSheet proposal={sheet.proposal} open={proposals} onClose={onClose} onDecided={onChanged} />
      );
    // The id is encoded because it becomes part of a path.
    case 'new':
      return (
        <NewPageSheet
          initialTitle={sheet.title}
          onClose={onClose}
          onCreated={({ id }) => goOn(() => openScreen(`/knowledge/${encoded(id)}?edit=1`))}
        />
      );
  }
}
