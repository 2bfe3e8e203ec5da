/** Browsers go by the language of the page. */
export const capitals = 'uppercase';
export const smallLetters = 'lowercase';
