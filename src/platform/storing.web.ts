/**
 * Stores a text in the one small store that a browser gives. When that is full, the documents go: they only
 * save time, while the rest, like what a person typed, can't be had again.
 */
export function storeText(key: string, text: string): void {
  try {
    localStorage.setItem(key, text);
  } catch {
    for (const other of Object.keys(localStorage)) {
      if (isDocument(other)) localStorage.removeItem(other);
    }
    localStorage.setItem(key, text);
  }
}

/** The key of a document begins with the name of its database. */
function isDocument(key: string): boolean {
  return /^[\w-]+\.db\//.test(key);
}
