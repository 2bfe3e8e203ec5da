import { act, renderHook } from '@testing-library/react-native';
import { AppState, type AppStateStatus } from 'react-native';
import { usePlayer } from './audio';

jest.mock('expo', () => ({ requireOptionalNativeModule: () => null }));
const mockMode = jest.fn(async (_mode: object) => {});
/** The phone's player: it tells what it does, and others than the app may pause and resume it. */
class MockSound {
  playing = false;
  duration = 6;
  currentTime = 1;
  changed = () => {};
  addListener = () => ({ remove() {} });
  play = () => this.become(true);
  pause = () => this.become(false);
  become(playing: boolean) {
    this.playing = playing;
    this.changed();
  }
}
let mockSounds: MockSound[] = [];
jest.mock('expo-audio', () => {
  const { useReducer, useState } = require('react');
  return {
    setAudioModeAsync: (mode: object) => mockMode(mode),
    useAudioPlayer() {
      const [sound] = useState(() => {
        mockSounds.push(new MockSound());
        return mockSounds.at(-1);
      });
      return sound;
    },
    useAudioPlayerStatus(sound: MockSound) {
      const [, redraw] = useReducer((count: number) => count + 1, 0);
      sound.changed = redraw;
      return { playing: sound.playing, currentTime: 1, duration: 6, didJustFinish: false };
    },
  };
});

let leave: (state: AppStateStatus) => void;

beforeEach(() => {
  mockSounds = [];
  AppState.currentState = 'active';
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
    leave = listener;
    return { remove() {} } as ReturnType<typeof AppState.addEventListener>;
  });
});

const open = () => {
  const { result, unmount } = renderHook(() => usePlayer('file:///clip', 100));
  return { player: result, sound: mockSounds.at(-1) as MockSound, close: unmount };
};

test('what was left playing stays silent, also when the phone would go on with it by itself', () => {
  const { player, sound } = open();
  act(() => player.current.play());
  expect(player.current.playing).toBe(true);
  expect(mockMode).toHaveBeenCalledWith(expect.objectContaining({ shouldPlayInBackground: true }));
  act(() => leave('background'));
  expect([sound.playing, player.current.playing]).toEqual([false, false]);
  act(() => leave('active'));
  act(() => sound.become(true));
  expect([sound.playing, player.current.playing]).toEqual([false, false]);
});

test('after a short sound of another app it goes on', () => {
  const { player, sound } = open();
  act(() => player.current.play());
  act(() => sound.become(false));
  expect(player.current.playing).toBe(false);
  act(() => sound.become(true));
  expect([sound.playing, player.current.playing]).toEqual([true, true]);
});

test('a second clip ends the first, and gives the sound back when its row goes', () => {
  const [first, second] = [open(), open()];
  act(() => first.player.current.play());
  act(() => second.player.current.play());
  expect([first.sound.playing, second.sound.playing]).toEqual([false, true]);
  second.close();
  expect(second.sound.playing).toBe(false);
});
