import { isForeground, onForeground } from '#/platform/appState';

/**
 * Asks for what no event tells of: at once, every so often while the app is in front, and whenever it comes back.
 * Returns the way to stop.
 */
export function poll(ask: () => unknown, every: number): () => void {
  let timer: ReturnType<typeof setInterval> | undefined;
  const goOn = () => {
    timer = setInterval(ask, every);
  };
  ask();
  if (isForeground()) goOn();
  const stopListening = onForeground((inFront) => {
    clearInterval(timer);
    if (!inFront) return;
    ask();
    goOn();
  });
  return () => {
    clearInterval(timer);
    stopListening();
  };
}
