/**
 * Draws the first frame that a video element has loaded onto a canvas of the video's own size, and
 * gives an object URL of the JPEG, which holds its memory until revoked.
 */
export async function videoThumbnail(uri: string): Promise<string> {
  const video = Object.assign(document.createElement('video'), { muted: true, preload: 'auto', src: uri });
  await new Promise((resolve, reject) => {
    video.addEventListener('loadeddata', resolve);
    video.addEventListener('error', () => reject(new Error('The video has no picture.')));
  });
  const canvas = new OffscreenCanvas(video.videoWidth, video.videoHeight);
  canvas.getContext('2d')?.drawImage(video, 0, 0);
  return URL.createObjectURL(await canvas.convertToBlob({ type: 'image/jpeg', quality: 0.9 }));
}
