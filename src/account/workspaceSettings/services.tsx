/*
 * Lists how the workspace stores files, sends mail and transcribes clips, as lines of text that
 * can't be edited. The settings and the storage usage are loaded apart from each other, so the
 * rows of one can fill in while the other is still on its way. A small function for each row turns
 * the loaded record into its words.
 */
import { useLoaded } from '#/core/loaded';
import type { StorageUsage, WorkspaceSettings } from '#/core/records/account';
import { formatBytes } from '#/core/text/format';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Card, KeyValues, Note } from '#/ui/controls/card';
import { Label } from '#/ui/controls/text';

/** The outside services of the workspace. Their keys are kept off phones, so nothing changes here. */
export function Services() {
  const api = useWorkspaceValue((workspace) => workspace.api);
  // Only the value is taken from either load, so a failure looks the same as waiting: the row
  // keeps its dash.
  const { value: settings } = useLoaded('settings', api.workspaceSettings);
  const { value: usage } = useLoaded('usage', api.storageUsage);
  return (
    <>
      <Label>Services</Label>
      <Card pad style={{ marginHorizontal: 0 }}>
        <KeyValues
          lines={3}
          rows={[
            ['File storage', settings ? storageLine(settings) : UNKNOWN],
            ['Files stored', usage ? usageLine(usage) : UNKNOWN],
            ['Email', settings ? mailLine(settings) : UNKNOWN],
            ['Transcription', settings ? transcriptionLine(settings) : UNKNOWN],
          ]}
        />
      </Card>
      <Note icon="laptop" style={{ marginTop: 12 }}>
        Set up on the desktop app: it asks for the service's keys.
      </Note>
    </>
  );
}

/**
 * Stands for "not loaded", as distinct from "Not set up" and "Off", which are answers that the
 * settings gave. It may be declared below the component because it is read only when that renders,
 * after the module has run.
 */
const UNKNOWN = '—';

/**
 * A missing or empty endpoint is taken to be Amazon's own, so a bucket called "files" without one
 * reads "files · AWS S3".
 */
function storageLine({ storage }: WorkspaceSettings): string {
  return storage ? `${storage.bucket} · ${storage.endpoint || 'AWS S3'}` : 'Not set up';
}

function usageLine({ count, bytes }: StorageUsage): string {
  return `${count} · ${formatBytes(bytes)}`;
}

function mailLine({ mail }: WorkspaceSettings): string {
  return mail ? `${mail.host}:${mail.port}` : 'Not set up';
}

/**
 * Without a record transcription is off. Any mode other than 'always' reads as "clips without a
 * transcript".
 */
function transcriptionLine({ transcription }: WorkspaceSettings): string {
  if (!transcription) return 'Off';
  const { provider, mode } = transcription;
  return `${provider} · ${mode === 'always' ? 'every clip' : 'clips without a transcript'}`;
}
