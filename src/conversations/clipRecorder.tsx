import type { ClipMeta } from '#/core/server/upload';
import type { PhoneFile } from '#/platform/files';

export interface RecordedClip {
  file: PhoneFile;
  meta: ClipMeta;
  /** The first picture of a video. */
  poster: PhoneFile | null;
}

export interface ClipRecorderProps {
  video: boolean;
  onClose: () => void;
  /** Posts the clip; what it fails with shows in the recorder. */
  onSend: (clip: RecordedClip, onProgress: (fraction: number) => void) => Promise<void>;
}

/** Records a voice or video clip, which is sent as a message of its own. */
export function ClipRecorder(_: ClipRecorderProps) {
  return null;
}
