/*
 * Shows the browser's camera in a video element and records from it. An effect opens a stream for
 * the side asked for, and show keeps it in a ref that both the picture and record read. When the
 * side changes or the view goes, the effect's cleanup ends that stream.
 */
import { useEffect, useEffectEvent, useImperativeHandle, useRef } from 'react';
import { View } from 'react-native';
import { askMedia, endStream, mediaPermission } from './mediaPermission';
import { recordStream } from './mediaRecording';
import { hushSounds } from './soundTurns';
import type { LiveCameraProps, Permission } from './types';

export type { CameraHandle, LiveCameraProps } from './types';

export function cameraPermission(): Promise<Permission> {
  return mediaPermission('camera');
}

export function askCamera(): Promise<boolean> {
  return askMedia({ video: true });
}

export function LiveCamera({ facing, onReady, onMissing, ref, style }: LiveCameraProps) {
  const view = useRef<HTMLVideoElement>(null);
  const stream = useRef<MediaStream>(null);
  // Until a recording has begun, stop calls this empty function.
  const stopRecording = useRef(() => {});
  const show = useEffectEvent((seen: MediaStream) => {
    stream.current = seen;
    if (view.current) view.current.srcObject = seen;
    onReady();
  });

  const miss = useEffectEvent(onMissing);

  useEffect(() => {
    let shown = true;
    const facingMode = facing === 'front' ? 'user' : 'environment';
    const opened = navigator.mediaDevices.getUserMedia({ audio: true, video: { facingMode } });
    opened.then(
      (seen) => shown && show(seen),
      () => shown && miss(),
    );
    return () => {
      shown = false;
      // Waits for the stream even if the view went before the browser answered, so a camera that
      // opens late is ended too.
      opened.then(endStream, () => {});
    };
  }, [facing]);

  useImperativeHandle(ref, () => ({
    async record(seconds) {
      if (!stream.current) return null;
      hushSounds();
      const recording = recordStream(stream.current, 'video/mp4');
      // The limit comes in seconds and the timer takes milliseconds: 15 becomes 15000.
      const limit = setTimeout(recording.stop, seconds * 1000);
      stopRecording.current = recording.stop;
      const uri = await recording.saved;
      clearTimeout(limit);
      return uri;
    },
    stop: () => stopRecording.current(),
  }));

  // Turns only the picture on the page. The recording takes the stream itself, which this style
  // doesn't touch.
  const mirrored = facing === 'front' ? 'scaleX(-1)' : undefined;
  return (
    <View style={style}>
      <video
        ref={view}
        autoPlay
        muted
        playsInline
        style={{ width: '100%', height: '100%', objectFit: 'cover', transform: mirrored }}
      />
    </View>
  );
}
