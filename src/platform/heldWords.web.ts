/**
 * In a browser, a word being typed counts as not held.
 */
export const holdsWords = false;
