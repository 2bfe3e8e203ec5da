/*
 * Checks the names suggested for file names with capitals, several dots, accents and excess
 * length.
 */
import { nameFromFile } from './nameFromFile';

test.each([
  ['Party Parrot.GIF', 'party-parrot'],
  ['archive.tar.gz', 'archive-tar'],
  ['trailing.', 'trailing-'],
  ['Café crème.png', 'caf-cr-me'],
  [`${'a'.repeat(40)}.png`, 'a'.repeat(32)],
])('%s suggests %s', (file, name) => {
  expect(nameFromFile(file)).toBe(name);
});
