const MOST_TAGS = 10;
const LONGEST_TAG = 32;

/** The tags in what people typed: "#Ops, release notes" are "ops" and "release-notes". */
export function parseTags(typed: string): string[] {
  const tags = typed.split(/[,\n]/).map((piece) => {
    const tag = piece.trim().replace(/^#+/, '').toLowerCase();
    return tag.replace(/\s+/g, '-').slice(0, LONGEST_TAG);
  });
  return [...new Set(tags)].filter(Boolean).slice(0, MOST_TAGS);
}
