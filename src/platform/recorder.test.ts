import { startRecording } from './recorder';

const mockScreen = { on: false };
const mockPrepare = jest.fn(async (_options: object) => {});
jest.mock('expo', () => ({
  ...jest.requireActual('expo'),
  requireOptionalNativeModule: () => ({
    activate: async () => {
      mockScreen.on = true;
    },
    deactivate: async () => {
      mockScreen.on = false;
    },
    addListener() {},
  }),
}));
jest.unmock('expo-audio');
// Stands in for the native half of the library. The library's own script runs on top.
jest.mock('expo-audio/build/AudioModule', () => {
  class AudioPlayer {}
  class AudioRecorder {
    record() {}
    stop = async () => ({ url: 'file:///take' });
    release() {}
    prepareToRecordAsync(options: object) {
      return mockPrepare(options);
    }
  }
  return { __esModule: true, default: { AudioPlayer, AudioRecorder, setAudioModeAsync: async () => {} } };
});

test('the screen stays on while somebody speaks, and no longer', async () => {
  const recording = await startRecording(80, () => {});
  // With other formats the phone would write what browsers can't play.
  expect(mockPrepare).toHaveBeenCalledWith(
    expect.objectContaining({ outputFormat: 'mpeg4', audioEncoder: 'aac' }),
  );
  expect(mockScreen.on).toBe(true);
  expect(await recording.stop()).toBe('file:///take');
  expect(mockScreen.on).toBe(false);
});
