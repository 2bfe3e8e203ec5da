/** A browser goes back through the addresses it has been at, which is the router's business. */
export function onBackAction(_handle: () => boolean): () => void {
  return () => {};
}
