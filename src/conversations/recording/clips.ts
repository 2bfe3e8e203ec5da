import type { ClipMeta } from '#/core/server/upload';
import { timeStamp } from '#/core/text/format';
import type { PhoneFile } from '#/platform/files';
import type { RecorderReport } from '#/platform/recorder';
import { resample } from '../attachments/levels';

export interface RecordedClip {
  file: PhoneFile;
  meta: ClipMeta;
  /** The first picture of a video. */
  poster: PhoneFile | null;
}

export type SendClip = (clip: RecordedClip, onProgress: (fraction: number) => void) => Promise<void>;

/** Also said when a recording leaves no file, as when it is stopped right after it began. */
export const NOT_RECORDED = "Couldn't record.";

export const NOT_PLAYED = "Couldn't play this clip.";

/** What the microphone has told so far: a level from 0 to 100 for each report. */
export interface Take {
  durationMs: number;
  levels: readonly number[];
}

export const NO_TAKE: Take = { durationMs: 0, levels: [] };

/** The take with one more report. Sometimes the recorder repeats its last report, which adds nothing. */
export function heard(take: Take, { durationMs, level }: RecorderReport): Take {
  if (durationMs === take.durationMs) return take;
  return { durationMs, levels: [...take.levels, loudness(level)] };
}

/** 55 decibels below the loudest is as good as silence. */
function loudness(decibels: number | null): number {
  if (decibels === null) return 0;
  return Math.round(Math.min(1, Math.max(0, (decibels + 55) / 55)) * 100);
}

export function waveformOf({ levels }: Take): number[] {
  return resample(levels, 64);
}

export function voiceClip(uri: string, take: Take): RecordedClip {
  return {
    file: { uri, name: `voice-clip-${timeStamp()}.m4a`, type: 'audio/mp4' },
    meta: {
      kind: 'audio_clip',
      durationMs: take.durationMs,
      waveform: waveformOf(take),
      transcript: null,
    },
    poster: null,
  };
}

/** `poster` is the address of the video's first picture, if one could be made. */
export function videoClip(uri: string, durationMs: number, poster: string | null): RecordedClip {
  return {
    file: { uri, name: `video-clip-${timeStamp()}.mov`, type: 'video/quicktime' },
    meta: { kind: 'video_clip', durationMs, waveform: [], transcript: null },
    poster: poster ? { uri: poster, name: 'poster.jpg', type: 'image/jpeg' } : null,
  };
}
