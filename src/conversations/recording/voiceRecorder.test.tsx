/*
 * Runs the recorder's screen together with the real microphone hook, while the tests play the part
 * of the phone. The mocks keep hold of what the code hands them: `report` feeds in sound,
 * `mockLeave` puts the app in the background and `mockCover` puts another screen in front. A test
 * renders, calls `start` to get a recording going, triggers one of these and then looks at the
 * calls to `stop` or at what is on screen.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { askMicrophone, type RecorderReport, startRecording } from '#/platform/recorder';
import { VoiceRecorder } from './voiceRecorder';

jest.mock('#/platform/recorder', () => ({ askMicrophone: jest.fn(), startRecording: jest.fn() }));
// A player that stands still is enough, since playback only has to render once a recording is
// there.
jest.mock('#/platform/audio', () => ({ usePlayer: () => ({ position: 0, playing: false }) }));
/**
 * Jest moves `jest.mock` calls above the imports and lets their factories use outer variables only
 * if the names begin with "mock".
 */
let mockLeave: (active: boolean) => void;
jest.mock('#/platform/appState', () => ({
  ...jest.requireActual('#/platform/appState'),
  onForeground: (listener: typeof mockLeave) => {
    mockLeave = listener;
    return () => {};
  },
}));
let mockCover: () => void;
jest.mock('#/platform/screenFocused', () => ({
  // Real React state, so that calling `mockCover` renders the recorder again and the hook sees the
  // value change.
  useScreenFocused() {
    const [inFront, setInFront] = jest.requireActual('react').useState(true);
    mockCover = () => setInFront(false);
    return inFront;
  },
}));

/**
 * `jest.clearAllMocks` forgets the calls between tests but keeps this implementation.
 */
const stop = jest.fn(async () => 'file:///take');
let report: (report: RecorderReport) => void;

beforeEach(() => {
  jest.clearAllMocks();
  jest.mocked(askMicrophone).mockResolvedValue(true);
  // Keeps the listener of the latest recording, so that a test can send reports whenever it likes.
  jest.mocked(startRecording).mockImplementation(async (_everyMs, onReport) => {
    report = onReport;
    return { stop };
  });
});

const start = async () => {
  fireEvent.press(screen.getByRole('button', { name: 'Start recording' }));
  // The empty `act` lets the promises for permission and for starting settle, so the recording is
  // running when this returns.
  await act(async () => {});
};

test('a recording ends by itself after five minutes, ready to be sent', async () => {
  const onSend = jest.fn(async () => {});
  render(<VoiceRecorder onSend={onSend} />);
  await start();
  // 80 ms short of the limit of 300,000, so the recording has to go on.
  await act(async () => report({ durationMs: 299_920, level: 0 }));
  expect(stop).not.toHaveBeenCalled();
  await act(async () => report({ durationMs: 300_000, level: -55 }));
  fireEvent.press(screen.getByRole('button', { name: 'Send' }));
  await act(async () => {});
  // The report that reaches the limit is added to the take before the recording stops, so its
  // duration is the one that gets sent.
  const meta = expect.objectContaining({ kind: 'audio_clip', durationMs: 300_000 });
  expect(onSend).toHaveBeenCalledWith(expect.objectContaining({ meta, poster: null }), expect.any(Function));
});

test('closed over the question for the microphone, it records nothing', async () => {
  let answer = (_granted: boolean) => {};
  jest.mocked(askMicrophone).mockReturnValue(
    new Promise((resolve) => {
      answer = resolve;
    }),
  );
  render(<VoiceRecorder onSend={async () => {}} />);
  await start();
  screen.unmount();
  // Permission is granted, but only after the unmount: the hook has to check that it is still open
  // before it starts recording.
  await act(async () => answer(true));
  expect(startRecording).not.toHaveBeenCalled();
});

test('closed while it records, it lets go of the microphone', async () => {
  render(<VoiceRecorder onSend={async () => {}} />);
  await start();
  screen.unmount();
  expect(stop).toHaveBeenCalledTimes(1);
});

test.each([
  ['the app', () => mockLeave(false)],
  ['its screen for another', () => mockCover()],
])('leaving %s ends a recording, which is there to be sent on return', async (_place, leave) => {
  render(<VoiceRecorder onSend={async () => {}} />);
  await start();
  await act(async () => leave());
  // Exactly once, because the hook lets go of the running recording before it awaits the end.
  expect(stop).toHaveBeenCalledTimes(1);
  expect(screen.getByRole('button', { name: 'Send' })).toBeTruthy();
});

test('a recording without a file says so, and the next one can begin', async () => {
  // Only the first stop gives no file. The cast is needed because the mock is typed to resolve to
  // a string.
  stop.mockResolvedValueOnce(null as never);
  render(<VoiceRecorder onSend={async () => {}} />);
  await start();
  fireEvent.press(screen.getByRole('button', { name: 'Stop recording' }));
  expect(await screen.findByText("Couldn't record.")).toBeTruthy();
  await start();
  expect(screen.queryByText("Couldn't record.")).toBeNull();
});

test('without the microphone it says where to allow it, and can try again', async () => {
  // Refused once; the second try gets the yes set in `beforeEach`.
  jest.mocked(askMicrophone).mockResolvedValueOnce(false);
  render(<VoiceRecorder onSend={async () => {}} />);
  await start();
  expect(screen.getByText("Wickloft can't use the microphone. Allow it in Settings.")).toBeTruthy();
  await start();
  expect(screen.getByRole('button', { name: 'Stop recording' })).toBeTruthy();
  expect(screen.queryByText(/Allow it in Settings/)).toBeNull();
});
