/** The families that texts are set in: the phone's own, which know every emoji. */
export const families = { sans: undefined, serif: 'serif', mono: 'monospace' } as const;
