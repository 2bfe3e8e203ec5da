/** How long a finger can have been on its way to what stood there before. */
export const ON_ITS_WAY_MS = 500;
