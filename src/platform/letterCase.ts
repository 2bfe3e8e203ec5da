/** The phone changes letters by its own language: on a Turkish one "Pinned" in capitals would read "PİNNED". */
const asInEnglish = !/^(?:tr|az)\b/.test(new Intl.NumberFormat().resolvedOptions().locale);

export const capitals = asInEnglish ? 'uppercase' : 'none';
export const smallLetters = asInEnglish ? 'lowercase' : 'none';
