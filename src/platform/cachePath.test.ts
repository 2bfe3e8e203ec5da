import { cachePath, fileName } from './cachePath';

test.each([
  ['a/b:c.txt', 'a_b_c.txt'],
  ['', 'file'],
  ['..', '__'],
  ['.', '_'],
  ['..\\..\\secrets', '.._.._secrets'],
  ['x'.repeat(130), 'x'.repeat(120)],
  // 120 of these would be 360 bytes, more than a file system takes.
  ['議'.repeat(120), '議'.repeat(80)],
  // A cut between the halves of a character, or a half alone, could not be written into an address.
  [`${'x'.repeat(119)}🎉`, 'x'.repeat(119)],
  ['\ud83c.png', '_.png'],
])('%j is kept as %j', (name, kept) => expect(fileName(name)).toBe(kept));

test('a path stays an address, whatever its names hold', () => {
  expect(cachePath(['wickloft-files', '../7', 'report [final] 100%.pdf'])).toBe(
    'wickloft-files/.._7/report%20%5Bfinal%5D%20100%25.pdf',
  );
});
