/*
 * Drives `CameraStage` with fake timers and a mocked camera to check when the notice of a missing
 * camera comes and goes.
 */
import { act, render, screen } from '@testing-library/react-native';
import { AppState, type AppStateStatus } from 'react-native';
import { CameraStage } from './cameraStage';

/**
 * Holds the props of the latest render. The mock never reports ready by itself, so the camera
 * counts as missing until the test calls `onCameraReady`.
 */
let mockCamera: { onCameraReady(): void };
jest.mock('expo-camera', () => ({
  CameraView(props: typeof mockCamera) {
    mockCamera = props;
    return null;
  },
}));

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const missing = () => screen.queryByText("The camera isn't free. Another app may be using it.");

test('a camera that another app has says so, until it is let go', () => {
  AppState.currentState = 'active';
  const changes = jest.spyOn(AppState, 'addEventListener');
  render(<CameraStage onFilmed={() => {}} />);
  // Three seconds are still too early for the notice; after five in all it has to be there.
  act(() => jest.advanceTimersByTime(3000));
  expect(missing()).toBeNull();
  act(() => jest.advanceTimersByTime(2000));
  expect(missing()).toBeTruthy();
  act(() => mockCamera.onCameraReady());
  expect(missing()).toBeNull();
  act(() => jest.advanceTimersByTime(9000));
  expect(missing()).toBeNull();

  // Another app may also take the camera while the person is away.
  const change = (state: AppStateStatus) => act(() => changes.mock.calls[0]?.[1](state));
  // Coming back starts the wait again, although the camera was ready before.
  change('background');
  change('active');
  act(() => jest.advanceTimersByTime(5000));
  expect(missing()).toBeTruthy();
});
