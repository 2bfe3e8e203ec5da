/*
 * Takes a person from the permissions through filming to a clip that can be watched, retaken or
 * sent. Two states pick the stage: while `allowed` is null nothing is drawn, while it is false the
 * permissions are asked for, and after that `video` decides between the camera and the filmed
 * clip. Retaking only sets `video` back to null, which brings the camera back. Sending goes
 * through `useSending`, which also closes the sheet.
 */
import { useEffect, useState } from 'react';
import { Text, View } from 'react-native';
import { askCamera, cameraPermission } from '#/platform/camera';
import { askMicrophone, microphonePermission } from '#/platform/recorder';
import { videoThumbnail } from '#/platform/thumbnails';
import { VideoPlayer } from '#/platform/video';
import { Button } from '#/ui/controls/button';
import { ErrorLine } from '#/ui/controls/text';
import { useStillOpen } from '#/ui/stillOpen';
import { createStyles } from '#/ui/theme';
import { palette, radius, type } from '#/ui/tokens';
import { CameraStage, type FilmedVideo } from './cameraStage';
import { NOT_PLAYED, type SendClip, videoClip } from './clips';
import { SendRow, useSending } from './sending';

export function VideoRecorder({ onSend }: { onSend: SendClip }) {
  const [allowed, setAllowed] = useState<boolean | null>(null);
  const [video, setVideo] = useState<FilmedVideo | null>(null);

  useEffect(() => {
    // Turned off on unmount, so that answers which arrive late no longer set state.
    let open = true;
    // Both answers have to be 'granted'. A lookup that fails counts as not allowed, which leads to
    // the question instead of leaving the recorder blank.
    Promise.all([cameraPermission(), microphonePermission()]).then(
      (answers) => open && setAllowed(answers.every((answer) => answer === 'granted')),
      () => open && setAllowed(false),
    );
    return () => {
      open = false;
    };
  }, []);

  // Null means not known yet, which is different from refused: without this line the question
  // would show briefly to people who have already allowed both.
  if (allowed === null) return null;
  if (!allowed) return <AskPermissions onAllow={() => setAllowed(true)} />;
  if (!video) return <CameraStage onFilmed={setVideo} />;
  return <FilmedStage video={video} onRetake={() => setVideo(null)} onSend={onSend} />;
}

function AskPermissions({ onAllow }: { onAllow: () => void }) {
  const styles = useStyles();
  const [refused, setRefused] = useState(false);
  const stillOpen = useStillOpen();
  const ask = async () => {
    const camera = await askCamera();
    // If the sheet was closed during the question for the camera, the one for the microphone is
    // not asked.
    if (!stillOpen()) return;
    const microphone = await askMicrophone();
    // One refusal is enough for the hint about Settings. The button stays, so the person can ask
    // again, and a later yes to both moves on to the camera.
    if (camera && microphone) onAllow();
    else setRefused(true);
  };
  return (
    <View style={styles.ask}>
      <Text style={styles.reason}>Wickloft needs the camera and microphone to record a video clip.</Text>
      <Button onPress={ask} style={styles.centred}>
        Allow camera and microphone
      </Button>
      {refused && <ErrorLine>Allow the camera and microphone for Wickloft in Settings.</ErrorLine>}
    </View>
  );
}

interface FilmedStageProps {
  video: FilmedVideo;
  onRetake: () => void;
  onSend: SendClip;
}

function FilmedStage({ video, onRetake, onSend }: FilmedStageProps) {
  const styles = useStyles();
  const [error, setError] = useState('');
  // Playback and sending report into the same `error`, so the later message replaces the earlier
  // one.
  const { progress, send } = useSending(onSend, setError);
  return (
    <View style={styles.filmed}>
      <VideoPlayer uri={video.uri} onFail={() => setError(NOT_PLAYED)} style={styles.player} />
      {error ? <ErrorLine>{error}</ErrorLine> : null}
      <SendRow
        again={{ label: 'Retake', icon: 'rotate-ccw', onPress: onRetake }}
        progress={progress}
        onSend={() => send(withPoster(video))}
      />
    </View>
  );
}

/**
 * The poster is optional: when no thumbnail can be made, the failure becomes null and the clip
 * goes out without one. `send` gets the promise itself and awaits it inside its run, so making the
 * thumbnail is already part of the sending.
 */
async function withPoster({ uri, durationMs }: FilmedVideo) {
  return videoClip(uri, durationMs, await videoThumbnail(uri).catch(() => null));
}

const useStyles = createStyles((c) => ({
  ask: { gap: 14, paddingTop: 24 },
  reason: { ...type.body, textAlign: 'center', color: c.textBody },
  centred: { alignSelf: 'center' },
  filmed: { flex: 1 },
  player: {
    flex: 1,
    minHeight: 240,
    borderRadius: radius.xl,
    overflow: 'hidden',
    backgroundColor: palette.ink950,
  },
}));
