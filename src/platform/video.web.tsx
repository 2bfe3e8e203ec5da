import { View } from 'react-native';
import type { VideoPlayerProps } from './types';

export function VideoPlayer({ uri, autoPlay = false, style }: VideoPlayerProps) {
  return (
    <View style={style}>
      {/* biome-ignore lint/a11y/useMediaCaption: people's own recordings have no captions */}
      <video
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
