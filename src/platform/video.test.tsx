/*
 * Plays a row's events to the player in order and compares the calls of `onFail` with the expected
 * ones. A row holds the tracks, the track in use, the events and the calls: `[[true]]` is one call
 * after the video was ready, `[]` is none.
 */
import { act, render } from '@testing-library/react-native';
import { VideoPlayer } from './video';

type Listener = (news: object) => void;
const mockListeners = new Map<string, Listener>();
/**
 * Read at render, so a case can set it long after the mock was made.
 */
let mockPlayer: object;
jest.mock('expo-video', () => ({ useVideoPlayer: () => mockPlayer, VideoView: () => null }));

const status = (name: string) => ['statusChange', { status: name }] as const;
const plays = ['playingChange', { isPlaying: true }] as const;
/**
 * A lone unsupported track fails the video only while no track is in use.
 */
const track = (isSupported: boolean) => ({ isSupported });

test.each([
  ['a broken file', [], null, [status('loading'), status('error')], [[false]]],
  ['a connection that is lost halfway', [], null, [status('readyToPlay'), plays, status('error')], [[true]]],
  ['pictures that the phone can’t read', [track(false)], null, [status('readyToPlay'), plays], [[false]]],
  ['pictures that it hardly can', [track(false)], track(false), [status('readyToPlay'), plays], []],
  ['a recording', [], null, [status('readyToPlay'), plays], []],
])(
  'of %s the player tells what the library does',
  async (_, availableVideoTracks, videoTrack, news, told) => {
    mockPlayer = {
      status: 'idle',
      availableVideoTracks,
      videoTrack,
      addListener(name: string, listener: Listener) {
        mockListeners.set(name, listener);
        return { remove() {} };
      },
    };
    const onFail = jest.fn();
    render(<VideoPlayer uri="https://team.example/film" onFail={onFail} />);
    // `onFail` comes after an awaited step out of full screen, which the async `act` lets finish.
    for (const [name, said] of news) await act(async () => mockListeners.get(name)?.(said));
    expect(onFail.mock.calls).toEqual(told);
  },
);
