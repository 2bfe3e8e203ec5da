import { requireOptionalNativeModule } from 'expo';
import type { PdfPages } from './types';

export type { PdfPages } from './types';

const renderer = requireOptionalNativeModule<PdfPages>('PdfPages');

/** What draws the pages of a PDF, or null in a build without it. */
export function pdfPages(): PdfPages | null {
  return renderer;
}
