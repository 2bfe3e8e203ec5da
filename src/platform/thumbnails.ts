import { getThumbnailAsync } from 'expo-video-thumbnails';

/** The address of a picture of the video's first moment. Fails when none can be made. */
export async function videoThumbnail(uri: string): Promise<string> {
  return (await getThumbnailAsync(uri, { time: 0 })).uri;
}
