import { useVideoPlayer, VideoView } from 'expo-video';
import { useCovered } from './soundTurns';
import type { VideoPlayerProps } from './types';

/** A video or a sound with the system's controls, shown whole. */
export function VideoPlayer({ uri, autoPlay = false, style }: VideoPlayerProps) {
  const player = useVideoPlayer(uri, (created) => {
    if (autoPlay) created.play();
  });
  // Leaving the app pauses it too: the library sees to that, and knows its own full screen from another app.
  useCovered(() => player.pause());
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
