/*
 * Serves the pictures in `phoneAnswers` as the pages of whatever PDF is asked for; without them
 * the answer is null.
 */
import { phoneAnswers } from './testing';
import type { PdfPages } from './types';

export type { PdfPages } from './types';

export function pdfPages(): PdfPages | null {
  const { pdfPages: pages } = phoneAnswers();
  if (!pages) return null;
  return {
    pageCount: async () => pages.length,
    async renderPage(_uri, page) {
      // Pages count from 0: with two pictures, page 2 throws.
      const picture = pages[page];
      if (!picture) throw new Error(`There is no page ${page}.`);
      return picture;
    },
  };
}
