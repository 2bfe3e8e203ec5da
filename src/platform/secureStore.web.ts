/** A browser has no encrypted store: the entries share localStorage with the rest. */
export { readText as readSecure, writeText as writeSecure } from './preferences';
