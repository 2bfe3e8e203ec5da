/*
 * Lets somebody browse the versions of a page, see what one changed or how the page read then, and
 * restore it. The selected version number ties the parts together: the cards set it, the body
 * loads that version and the one before it, and the foot offers to restore it. Restoring asks
 * first, then calls the API, shows a toast and finishes the sheet.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { useLoaded } from '#/core/loaded';
import type { KnowledgePage, RevisionText } from '#/core/records/knowledge';
import { askAlert } from '#/platform/alert';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Segmented } from '#/ui/controls/segmented';
import { Hint } from '#/ui/controls/text';
import { Sheet, useSheet } from '#/ui/sheet';
import { useToast } from '#/ui/toast';
import { useKnowledgeApi } from '../knowledge';
import { DiffView } from '../page/diffView';
import { NotLoaded } from '../page/notLoaded';
import { LongMarkdown } from '../page/pageBody';
import { Pill } from '../page/pill';
import { VersionCards } from './versionCards';

interface HistorySheetProps {
  page: KnowledgePage;
  /** The sheet has gone, also before `onRestored`. */
  onClose: () => void;
  onRestored: () => void;
}

/** Every version of a page, what each changed, and the way back to it. */
export function HistorySheet({ page, onClose, onRestored }: HistorySheetProps) {
  const api = useKnowledgeApi();
  // Starts at the current version, so the sheet opens on the latest change and without a restore
  // button.
  const [selected, setSelected] = useState(page.version);
  // The request needs only the id. The version is in the key because a page with a new version
  // also has a longer history.
  const history = useLoaded([page.id, page.version] as const, ([id]) => api.history(id), { keep: page.id });
  return (
    <Sheet
      full
      title="History"
      sub={page.title}
      onClose={onClose}
      foot={
        page.canEdit &&
        selected !== page.version && <RestoreButton page={page} version={selected} onRestored={onRestored} />
      }
      bodyStyle={{ gap: 14 }}
    >
      {history.value ? (
        <VersionCards
          revisions={history.value.revisions}
          current={page.version}
          selected={selected}
          onSelect={setSelected}
        />
      ) : (
        <NotLoaded {...history} />
      )}
      <Version pageId={page.id} version={selected} />
    </Sheet>
  );
}

function Version({ pageId, version }: { pageId: string; version: number }) {
  const api = useKnowledgeApi();
  // Selecting another card doesn't remount this component, so the choice stays: somebody reading
  // "The page then" can step through the versions in that view.
  const [view, setView] = useState<'changes' | 'text'>('changes');
  // The changes are worked out from two full texts, so the version is loaded together with its
  // predecessor. Version 5 asks for 5 and 4; version 1 has nothing before it and asks for itself
  // alone. If either request fails, the pair fails as a whole.
  const loaded = useLoaded(
    [pageId, version] as const,
    ([id, number]) =>
      Promise.all([api.revision(id, number), number > 1 ? api.revision(id, number - 1) : undefined]),
    { fixed: true },
  );
  const [revision, before] = loaded.value ?? [];
  return (
    <>
      {revision?.note ? <Hint style={{ marginTop: 0 }}>“{revision.note}”</Hint> : null}
      <Segmented
        value={view}
        onChange={setView}
        options={[
          ['changes', 'What changed'],
          ['text', 'The page then'],
        ]}
        style={{ marginHorizontal: 0 }}
      />
      {!revision ? (
        <NotLoaded {...loaded} />
      ) : view === 'text' ? (
        <LongMarkdown text={revision.body ?? ''} />
      ) : (
        <Changes revision={revision} before={before} />
      )}
    </>
  );
}

interface ChangesProps {
  revision: RevisionText;
  /** Absent for the first version. */
  before: RevisionText | undefined;
}

/**
 * For the first version the diff starts from an empty text, so the whole body stands on its
 * `after` side.
 */
function Changes({ revision, before }: ChangesProps) {
  return (
    <View style={{ gap: 10 }}>
      {before && before.title !== revision.title && (
        <Hint style={{ marginTop: 0 }}>
          Renamed from “{before.title}” to “{revision.title}”.
        </Hint>
      )}
      {!before && (
        <View style={{ flexDirection: 'row' }}>
          <Pill text="The first version" />
        </View>
      )}
      <DiffView before={before?.body ?? ''} after={revision.body ?? ''} />
    </View>
  );
}

interface RestoreButtonProps extends Pick<HistorySheetProps, 'page' | 'onRestored'> {
  version: number;
}

function RestoreButton({ page, version, onRestored }: RestoreButtonProps) {
  const api = useKnowledgeApi();
  const toast = useToast();
  const { finish } = useSheet();
  const { busy, run } = useBusy();
  // Restoring adds a version and doesn't rewind the count: bringing back version 2 of a page at
  // version 7 is announced as version 8.
  const next = page.version + 1;
  // The order matters: when the call fails, neither the toast nor `finish` is reached, so nothing
  // claims a success and the rejection goes to `run`.
  const restore = async () => {
    await api.restore(page.id, version);
    toast.show(`Version ${version} is back, as version ${next}.`);
    finish(onRestored);
  };
  const ask = () =>
    askAlert({
      title: `Restore version ${version}?`,
      message: `It comes back as version ${next}. Nothing is lost: the current text stays in History.`,
      buttons: [
        { text: 'Cancel', style: 'cancel' },
        { text: 'Restore', onPress: () => run(restore) },
      ],
    });
  return (
    <Button full variant="secondary" busy={busy} onPress={ask}>
      Restore version {version}
    </Button>
  );
}
