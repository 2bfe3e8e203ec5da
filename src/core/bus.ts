/** Tells whoever listens, in the order in which they came. Without an event it only says that something changed. */
export function createBus<E = void>() {
  const listeners = new Set<(event: E) => void>();
  return {
    /** Returns what removes the listener. */
    subscribe(listener: (event: E) => void): () => void {
      listeners.add(listener);
      return () => {
        listeners.delete(listener);
      };
    },
    emit(event: E): void {
      for (const listener of [...listeners]) listener(event);
    },
    /** One failing listener keeps nothing from the others. */
    emitShielded(event: E): void {
      for (const listener of [...listeners]) {
        try {
          listener(event);
        } catch {}
      }
    },
  };
}
