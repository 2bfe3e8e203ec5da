/*
 * Shows a video in the browser's own element, filling the given box, and pauses it when
 * `useSoundTurn` calls back. On an error, a `readyState` above 0 means that at least the metadata
 * had come, and `onFail` hears that as `begun`.
 */
import { useRef } from 'react';
import { View } from 'react-native';
import { useSoundTurn } from './soundTurns';
import type { VideoPlayerProps } from './types';

export function VideoPlayer({ uri, autoPlay = false, onFail, style }: VideoPlayerProps) {
  const video = useRef<HTMLVideoElement>(null);
  useSoundTurn(() => video.current?.pause());
  return (
    <View style={style}>
      {/* biome-ignore lint/a11y/useMediaCaption: people's own recordings have no captions */}
      <video
        ref={video}
        src={uri}
        controls
        autoPlay={autoPlay}
        playsInline
        disablePictureInPicture
        onError={({ currentTarget }) => onFail(currentTarget.readyState > 0)}
        style={{ position: 'absolute', width: '100%', height: '100%', objectFit: 'contain' }}
      />
    </View>
  );
}
