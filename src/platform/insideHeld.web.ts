/** A browser scrolls whatever lies below the finger. */
export const scrollsInside = true;

export const selectsInside = true;
