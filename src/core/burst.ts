/** How long to wait at most for news to pause: in a large team it never does. */
const PATIENCE = 5000;

/** Does one thing for many pieces of news, once no more of them come. */
export function createBurst() {
  let pause: ReturnType<typeof setTimeout> | undefined;
  let patience: ReturnType<typeof setTimeout> | undefined;
  let act = () => {};

  const cancel = () => {
    clearTimeout(pause);
    clearTimeout(patience);
    pause = undefined;
    patience = undefined;
  };
  const end = () => {
    cancel();
    act();
  };

  return {
    cancel,
    isOn: () => pause !== undefined,
    /** Tells of one more. `next` is done unless another comes within so many milliseconds. */
    add(ms: number, next: () => void): void {
      act = next;
      clearTimeout(pause);
      pause = setTimeout(end, ms);
      patience ??= setTimeout(end, PATIENCE);
    },
  };
}
