/*
 * Shows a PDF as a scrolling list of page pictures, or a card where that can't be done. PdfPage
 * looks for a renderer; DrawnPdf then downloads the file to the cache and counts its pages, and
 * each PdfPageImage has its own page drawn from that copy. A page starts with the shape of a sheet
 * of paper. Once its picture has loaded, its true shape goes up to DrawnPdf, which keeps the
 * shapes of all pages and hands them down again.
 */
import { useState } from 'react';
import { PixelRatio, Text, View } from 'react-native';
import { useLoaded } from '#/core/loaded';
import { Picture } from '#/platform/image';
import { LongList } from '#/platform/longList';
import { type PdfPages, pdfPages } from '#/platform/pdfPages';
import { useWindowSize } from '#/platform/windowSize';
import { Spinner } from '#/ui/controls/marks';
import { createStyles, DarkColours } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { downloadToCache } from '../shareOut';
import type { ViewedFile } from '../viewerHandoff';
import { Card } from './card';
import { Waiting } from './waiting';

/** Width over height of a sheet of paper: of every page until it is drawn. */
const PAPER = Math.SQRT1_2;

/** More dots than that nobody sees, and they take long to draw. */
const SHARPEST = 2.5;

/**
 * Stands at both sides of a page, above the first and below each, so a page is 2 * GAP narrower
 * than the window.
 */
const GAP = 10;

interface PdfPageProps {
  file: ViewedFile;
  onShare: () => void;
}

export function PdfPage({ file, onShare }: PdfPageProps) {
  const renderer = pdfPages();
  // Returns before DrawnPdf is mounted, so nothing is downloaded where no renderer could draw it.
  if (!renderer) return <Card file={file} note="Open it in a PDF app to read it." onShare={onShare} />;
  return (
    <DarkColours>
      <DrawnPdf renderer={renderer} file={file} onShare={onShare} />
    </DarkColours>
  );
}

function DrawnPdf({ renderer, file, onShare }: PdfPageProps & { renderer: PdfPages }) {
  const { width, height } = useWindowSize();
  /** Pages come and go while the list scrolls, and take their place at once when they come again. */
  const [shapes, setShapes] = useState<Readonly<Record<number, number>>>({});
  const { value: copy, error } = useLoaded(
    { id: file.id, version: file.version },
    async () => {
      // The renderer works on a file on the device, so the download has to be done before the
      // pages can be counted. If it fails, that is an error; if the count fails, the copy is there
      // with a count of 0.
      const { uri } = await downloadToCache(file);
      // A file that can't be read now can't be read in a while either.
      return { uri, count: await renderer.pageCount(uri).catch(() => 0) };
    },
    { fixed: true },
  );
  // Once there is a copy only its count matters, and an error counts only without one. A PDF with
  // no pages is treated like one that can't be read.
  if (copy ? copy.count === 0 : error) {
    const note = "Couldn't open this PDF here. Open it in a PDF app instead.";
    return <Card file={file} note={note} onShare={onShare} />;
  }
  if (!copy) return <Waiting />;

  const pageWidth = width - 2 * GAP;
  return (
    <LongList
      data={Array.from({ length: copy.count }, (_, index) => index)}
      extraData={shapes}
      keyExtractor={String}
      estimatedItemSize={pageWidth / PAPER + 30}
      drawDistance={2 * height}
      renderItem={({ item: index }) => (
        <PdfPageImage
          renderer={renderer}
          uri={copy.uri}
          index={index}
          count={copy.count}
          width={pageWidth}
          shape={shapes[index] ?? PAPER}
          onShape={(shape) => setShapes((known) => ({ ...known, [index]: shape }))}
        />
      )}
      style={{ flex: 1 }}
      contentContainerStyle={{ paddingTop: GAP }}
    />
  );
}

interface PdfPageImageProps {
  renderer: PdfPages;
  uri: string;
  index: number;
  count: number;
  width: number;
  /** Its width over its height. */
  shape: number;
  /**
   * Called when the picture has loaded, and only if its height is above 0, as the shape is a
   * division by it.
   */
  onShape: (shape: number) => void;
}

/**
 * Shows a spinner in a box of the size that the picture will take, so the rows below move only if
 * the page turns out to have another shape than assumed.
 */
function PdfPageImage({ renderer, uri, index, count, width, shape, onShape }: PdfPageImageProps) {
  const styles = useStyles();
  // A page 370 wide on a screen with 3 dots to the point is drawn at 370 * 2.5 = 925 dots, not
  // 1110. The number is part of the key below, since another width needs another picture.
  const dots = Math.round(width * Math.min(PixelRatio.get(), SHARPEST));
  const { value: picture } = useLoaded({ uri, index, dots }, () => renderer.renderPage(uri, index, dots), {
    fixed: true,
  });
  // At a width of 370 a page is first about 523 high; if its picture proves to be 1.5 times as
  // wide as high, that becomes about 247.
  const size = { width, height: width / shape };
  return (
    <View style={styles.page}>
      {picture ? (
        <Picture
          uri={picture}
          fit="contain"
          accessibilityLabel={`Page ${index + 1} of ${count}`}
          onLoad={({ width, height }) => height > 0 && onShape(width / height)}
          style={size}
        />
      ) : (
        <View aria-label={`Page ${index + 1} of ${count}`} style={[styles.waiting, size]}>
          <Spinner size={16} />
        </View>
      )}
      <Text style={styles.caption}>
        {index + 1} / {count}
      </Text>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  page: { alignItems: 'center', gap: 5, paddingBottom: GAP },
  waiting: { alignItems: 'center', justifyContent: 'center', backgroundColor: 'rgba(255,255,255,0.06)' },
  caption: { ...type.meta, color: c.textFaint },
}));
