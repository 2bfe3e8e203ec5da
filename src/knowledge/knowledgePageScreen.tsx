/*
 * Shows one knowledge page, in an editor while there is a draft and as a plain view otherwise. The
 * route gives the page's id and whether to begin by editing, and the loaded detail feeds the
 * draft, the view and the sheets. Which sheet is open is kept here, above them, so it doesn't hang
 * on which of them is drawn.
 */
import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { View } from 'react-native';
import { serverHas } from '#/core/server/features';
import { useWorkspaceValue } from '#/core/workspace/context';
import { NavBar } from '#/ui/navBar';
import { goBack } from '#/ui/navigation';
import { NeedsNewerServer } from '#/ui/newerServer';
import { useTheme } from '#/ui/theme';
import { useKnowledge } from './knowledge';
import { useDraft } from './page/draft';
import { NotLoaded } from './page/notLoaded';
import { usePageDetail } from './page/pageDetail';
import { PageEditor } from './page/pageEditor';
import { OpenPageSheet, type PageSheet } from './page/pageSheets';
import { PageView } from './page/pageView';

export function KnowledgePageScreen() {
  const { id, edit } = useLocalSearchParams<{ id: string; edit?: string }>();
  const hasKnowledge = useWorkspaceValue((workspace) => serverHas(workspace, 'knowledge'));
  // Returning here keeps `Page` unmounted, so its hooks load nothing from a server that lacks the
  // feature.
  if (!hasKnowledge) return <NeedsNewerServer feature="knowledge" icon="book-open" />;
  // What is typed for one page must never be saved on another.
  return <Page key={id} id={id} edit={edit === '1'} />;
}

/** A knowledge page, to read and to write. */
function Page({ id, edit }: { id: string; edit: boolean }) {
  const { c } = useTheme();
  const { refresh } = useKnowledge();
  const detail = usePageDetail(id);
  const { value, gone, reload } = detail;
  const editor = useDraft(id, detail, edit);
  const [sheet, setSheet] = useState<PageSheet>();
  // A change to the page can also alter its row in the overview, such as the title or the due
  // count, so both are loaded again.
  const reloadAll = () => {
    reload();
    refresh();
  };

  // A draft goes before everything else, so it stays on screen even when the page is gone. `gone`
  // is tested beside `value` because the last loaded value can still be there.
  return (
    <View style={{ flex: 1, backgroundColor: c.surfaceRoom }}>
      {editor.draft ? (
        <PageEditor draft={editor.draft} editor={editor} titled={value?.page.kind !== 'bio'} />
      ) : value && !gone ? (
        <PageView
          detail={value}
          reload={reload}
          onChanged={reloadAll}
          onEdit={editor.edit}
          onOpen={setSheet}
        />
      ) : (
        <>
          <NavBar title="Knowledge" onBack={goBack} />
          <NotLoaded {...detail} />
        </>
      )}
      {/* The sheet outlives its page: after deleting it, the sheet still has to say so and to go back. */}
      {value && sheet && (
        <OpenPageSheet
          sheet={sheet}
          detail={value}
          onClose={() => setSheet(undefined)}
          onChanged={reloadAll}
        />
      )}
    </View>
  );
}
