/*
 * Loads a file's versions and lets the person upload, restore, hide or bring back. Each of these
 * goes through one function, which allows one change per file at a time, shows the server's answer
 * and then loads again. The current number from the loaded value goes along with a restore or an
 * upload and also gives the number announced for the result. The record below is drawn from the
 * same value, so it follows each change.
 */
import { StyleSheet, Text, View } from 'react-native';
import { useLoaded } from '#/core/loaded';
import type { FileEvent, FileVersions, WorkspaceFile } from '#/core/records/files';
import { formatDay } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { askAlert } from '#/platform/alert';
import type { PhoneFile } from '#/platform/files';
import { pickDocuments } from '#/platform/pickers';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Input } from '#/ui/controls/input';
import { Spinner } from '#/ui/controls/marks';
import { ErrorLine, Label, Strong } from '#/ui/controls/text';
import { useTyped } from '#/ui/form';
import { GradualRows } from '#/ui/gradualRows';
import { createStyles } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { type } from '#/ui/tokens';
import { useFileChanges } from '../changes';
import { makerName } from '../names';
import { useFileShareApi } from '../shareApi';
import { useUnderWay } from '../underWay';
import { eventLine } from '../versionWords';
import { VersionCard } from './versionCard';

/**
 * Taken from the start of the list in the order it arrives: of 25 events the last 5 aren't shown.
 */
const EVENTS_SHOWN = 20;

/** A file's versions, what can be done with each, and the record of what was done. */
export function Versions({ file: { id } }: { file: WorkspaceFile }) {
  const styles = useStyles();
  const toast = useToast();
  const api = useFileShareApi();
  // The method is handed over on its own, so it must work without its object as "this".
  const { value, error, reload, show } = useLoaded(id, api.versions);
  useFileChanges(id, ['versions', 'links'], reload);
  // The busy mark is kept per file outside this component, so it outlasts the panel and also holds
  // when the panel is opened again.
  const { busy, run } = useUnderWay(id);

  // A rejection ends in the toast that run shows, and nothing below the await happens. An answer
  // of undefined ends quietly, without a success message.
  const change = (ask: () => Promise<FileVersions | undefined>, done: string) =>
    run(async () => {
      const changed = await ask();
      if (!changed) return;
      // The answer is shown first, so the list is up to date before the reload comes back.
      show(changed);
      // Others may have changed something else since the server answered.
      reload();
      toast.show(done);
    });

  // This is false without an error, which lets the spinner take over below. If a reload fails
  // while a value is there, the error stands above the old list.
  const problem = error !== undefined && <ErrorLine style={{ marginTop: 0 }}>{error}</ErrorLine>;
  if (!value) return problem || <Spinner size={16} />;
  const { current, versions, events, canAddVersion } = value;

  // With 5 as the current version, restoring 2 announces version 6. Both numbers are those from
  // when the button was pressed, even if the list changes while the alert is open.
  const restore = (number: number) =>
    askAlert({
      title: `Restore version ${number}?`,
      message: `It comes back as version ${current + 1}. Nothing is lost: the other versions stay.`,
      buttons: [
        { text: 'Cancel', style: 'cancel' },
        {
          text: 'Restore',
          // The change begins only here, so the file isn't marked busy while the question stands.
          onPress: () =>
            change(
              () => api.restore(id, number, current),
              `Version ${number} is back as version ${current + 1}`,
            ),
        },
      ],
    });

  return (
    <View style={layout.panel}>
      {problem}
      <Text style={styles.current}>
        <Strong>Version {current}</Strong> is what everyone sees.
      </Text>
      {canAddVersion && (
        <NewVersion
          fileId={id}
          busy={busy}
          onUpload={(picked, { trimmed, form }) =>
            change(
              () => form.send(() => api.uploadVersion(id, picked, current, trimmed)),
              `Saved as version ${current + 1}`,
            )
          }
        />
      )}
      <GradualRows
        items={versions}
        keyOf={({ number }) => number}
        draw={(version) => {
          // Hiding and bringing back start at once, without a question, and each reverses the
          // other. They keep the version's number, unlike a restore.
          const { number } = version;
          return (
            <VersionCard
              version={version}
              busy={busy}
              onRestore={() => restore(number)}
              onHide={() => change(() => api.removeVersion(id, number), `Version ${number} is hidden`)}
              onBringBack={() => change(() => api.undeleteVersion(id, number), `Version ${number} is back`)}
            />
          );
        }}
      />
      <Events events={events.slice(0, EVENTS_SHOWN)} />
    </View>
  );
}

interface NewVersionProps {
  fileId: string;
  busy: boolean;
  onUpload: (picked: PhoneFile, note: ReturnType<typeof useTyped>) => void;
}

function NewVersion({ fileId, busy, onUpload }: NewVersionProps) {
  // The key contains the file's id, so notes for different files stay apart.
  const note = useTyped(`file:${fileId}:version`);
  // Covers only the time in the picker; the upload has the file's own busy mark.
  const picking = useBusy();
  const pick = async () => {
    const [picked] = await pickDocuments({ several: false });
    // An empty choice leaves nothing to take from the list, and the note stays as typed.
    if (!picked) return;
    const { uri, name, type: kind } = picked;
    const file = { uri, name: name ?? 'file', type: kind ?? 'application/octet-stream' };
    // This isn't awaited. The file is marked busy within the call, before picking ends, so the
    // button has no idle moment in between.
    onUpload(file, note);
  };
  return (
    <View style={layout.newVersion}>
      <Input
        maxLength={500}
        placeholder="What changed (optional)"
        aria-label="What changed"
        value={note.text}
        onChangeText={note.change}
      />
      <Button variant="secondary" icon="upload" busy={busy || picking.busy} onPress={() => picking.run(pick)}>
        Upload a new version
      </Button>
    </View>
  );
}

function Events({ events }: { events: FileEvent[] }) {
  const styles = useStyles();
  const today = useToday();
  // Names are paired with events by index, so both lists must keep the same order. The hook has to
  // stay above the early return, because hooks must run on every render.
  const actors = useWorkspaceValue((workspace) => events.map(({ actorId }) => makerName(workspace, actorId)));
  if (events.length === 0) return null;
  return (
    <View>
      <Label>Record</Label>
      <View style={layout.events}>
        {events.map((event, index) => (
          <Text key={event.id} style={styles.event}>
            {eventLine(event, actors[index] ?? 'someone')} · {formatDay(event.at, today)}
          </Text>
        ))}
      </View>
    </View>
  );
}

/**
 * These styles use no colours, so they are created once and not per theme.
 */
const layout = StyleSheet.create({
  panel: { gap: 12 },
  newVersion: { gap: 10, marginBottom: 4 },
  events: { gap: 6, marginHorizontal: 2 },
});

const useStyles = createStyles((c) => ({
  current: { ...type.body, color: c.textBody },
  event: { ...type.small, color: c.textMuted },
}));
