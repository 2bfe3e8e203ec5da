import { openInApp } from '#/platform/browser';
import { PressableText } from '#/ui/pressable';
import { createStyles } from '#/ui/theme';
import { fonts } from '#/ui/tokens';
import type { CleanCard } from './rules';

/** What a text of a card needs to open an address; nothing without one. */
export function opening(url: string | undefined) {
  // Blanks around an address are passed over where it is judged, so also where it opens.
  return url ? ({ role: 'link', onPress: () => openInApp(url.trim()) } as const) : undefined;
}

const HEADING = { role: 'heading', 'aria-level': 3 } as const;

export function CardTitle({ card: { title, url }, lines }: { card: CleanCard; lines?: number }) {
  const styles = useStyles();
  return (
    <PressableText
      {...(opening(url) ?? HEADING)}
      numberOfLines={lines}
      style={[styles.title, url ? styles.link : null]}
    >
      {title}
    </PressableText>
  );
}

const useStyles = createStyles((c) => ({
  title: { fontFamily: fonts.sans, fontSize: 15, lineHeight: 20, fontWeight: '600', color: c.textStrong },
  link: { color: c.textLink },
}));
