let first: Promise<void> | undefined;

/**
 * Ends when what has been drawn by the first call is on the screen. In the background there may never be a
 * frame, so it doesn't wait for one much longer than that takes.
 */
export function firstFrame(): Promise<void> {
  first ??= new Promise((done) => {
    requestAnimationFrame(() => setTimeout(done));
    setTimeout(done, 200);
  });
  return first;
}
