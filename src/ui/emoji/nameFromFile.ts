/** "Party Parrot.v2.gif" suggests "party-parrot-v2". */
export function nameFromFile(file: string): string {
  // The extension goes first: afterwards its dot would be a hyphen.
  return file
    .replace(/\.[^.]+$/, '')
    .toLowerCase()
    .replace(/[^a-z0-9_-]+/g, '-')
    .slice(0, 32);
}
