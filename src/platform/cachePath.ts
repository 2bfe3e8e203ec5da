/** The longest name that file systems take is 255 bytes; this leaves room and keeps names readable. */
const LONGEST_NAME = 120;
const LONGEST_NAME_BYTES = 240;

/**
 * `name` as a file can bear it, whoever chose it: nothing in it leads to another folder, it is not too long,
 * and an empty one reads "file".
 */
export function fileName(name: string): string {
  let kept = '';
  let bytes = 0;
  for (const character of name.replace(/[/\\:]/g, '_')) {
    const code = character.codePointAt(0) ?? 0;
    const half = code >= 0xd800 && code <= 0xdfff;
    bytes += code < 0x80 || half ? 1 : code < 0x800 ? 2 : code < 0x10000 ? 3 : 4;
    if (kept.length + character.length > LONGEST_NAME || bytes > LONGEST_NAME_BYTES) break;
    kept += half ? '_' : character;
  }
  if (kept === '.' || kept === '..') return '_'.repeat(kept.length);
  return kept || 'file';
}

/** Folders and file name, from the cache folder down, as the end of an address. */
export function cachePath(names: readonly string[]): string {
  return names.map((name) => encodeURIComponent(fileName(name))).join('/');
}
