/** A number that is always the same for the same text, and hardly ever for two. */
export function hashOf(text: string): number {
  let hash = 5381;
  for (const character of text) hash = (hash * 33 + character.charCodeAt(0)) | 0;
  return hash;
}
