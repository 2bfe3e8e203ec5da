import { useUnfinished } from '#/platform/unfinished';
import { Sheet } from '#/ui/sheet';
import type { SendClip } from './clips';
import { VideoRecorder } from './videoRecorder';
import { VoiceRecorder } from './voiceRecorder';

interface ClipRecorderProps {
  video: boolean;
  onClose: () => void;
  /** Posts the clip; what it fails with shows in the recorder. */
  onSend: SendClip;
}

/** Records a voice or video clip, which is sent as a message of its own. */
export function ClipRecorder({ video, onClose, onSend }: ClipRecorderProps) {
  useUnfinished(true);
  return (
    <Sheet
      title={video ? 'Video clip' : 'Voice clip'}
      sub="Only sent when you tap Send"
      full={video}
      scroll={!video}
      stays
      onClose={onClose}
    >
      {video ? <VideoRecorder onSend={onSend} /> : <VoiceRecorder onSend={onSend} />}
    </Sheet>
  );
}
