import { setAudioModeAsync } from 'expo-audio';

/**
 * The app's sounds play also while the phone is silenced. When the person leaves the app, we pause them
 * ourselves: what the library has paused, it would start again hours later.
 */
export function setAudioMode({ allowsRecording }: { allowsRecording: boolean }): Promise<void> {
  return setAudioModeAsync({ allowsRecording, playsInSilentMode: true, shouldPlayInBackground: true });
}
