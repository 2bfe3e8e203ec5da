/*
 * Decides from a file's category, media type and extension what kind of page shows it. The tests
 * run from the most particular to the card, which takes what is left.
 */
import { categoryOf, extension } from '../categories';
import type { ViewedFile } from '../viewerHandoff';

type PageKind = 'image' | 'video' | 'audio' | 'pdf' | 'text' | 'card';

/** What shows a file; a card stands for those that nothing here can. */
export function pageKind(file: Pick<ViewedFile, 'name' | 'contentType' | 'clip'>): PageKind {
  const category = categoryOf(file);
  const mediaType = file.contentType ?? '';
  // Comes before the test for text, so that an SVG named sketch.xml is still drawn as a picture.
  if (category === 'image' || mediaType === 'image/svg+xml') return 'image';
  if (category === 'video' || category === 'audio' || category === 'pdf') return category;
  // One sign is enough: stops.csv is text by its extension even as application/octet-stream, and
  // plan.docx is text if its media type says so.
  const isText =
    category === 'code' ||
    mediaType.startsWith('text/') ||
    ['md', 'markdown', 'csv', 'tsv', 'txt'].includes(extension(file.name));
  return isText ? 'text' : 'card';
}
