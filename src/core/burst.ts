/** In a large team news never ends: what waits for it to pause is done after so long all the same. */
const PATIENCE = 5000;

/** Does one thing for many news, once they have paused. */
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
    /** One more of them. What it asks for is done unless another comes within so many milliseconds. */
    add(ms: number, next: () => void): void {
      act = next;
      clearTimeout(pause);
      pause = setTimeout(end, ms);
      patience ??= setTimeout(end, PATIENCE);
    },
  };
}
