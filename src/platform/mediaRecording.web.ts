/** Records a stream until stopped. Gives the address of what came, or null when nothing did. */
export function recordStream(
  stream: MediaStream,
  type: string,
): { saved: Promise<string | null>; stop: () => void } {
  const recorder = new MediaRecorder(stream, MediaRecorder.isTypeSupported(type) ? { mimeType: type } : {});
  const parts: Blob[] = [];
  recorder.addEventListener('dataavailable', ({ data }) => parts.push(data));
  const saved = new Promise<string | null>((resolve) => {
    recorder.addEventListener('stop', () => {
      const content = new Blob(parts, { type: recorder.mimeType });
      resolve(content.size > 0 ? URL.createObjectURL(content) : null);
    });
  });
  recorder.start();
  return { saved, stop: () => recorder.state !== 'inactive' && recorder.stop() };
}
