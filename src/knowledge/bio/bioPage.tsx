/*
 * Shows one person's bio, to read or to edit, with the proposals and facts of the page behind it.
 * The bio and the page's detail are loaded apart: the bio comes first, and its page id then loads
 * the detail. Whether a draft exists decides the mode: with one, the editor takes the place of the
 * text, and the buttons and facts are hidden. Saving, restoring a version or deciding on a
 * proposal ends in a reload of what it may have changed.
 */
import { useState } from 'react';
import { View } from 'react-native';
import type { Bio, Proposal } from '#/core/records/knowledge';
import type { Member } from '#/core/records/workspace';
import { useWorkspaceValue } from '#/core/workspace/context';
import { PageWithFields } from '#/platform/pageWithFields';
import { Button } from '#/ui/controls/button';
import { NavBar } from '#/ui/navBar';
import { goBack } from '#/ui/navigation';
import { FactsSection } from '../facts/factsSection';
import { HistorySheet } from '../history/historySheet';
import { useKnowledge } from '../knowledge';
import { useEditorBack } from '../page/editorBack';
import { NotLoaded } from '../page/notLoaded';
import { usePageDetail } from '../page/pageDetail';
import { ProposalCard } from '../page/proposalCard';
import { ProposalSheet } from '../proposals/proposalSheet';
import { useBio } from './bio';
import { useBioDraft } from './bioDraft';
import { BioEditor } from './bioEditor';
import { BioHead } from './bioHead';
import { BioText } from './bioText';
import { SECTIONS } from './sections';

/** What a person looks after and works towards, in their own words. */
export function BioPage({ person }: { person: Member }) {
  const loaded = useBio(person.id);
  const { value: bio, gone } = loaded;
  const page = bio?.page;
  // A bio that was never written has no page, so the id is null until the first save has made one
  // and the bio has been loaded again.
  const detail = usePageDetail(page?.id ?? null);
  const { refresh } = useKnowledge();
  // Leaves out the bio itself: this runs after a save, and the draft has by then put the saved
  // texts into the loaded bio and begun its reload.
  const reloadAround = () => {
    detail.reload();
    refresh();
  };
  // Restoring a version or deciding on a proposal changes the bio without going through the draft,
  // so here the bio must be loaded again as well.
  const reloadAll = () => {
    loaded.reload();
    reloadAround();
  };
  const editor = useBioDraft(person.id, loaded, reloadAround);
  const { draft } = editor;
  // The first value has three states: undefined while nothing is edited, false for an open draft
  // without changes, true once a text differs.
  const back = useEditorBack(editor.dirty, goBack);
  const [history, setHistory] = useState(false);
  // Keeps the proposal as it was when pressed, so a reload that drops it from the list doesn't
  // pull it out of the open sheet.
  const [opened, setOpened] = useState<Proposal>();
  const proposals = detail.value?.proposals ?? [];

  // A bio that is gone gives way to the notice only when there is no draft. With one, the editor
  // stays, so that the typed text can still be seen and copied.
  return (
    <>
      <NavBar title={`${person.displayName}'s bio`} onBack={back} />
      {!bio || (gone && !draft) ? (
        <NotLoaded {...loaded} />
      ) : (
        <PageWithFields bottomOffset={24} contentContainerStyle={{ gap: 18, padding: 16, paddingBottom: 64 }}>
          <BioHead person={person} updatedAt={page?.updatedAt} />
          {!draft && (
            <Buttons person={person} bio={bio} onEdit={editor.edit} onHistory={() => setHistory(true)} />
          )}
          {proposals.map((proposal) => (
            <ProposalCard key={proposal.id} proposal={proposal} onOpen={() => setOpened(proposal)} />
          ))}
          {draft ? (
            <BioEditor
              texts={draft}
              busy={editor.busy}
              resumed={editor.resumed}
              onType={editor.type}
              onStartOver={editor.startOver}
              onCancel={editor.leave}
              onSave={editor.save}
            />
          ) : (
            <BioText memberId={person.id} texts={bio} slug={page?.slug} />
          )}
          {!draft && detail.value && (
            <FactsSection
              pageId={detail.value.page.id}
              entries={detail.value.entries}
              canEdit={detail.value.page.canEdit}
              onChanged={detail.reload}
            />
          )}
        </PageWithFields>
      )}
      {page && history && (
        <HistorySheet page={page} onClose={() => setHistory(false)} onRestored={reloadAll} />
      )}
      {opened && (
        <ProposalSheet
          proposal={opened}
          open={proposals}
          onClose={() => setOpened(undefined)}
          onDecided={reloadAll}
        />
      )}
    </>
  );
}

interface ButtonsProps {
  person: Member;
  bio: Bio;
  onEdit: () => void;
  onHistory: () => void;
}

function Buttons({ person, bio, onEdit, onHistory }: ButtonsProps) {
  const own = useWorkspaceValue(({ me }) => me.id === person.id);
  // An empty text counts as unwritten; a single filled section is enough to turn the label into
  // "Edit".
  const empty = SECTIONS.every(({ key }) => !bio[key]);
  // With neither button to draw, an empty row would still take up a gap in the page's column.
  if (!bio.canEdit && !bio.page) return null;
  return (
    <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 8 }}>
      {bio.canEdit && (
        <Button size="sm" icon="pencil" onPress={onEdit}>
          {!empty ? 'Edit' : own ? 'Write your bio' : 'Write it'}
        </Button>
      )}
      {bio.page && (
        <Button size="sm" variant="secondary" icon="history" onPress={onHistory}>
          History
        </Button>
      )}
    </View>
  );
}
