import { type VideoPlayer as Player, useVideoPlayer, type VideoPlayerStatus, VideoView } from 'expo-video';
import { useEffect, useEffectEvent, useRef } from 'react';
import { useSoundTurn } from './soundTurns';
import type { VideoPlayerProps } from './types';

/** A video or a sound with the system's controls, shown whole. */
export function VideoPlayer({ uri, autoPlay = false, onFail, style }: VideoPlayerProps) {
  const player = useVideoPlayer(uri, (created) => {
    if (autoPlay) created.play();
  });
  // The library itself pauses the video when the person leaves the app, and not for its own full screen.
  useSoundTurn(() => player.pause());

  const view = useRef<VideoView>(null);
  const fail = useEffectEvent(onFail);
  useEffect(() => {
    let begun = false;
    let failed = false;
    const end = async (began: boolean) => {
      if (failed) return;
      failed = true;
      // Full screen is a window of its own. It would hide what the caller shows in place of the video.
      await view.current?.exitFullscreen().catch(() => {});
      fail(began);
    };
    const follow = (status: VideoPlayerStatus) => {
      if (status === 'readyToPlay') begun = true;
      if (status === 'error') end(begun);
    };
    const reports = [
      player.addListener('statusChange', ({ status }) => follow(status)),
      player.addListener('playingChange', ({ isPlaying }) => isPlaying && isBlind(player) && end(false)),
    ];
    // A file of this phone may have failed before anybody listened.
    follow(player.status);
    return () => {
      for (const report of reports) report.remove();
    };
  }, [player]);

  return (
    <VideoView
      ref={view}
      player={player}
      nativeControls
      contentFit="contain"
      allowsPictureInPicture={false}
      style={style}
    />
  );
}

/** To the library, a video whose pictures the phone can't read hasn't failed: it plays the sound alone. */
function isBlind({ availableVideoTracks, videoTrack }: Player): boolean {
  return (
    availableVideoTracks.length > 0 && !videoTrack && !availableVideoTracks.some((track) => track.isSupported)
  );
}
