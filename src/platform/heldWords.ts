/** Whether the keyboard still holds the word that it writes: one that the app changes meanwhile it writes a second time. */
export const holdsWords = true;
