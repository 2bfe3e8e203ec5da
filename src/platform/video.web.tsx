import { useRef } from 'react';
import { View } from 'react-native';
import { useCovered } from './soundTurns';
import type { VideoPlayerProps } from './types';

export function VideoPlayer({ uri, autoPlay = false, style }: VideoPlayerProps) {
  const video = useRef<HTMLVideoElement>(null);
  useCovered(() => video.current?.pause());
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
        style={{ position: 'absolute', width: '100%', height: '100%', objectFit: 'contain' }}
      />
    </View>
  );
}
