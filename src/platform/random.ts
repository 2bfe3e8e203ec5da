import { getRandomBytes } from 'expo-crypto';
import { hexadecimal } from './hexadecimal';

/** A text that nobody can guess: two hexadecimal digits for each byte. */
export function randomKey(bytes: number): string {
  return hexadecimal(getRandomBytes(bytes));
}
