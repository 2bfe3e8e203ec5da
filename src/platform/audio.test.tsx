/*
 * Tests `usePlayer` on top of the library's own script, with a fake native player that keeps a
 * status and reports each change to its listeners. The tests press play through the hook, while
 * `become` and `load` act as the phone and the connection. They then compare what the fake sound
 * does with what the hook shows, since the two may differ while a clip loads. `leave` holds the
 * app state listener added last, which lets a test send the app away and back.
 */
import { act, renderHook } from '@testing-library/react-native';
import { AppState, type AppStateStatus } from 'react-native';
import { usePlayer } from './audio';

const mockMode = jest.fn(async (_mode: object) => {});
type Listener = (status: object) => void;
interface Sound {
  currentStatus: { playing: boolean };
  /** A call or another app stops the sound, or lets it go on. */
  become(playing: boolean): void;
  /** The connection has run dry, or has brought enough to play. */
  load(playbackState: 'buffering' | 'ready'): void;
}
/** Whether there is something to hear at once. */
let mockState: string;
/**
 * Jest lifts the factory below above the imports, and refuses it outer variables unless their
 * names begin with `mock`.
 */
let mockSounds: Sound[] = [];
jest.unmock('expo-audio');
// Stands in for the native half of the library. The library's own script runs on top.
jest.mock('expo-audio/build/AudioModule', () => {
  class AudioPlayer {
    /**
     * `push` returns the new length, so the first sound of a test gets the id "1" and the second
     * "2".
     */
    id = String(mockSounds.push(this));
    /**
     * One second into a clip of six is far from its end, so `play` starts without seeking back;
     * this fake has no `seekTo`.
     */
    currentStatus = {
      playing: false,
      currentTime: 1,
      duration: 6,
      didJustFinish: false,
      playbackState: mockState,
    };
    duration = 6;
    currentTime = 1;
    listeners = new Set<Listener>();
    addListener(_: string, listener: Listener) {
      this.listeners.add(listener);
      return { remove: () => this.listeners.delete(listener) };
    }
    get isLoaded() {
      return this.currentStatus.playbackState === 'ready';
    }
    play = () => this.become(true);
    pause = () => this.become(false);
    become = (playing: boolean) => this.report({ playing });
    load = (playbackState: string) => this.report({ playbackState });
    report(news: object) {
      this.currentStatus = { ...this.currentStatus, ...news };
      for (const listener of this.listeners) listener(this.currentStatus);
    }
    remove() {}
    release() {
      // Letting go of a sound that still plays fails loudly, which is how the last test notices a
      // missing pause when its row closes.
      if (this.currentStatus.playing) throw new Error('It was let go while it played.');
    }
    replace() {}
    setPlaybackRate() {}
  }
  class AudioRecorder {
    prepareToRecordAsync() {}
  }
  const setAudioModeAsync = (mode: object) => mockMode(mode);
  return { __esModule: true, default: { AudioPlayer, AudioRecorder, setAudioModeAsync } };
});

let leave: (state: AppStateStatus) => void;

beforeEach(() => {
  mockSounds = [];
  mockState = 'ready';
  AppState.currentState = 'active';
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
    leave = listener;
    return { remove() {} } as ReturnType<typeof AppState.addEventListener>;
  });
});

const open = () => {
  const { result, unmount } = renderHook(() => usePlayer('file:///clip', 100));
  // The fake adds each sound to the list as it is made, so the last one belongs to this render.
  return { player: result, sound: mockSounds.at(-1) as Sound, close: unmount };
};

test('what was left playing stays silent, also when the phone would go on with it by itself', () => {
  const { player, sound } = open();
  act(() => player.current.play());
  expect(player.current.playing).toBe(true);
  expect(mockMode).toHaveBeenCalledWith(expect.objectContaining({ shouldPlayInBackground: true }));
  act(() => leave('background'));
  expect([sound.currentStatus.playing, player.current.playing]).toEqual([false, false]);
  act(() => leave('active'));
  // The phone starts the sound by itself. Nobody has pressed play since the app was left, so the
  // hook has to pause it again.
  act(() => sound.become(true));
  expect([sound.currentStatus.playing, player.current.playing]).toEqual([false, false]);
});

test('after a short sound of another app it goes on', () => {
  const { player, sound } = open();
  act(() => player.current.play());
  // This pause comes from the phone and not through the hook's `pause`, so the hook doesn't count
  // it as the person's wish and lets the sound go on later.
  act(() => sound.become(false));
  expect(player.current.playing).toBe(false);
  act(() => sound.become(true));
  expect([sound.currentStatus.playing, player.current.playing]).toEqual([true, true]);
});

test('a clip takes the phone’s sound from other apps only once it can be heard', () => {
  mockState = 'buffering';
  const [left, heard] = [open(), open()];
  act(() => left.player.current.play());
  act(() => heard.player.current.play());
  expect([left.player.current.playing, heard.player.current.playing]).toEqual([false, true]);
  // Both clips still load, so neither sounds, though the second already shows as playing. The
  // first lost its turn to it and must stay silent even when its own load ends.
  expect([left.sound.currentStatus.playing, heard.sound.currentStatus.playing]).toEqual([false, false]);
  for (const { sound } of [left, heard]) act(() => sound.load('ready'));
  expect([left.sound.currentStatus.playing, heard.sound.currentStatus.playing]).toEqual([false, true]);
});

test('a second clip ends the first, and gives the sound back when its row goes', () => {
  const [first, second] = [open(), open()];
  act(() => first.player.current.play());
  act(() => second.player.current.play());
  expect([first.sound.currentStatus.playing, second.sound.currentStatus.playing]).toEqual([false, true]);
  second.close();
});
