/*
 * Offers the ways to add something to a message: the phone's library, camera and documents, files
 * that the workspace has, clips and a poll. The three phone pickers share one path: press runs
 * them under useBusy, the picked items become PickedFile records, and keep sorts out what fits
 * before the sheet closes and hands it to onPick. The other entries lead on through callbacks.
 */
import type { PickedFile } from '#/core/written/types';
import { askCamera } from '#/platform/camera';
import { type PickedItem, pickDocuments, pickMedia, takePhotoOrVideo } from '#/platform/pickers';
import { useBusy } from '#/ui/busy';
import { Note } from '#/ui/controls/card';
import { Action, ActionList } from '#/ui/controls/lists';
import { Sheet, useSheet } from '#/ui/sheet';
import { createStyles } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { fromAsset, fromDocument, keepFitting } from './pickedFiles';

export interface OptionsProps {
  onClose: () => void;
  /**
   * May get an empty list: with left at 0, a file within the size limit still closes the sheet.
   */
  onPick: (files: PickedFile[]) => void;
  onWorkspaceFiles: () => void;
  onClip?: (video: boolean) => void;
  /** Absent where polls can't be made. */
  onPoll?: () => void;
  /** True, or why files can't be added. */
  canAttach: true | string;
  maxBytes: number | null;
  /** How many more files the message takes. */
  left: number;
}

export function Options({ onClose, ...choices }: OptionsProps) {
  return (
    <Sheet title="Add to your message" onClose={onClose}>
      <Choices {...choices} />
    </Sheet>
  );
}

function Choices({
  onPick,
  onWorkspaceFiles,
  onClip,
  onPoll,
  canAttach,
  maxBytes,
  left,
}: Omit<OptionsProps, 'onClose'>) {
  const styles = useStyles();
  const toast = useToast();
  const { close } = useSheet();
  const { busy, run } = useBusy();
  const press = (work: () => Promise<void>) => () => run(work);
  // A reason in words would be truthy too, so this compares with true. Workspace files and polls
  // stay open either way.
  const closed = canAttach !== true;
  // The last choice may take a while to come, as a long film does: until then nothing else can be added.
  const waits = closed || busy;

  // The remark and the files are independent: of 30 MB and 1 MB under a 25 MB limit, the first
  // brings a toast and the second still goes to onPick. When nothing passed the size check, the
  // sheet stays open for another try.
  const keep = (picked: PickedFile[]) => {
    const { anyPassed, files, remark } = keepFitting(picked, { maxBytes, left });
    if (remark) toast.fail(remark);
    if (anyPassed) close(() => onPick(files));
  };

  // Asks for at least one even when left is 0; keep then works with the real left and tells why
  // nothing was added.
  const fromLibrary = async () => keep((await pickMedia(Math.max(1, left))).map(fromAsset));

  const fromCamera = async () => {
    if (!(await askCamera())) {
      toast.fail("Wickloft can't use the camera. Allow it in Settings.");
      return;
    }
    const shot: PickedItem | null = await takePhotoOrVideo();
    if (shot) keep([fromAsset(shot)]);
  };

  // No count goes to this picker, so keepFitting cuts the list: four documents with left at 2 give
  // the first two.
  const fromPhone = async () => keep((await pickDocuments({ several: true, maxBytes })).map(fromDocument));

  return (
    <>
      {closed && (
        <Note icon="info" style={styles.reason}>
          {canAttach}
        </Note>
      )}
      <ActionList>
        <Action icon="images" label="Photos and videos" disabled={waits} onPress={press(fromLibrary)} />
        <Action icon="camera" label="Take a photo or video" disabled={waits} onPress={press(fromCamera)} />
        <Action icon="folder-open" label="Files on this phone" disabled={waits} onPress={press(fromPhone)} />
        <Action
          icon="folder"
          label="From Wickloft files"
          sub="Shares a file again, without uploading it"
          onPress={onWorkspaceFiles}
        />
        {onClip && (
          <Action
            icon="mic"
            label="Record a voice clip"
            disabled={closed}
            onPress={() => close(() => onClip(false))}
          />
        )}
        {onClip && (
          <Action
            icon="video"
            label="Record a video clip"
            disabled={closed}
            onPress={() => close(() => onClip(true))}
          />
        )}
      </ActionList>
      {onPoll && (
        <ActionList style={styles.second}>
          <Action
            icon="chart-column"
            label="Create a poll"
            sub="A question with answers people vote on"
            onPress={() => close(onPoll)}
          />
        </ActionList>
      )}
    </>
  );
}

const useStyles = createStyles(() => ({
  reason: { marginBottom: 12 },
  second: { marginTop: 12 },
}));
