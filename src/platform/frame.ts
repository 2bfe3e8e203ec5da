let first: Promise<void> | undefined;

/**
 * Ends when the screen shows what was drawn before the first call. In the background the phone may never show
 * a frame, so the wait ends soon in any case.
 */
export function firstFrame(): Promise<void> {
  first ??= new Promise((done) => {
    requestAnimationFrame(() => setTimeout(done));
    setTimeout(done, 200);
  });
  return first;
}
