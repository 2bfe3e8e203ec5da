/*
 * Shows the pictures and videos that a block gives by address. Each address passes through text()
 * first, and one that yields nothing is left out: a single picture or video then renders nothing,
 * while a gallery drops just that image. A video is not played in place; its button hands the
 * address to openInApp.
 */
import { text } from '#/core/records/check';
import { openInApp } from '#/platform/browser';
import { Picture } from '#/platform/image';
import { Button } from '#/ui/controls/button';
import { inOrder } from '#/ui/inOrder';
import { SidewaysScroll } from '#/ui/sidewaysScroll';
import { createStyles } from '#/ui/theme';
import type { BlockProps } from '../types';

export function ImageBlock({ block: { url, alt, width, height } }: BlockProps<'image'>) {
  const styles = useStyles();
  const uri = text(url);
  if (!uri) return null;
  const ratio = Number(width) / Number(height);
  // The ratio gives the picture its height. A missing size makes it NaN and a height of 0 makes it
  // Infinity or NaN; these, zero and negative ratios become 16:9, while 800 by 600 stays 1.33.
  const aspectRatio = ratio > 0 && Number.isFinite(ratio) ? ratio : 16 / 9;
  return (
    <Picture uri={uri} fade={120} accessibilityLabel={text(alt)} style={[styles.image, { aspectRatio }]} />
  );
}

export function Gallery({ block }: BlockProps<'gallery'>) {
  const styles = useStyles();
  const images = block.images.filter((image) => text(image?.url));
  return (
    <SidewaysScroll contentContainerStyle={styles.gallery}>
      {inOrder(images, ({ url = '', alt }) => (
        <Picture uri={url} fade={120} accessibilityLabel={text(alt)} style={styles.small} />
      ))}
    </SidewaysScroll>
  );
}

export function Video({ block: { url, title } }: BlockProps<'video'>) {
  const address = text(url);
  if (!address) return null;
  return (
    <Button size="sm" variant="secondary" icon="play" onPress={() => openInApp(address)}>
      {title || 'Play the video'}
    </Button>
  );
}

const useStyles = createStyles((c) => ({
  image: { width: '100%', borderRadius: 10, backgroundColor: c.surfaceSunken },
  gallery: { gap: 6 },
  small: { width: 160, height: 120, borderRadius: 8, backgroundColor: c.surfaceSunken },
}));
