/** One text below another. */
export function joinTexts(standing: string, added: string): string {
  if (!added.trim()) return standing;
  return standing.trim() ? `${standing}\n${added}` : added;
}
