/** A text as a part of an address. Half an emoji, left by a cut, can't be encoded and becomes "\uFFFD". */
export function encoded(text: string): string {
  return encodeURIComponent(text.replace(/[\uD800-\uDFFF]/gu, '\uFFFD'));
}

/** What `encoded` made of a text, or null for what it never makes. */
export function decoded(text: string): string | null {
  try {
    return decodeURIComponent(text);
  } catch {
    return null;
  }
}
