import {
  AudioModule,
  getRecordingPermissionsAsync,
  RecordingPresets,
  requestRecordingPermissionsAsync,
} from 'expo-audio';
import { setAudioMode } from './audioMode';
import { permissionOf } from './permission';
import { keepScreenOn } from './screen';
import { hushSounds } from './soundTurns';
import type { Permission, RecorderReport, Recording } from './types';

export type { RecorderReport, Recording } from './types';

export async function microphonePermission(): Promise<Permission> {
  return permissionOf(await getRecordingPermissionsAsync());
}

/** Asks for the microphone where the system still may, and tells whether the app can use it. */
export async function askMicrophone(): Promise<boolean> {
  return (await requestRecordingPermissionsAsync()).granted;
}

const OPTIONS = { ...RecordingPresets.HIGH_QUALITY, isMeteringEnabled: true };

/** Records from the microphone until stopped, with a report every `everyMs`. */
export async function startRecording(
  everyMs: number,
  onReport: (report: RecorderReport) => void,
): Promise<Recording> {
  hushSounds();
  await setAudioMode({ allowsRecording: true });
  const recorder = new AudioModule.AudioRecorder(OPTIONS);
  let letScreenGo = () => {};
  const end = () => {
    letScreenGo();
    recorder.release();
    setAudioMode({ allowsRecording: false }).catch(() => {});
  };
  try {
    await recorder.prepareToRecordAsync(OPTIONS);
    recorder.record();
    letScreenGo = keepScreenOn();
  } catch (error) {
    end();
    throw error;
  }
  const reports = setInterval(() => {
    const { durationMillis, metering } = recorder.getStatus();
    onReport({ durationMs: durationMillis, level: metering ?? null });
  }, everyMs);

  return {
    async stop() {
      clearInterval(reports);
      try {
        // The recorder keeps its address even when there was nothing to save; only this answer tells.
        const saved = (await recorder.stop()) as { url?: string } | undefined;
        return saved?.url ?? null;
      } finally {
        end();
      }
    },
  };
}
