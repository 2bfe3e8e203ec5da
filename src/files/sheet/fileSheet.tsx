import { type ComponentType, useState } from 'react';
import type { WorkspaceFile } from '#/core/records/files';
import { formatBytes, formatDay, shorten } from '#/core/text/format';
import { useToday } from '#/core/today';
import { CloseWhen } from '#/ui/closeWhen';
import { IconButton } from '#/ui/controls/button';
import { Sheet } from '#/ui/sheet';
import { SheetScroll } from '#/ui/sheetScroll';
import { CATEGORY_LABELS, categoryOf } from '../categories';
import { Discussion } from '../discussion/discussion';
import { PublicLinks } from '../links/publicLinks';
import { Versions } from '../versions/versions';
import { Places } from '../viewer/shareInSheet';
import { FileDetail } from './detail';
import { useFileNews } from './fileNews';

/** What stands beside a file. Each takes the sheet over, until the person goes back to the file. */
const PANELS = {
  discussion: { title: 'Discussion', Body: Discussion },
  versions: { title: 'Versions', Body: Versions },
  links: { title: 'Public links', Body: PublicLinks },
} satisfies Record<string, { title: string; Body: ComponentType<{ file: WorkspaceFile }> }>;

export type FileView = 'file' | 'share' | keyof typeof PANELS;

interface FileSheetProps {
  file: WorkspaceFile;
  /** The list in which the file was pressed. */
  files: readonly WorkspaceFile[];
  /** Somebody has deleted it. */
  gone: boolean;
  onClose: () => void;
  /** The file's versions, comments or links have changed. */
  onChanged: (file: WorkspaceFile) => void;
  onDeleted: () => void;
}

/** One file: who can open it, what stands beside it, and what can be done with it. */
export function FileSheet({ file, files, gone, onClose, onChanged, onDeleted }: FileSheetProps) {
  const refused = useFileNews(file.id, onChanged);
  const today = useToday();
  const [view, setView] = useState<FileView>('file');
  const panel = view === 'file' || view === 'share' ? undefined : PANELS[view];
  const kind = CATEGORY_LABELS[categoryOf(file)].replace(/s$/, '');
  const facts = [kind, formatBytes(file.size), formatDay(file.createdAt, today)].join(' · ');
  const heading = {
    title: view === 'share' ? 'Share in…' : (panel?.title ?? file.name),
    sub: view === 'file' ? facts : shorten(file.name, 80),
    action: panel && (
      <IconButton icon="chevron-left" label="Back to the file" onPress={() => setView('file')} />
    ),
  };
  return (
    <Sheet full scroll={false} {...heading} onClose={onClose}>
      <CloseWhen now={gone || refused} />
      {view === 'share' ? (
        <Places fileId={file.id} />
      ) : (
        // Each begins at its top.
        <SheetScroll
          key={view}
          style={{ flex: 1, marginHorizontal: -16 }}
          contentStyle={{ paddingHorizontal: 16, paddingBottom: 12 }}
        >
          {panel ? (
            <panel.Body file={file} />
          ) : (
            <FileDetail file={file} files={files} onView={setView} onDeleted={onDeleted} />
          )}
        </SheetScroll>
      )}
    </Sheet>
  );
}
