import { setAudioModeAsync } from 'expo-audio';

/**
 * How this phone's sounds go together with its other ones. They play while it is silenced. And what plays when the app
 * is left is ours to pause: the library would start again by itself what it has paused, hours later.
 */
export function setAudioMode({ allowsRecording }: { allowsRecording: boolean }): Promise<void> {
  return setAudioModeAsync({ allowsRecording, playsInSilentMode: true, shouldPlayInBackground: true });
}
