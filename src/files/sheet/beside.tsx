/*
 * Turns a file's counters into rows that lead to its panels. A row only reports the name of its
 * view through onView; the caller does the switching.
 */
import type { WorkspaceFile } from '#/core/records/files';
import { serverHas } from '#/core/server/features';
import { plural } from '#/core/text/format';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Action, ActionList } from '#/ui/controls/lists';
import { Label } from '#/ui/controls/text';
import type { FileView } from './fileSheet';

/** The ways to a file's discussion, versions and public links. */
export function Beside({ file, onView }: { file: WorkspaceFile; onView: (view: FileView) => void }) {
  const capabilities = useWorkspaceValue((workspace) => workspace.capabilities);
  // A record without these counters reads as no comments, first version and no links. Version 1
  // therefore invites an upload, while version 3 reads "Version 3 now".
  const { messageId, comments = 0, version = 1, publicLinks = 0 } = file;
  // A file that isn't in a message yet gets no rows, whatever the server can do.
  if (!serverHas({ capabilities }, 'files-share') || messageId === null) return null;
  // Links that exist keep their row even when the capability is off, so they can still be reached.
  return (
    <>
      <Label>Beside the file</Label>
      <ActionList>
        <Action
          icon="message-circle"
          label="Discussion"
          sub={comments > 0 ? plural(comments, 'comment') : 'Comments about this file'}
          chevron
          onPress={() => onView('discussion')}
        />
        <Action
          icon="history"
          label="Versions"
          sub={version > 1 ? `Version ${version} now` : 'Upload a new one, restore an old one'}
          chevron
          onPress={() => onView('versions')}
        />
        {(capabilities.publicLinks || publicLinks > 0) && (
          <Action
            icon="globe"
            label="Public links"
            sub={publicLinks > 0 ? `${publicLinks} working` : 'Share it outside the workspace'}
            chevron
            onPress={() => onView('links')}
          />
        )}
      </ActionList>
    </>
  );
}
