import { useLayoutEffect, useRef, useState } from 'react';
import { type StyleProp, Text, type TextStyle } from 'react-native';
import { Pressable } from '#/ui/pressable';
import { createStyles } from '#/ui/theme';
import { fonts, size } from '#/ui/tokens';

const LINES = 3;

/** Prose of which the first lines show, with a button to read on where there are more. */
export function FoldedBody({ children, style }: { children: string; style: StyleProp<TextStyle> }) {
  const text = useRef<Text>(null);
  const [open, setOpen] = useState(false);
  const [tall, setTall] = useState<number>();
  const [long, setLong] = useState(false);

  // A text that was cut off doesn't say whether more lines follow. So it's first laid out with one line more:
  // if it gets lower without that line, there is more to read. All of it happens before anything is painted.
  useLayoutEffect(() => {
    const { offsetHeight = 0 } = (text.current ?? {}) as { offsetHeight?: number };
    if (tall === undefined) setTall(offsetHeight);
    else if (!open) setLong(offsetHeight < tall);
  }, [tall, open]);

  return (
    <>
      <Text
        ref={text}
        numberOfLines={open ? undefined : tall === undefined ? LINES + 1 : LINES}
        style={style}
      >
        {children}
      </Text>
      {long && <MoreButton open={open} onPress={() => setOpen(!open)} />}
    </>
  );
}

export function MoreButton({ open, onPress }: { open: boolean; onPress: () => void }) {
  const styles = useStyles();
  return (
    <Pressable role="button" aria-expanded={open} hitSlop={8} onPress={onPress} style={styles.button}>
      <Text style={styles.label}>{open ? 'Show less' : 'Show more'}</Text>
    </Pressable>
  );
}

const useStyles = createStyles((c) => ({
  button: { alignSelf: 'flex-start', marginTop: 2 },
  label: { fontFamily: fonts.sans, fontSize: size.xs, lineHeight: 15, color: c.textLink },
}));
