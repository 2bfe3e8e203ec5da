import { useVideoPlayer, VideoView } from 'expo-video';
import type { VideoPlayerProps } from './types';

/** A video or a sound with the system's controls, shown whole. */
export function VideoPlayer({ uri, autoPlay = false, style }: VideoPlayerProps) {
  const player = useVideoPlayer(uri, (created) => {
    if (autoPlay) created.play();
  });
  return (
    <VideoView
      player={player}
      nativeControls
      contentFit="contain"
      allowsPictureInPicture={false}
      style={style}
    />
  );
}
