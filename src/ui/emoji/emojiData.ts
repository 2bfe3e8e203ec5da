/** The published list of emoji. It is large, so it stays out of the way until somebody picks one. */
export async function emojiData() {
  const [{ default: sources }, { default: shortcodes }] = await Promise.all([
    import('emojibase-data/en/data.json'),
    import('emojibase-data/en/shortcodes/emojibase.json'),
  ]);
  return { sources, shortcodes };
}
