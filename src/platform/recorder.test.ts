import { startRecording } from './recorder';

const mockScreen = { on: false };
jest.mock('expo', () => ({
  requireOptionalNativeModule: () => ({
    activate: async () => {
      mockScreen.on = true;
    },
    deactivate: async () => {
      mockScreen.on = false;
    },
  }),
}));
jest.mock('expo-audio', () => ({
  RecordingPresets: {},
  setAudioModeAsync: async () => {},
  AudioModule: {
    AudioRecorder: class {
      prepareToRecordAsync = async () => {};
      record() {}
      stop = async () => ({ url: 'file:///take' });
      release() {}
    },
  },
}));

test('the screen stays on while somebody speaks, and no longer', async () => {
  const recording = await startRecording(80, () => {});
  expect(mockScreen.on).toBe(true);
  expect(await recording.stop()).toBe('file:///take');
  expect(mockScreen.on).toBe(false);
});
