import { openInApp } from '#/platform/browser';
import { PressableText } from '#/ui/pressable';
import { createStyles } from '#/ui/theme';
import { fonts } from '#/ui/tokens';
import type { CleanCard } from './rules';

/** The props that let a tap on a card's text open an address; undefined if there is no address. */
export function opening(url: string | undefined) {
  // `isSafeUrl` accepts an address with blanks around it, so they are taken off here.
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
