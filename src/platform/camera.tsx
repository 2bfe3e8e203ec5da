import { Camera, CameraView } from 'expo-camera';
import { useImperativeHandle, useRef } from 'react';
import { permissionOf } from './permission';
import { keepScreenOn } from './screen';
import type { LiveCameraProps, Permission } from './types';

export type { CameraHandle, LiveCameraProps } from './types';

export async function cameraPermission(): Promise<Permission> {
  return permissionOf(await Camera.getCameraPermissionsAsync());
}

/** Asks for the camera where the system still may, and tells whether the app can use it. */
export async function askCamera(): Promise<boolean> {
  return (await Camera.requestCameraPermissionsAsync()).granted;
}

/** What the camera sees, ready to record a video with sound. */
export function LiveCamera({ facing, onReady, ref, style }: LiveCameraProps) {
  const view = useRef<CameraView>(null);
  useImperativeHandle(ref, () => ({
    async record(seconds) {
      const letScreenGo = keepScreenOn();
      const filming = Promise.resolve(view.current?.recordAsync({ maxDuration: seconds }));
      return (await filming.finally(letScreenGo))?.uri ?? null;
    },
    stop: () => view.current?.stopRecording(),
  }));
  return <CameraView ref={view} mode="video" facing={facing} onCameraReady={onReady} style={style} />;
}
