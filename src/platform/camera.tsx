import { Camera, CameraView } from 'expo-camera';
import { useEffect, useEffectEvent, useImperativeHandle, useRef, useState } from 'react';
import { onForeground } from './appState';
import { permissionOf } from './permission';
import { keepScreenOn } from './screen';
import { hushSounds } from './soundTurns';
import type { LiveCameraProps, Permission } from './types';

export type { CameraHandle, LiveCameraProps } from './types';

export async function cameraPermission(): Promise<Permission> {
  return permissionOf(await Camera.getCameraPermissionsAsync());
}

/** Asks for the camera where the system still may, and tells whether the app can use it. */
export async function askCamera(): Promise<boolean> {
  return (await Camera.requestCameraPermissionsAsync()).granted;
}

/** Longer than a slow phone takes. While another app has the camera, the library waits for it without a word. */
const LONGEST_START = 4000;

/** What the camera sees, ready to record a video with sound. */
export function LiveCamera({ facing, onReady, onMissing, ref, style }: LiveCameraProps) {
  const view = useRef<CameraView>(null);
  const [opened, setOpened] = useState<LiveCameraProps['facing']>();
  const miss = useEffectEvent(onMissing);
  useEffect(() => {
    if (opened === facing) return;
    const patience = setTimeout(() => miss(), LONGEST_START);
    return () => clearTimeout(patience);
  }, [opened, facing]);

  const filming = useRef(false);
  const comeBack = useEffectEvent(() => {
    if (filming.current) return;
    // Another app may have taken the camera meanwhile. Only starting the picture anew shows whether it has.
    setOpened(undefined);
    view.current?.resumePreview().catch(() => {});
  });
  useEffect(() => onForeground((active) => void (active && comeBack())), []);

  useImperativeHandle(ref, () => ({
    async record(seconds) {
      hushSounds();
      const letScreenGo = keepScreenOn();
      filming.current = true;
      const film = Promise.resolve(view.current?.recordAsync({ maxDuration: seconds })).finally(() => {
        filming.current = false;
        letScreenGo();
      });
      return (await film)?.uri ?? null;
    },
    stop: () => view.current?.stopRecording(),
  }));
  const ready = () => {
    setOpened(facing);
    onReady();
  };
  return (
    <CameraView
      ref={view}
      mode="video"
      facing={facing}
      onCameraReady={ready}
      onMountError={onMissing}
      style={style}
    />
  );
}
