// Plain JavaScript: plugins can't import anything else on the oldest Node.

/**
 * Puts each text in its place in a file of the native project. A project that is there already is made over, and has
 * them.
 *
 * @template {{ modResults: { contents: string } }} Native
 * @param {Native} native
 * @param {[place: string | RegExp, text: string][]} changes
 * @returns {Native}
 */
function rewrite(native, changes) {
  const file = native.modResults;
  if (changes.every(([, text]) => file.contents.includes(text))) return native;
  for (const [place, text] of changes) {
    const changed = file.contents.replace(place, () => text);
    if (changed === file.contents) throw new Error(`There is no ${place}, where this belongs: ${text}`);
    file.contents = changed;
  }
  return native;
}

module.exports = { rewrite };
