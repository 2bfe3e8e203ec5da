/*
 * Checks which of clip, name and media type decides a file's category, and which images are drawn.
 */
import { categoryOf, isPicture } from './categories';

// "photo.jpg" without a type is "other" because no image extensions are listed. ".zip" has no
// extension, as its only dot comes first, so its type decides.
test.each([
  ['report.PDF', 'application/octet-stream', 'pdf'],
  ['photo.jpg', 'image/jpeg', 'image'],
  ['photo.jpg', '', 'other'],
  ['logs.tar.gz', undefined, 'archive'],
  ['.zip', 'text/plain', 'document'],
  ['notes', 'TEXT/plain', 'document'],
  ['page.html', 'text/html', 'code'],
])('%s of type %s is a file of the kind "%s"', (name, contentType, category) =>
  expect(categoryOf({ name, contentType })).toBe(category),
);

test('a clip is a sound or a video, whatever its name says', () => {
  expect(categoryOf({ name: 'clip.pdf', clip: { kind: 'voice_clip' } })).toBe('audio');
  expect(categoryOf({ name: 'clip.pdf', clip: { kind: 'video_clip' } })).toBe('video');
});

// SVG counts as drawn; TIFF and icons don't, though they are images too.
test.each([
  ['image/png', true],
  ['image/svg+xml', true],
  ['image/tiff', false],
  ['image/x-icon', false],
  ['application/pdf', false],
])('whether %s is drawn: %s', (contentType, drawn) => expect(isPicture({ contentType })).toBe(drawn));
