import { onForeground } from '#/platform/appState';

/**
 * Asks for what no event tells of: at once, every so often while the app is in front, and whenever it comes back.
 * Returns the way to stop.
 */
export function poll(ask: () => unknown, every: number): () => void {
  let timer: ReturnType<typeof setInterval> | undefined;
  const start = () => {
    ask();
    timer = setInterval(ask, every);
  };
  start();
  const stopListening = onForeground((inFront) => {
    clearInterval(timer);
    if (inFront) start();
  });
  return () => {
    clearInterval(timer);
    stopListening();
  };
}
