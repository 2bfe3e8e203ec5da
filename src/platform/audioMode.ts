import { setAudioModeAsync } from 'expo-audio';

/**
 * The app's sounds play even while the phone is silenced. When the person leaves the app, we pause them
 * ourselves: if the library did, it would start them again hours later.
 */
export function setAudioMode({ allowsRecording }: { allowsRecording: boolean }): Promise<void> {
  return setAudioModeAsync({ allowsRecording, playsInSilentMode: true, shouldPlayInBackground: true });
}
