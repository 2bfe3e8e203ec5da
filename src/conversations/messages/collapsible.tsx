import { type ReactNode, useEffect, useId, useLayoutEffect, useRef } from 'react';
import { Text, View } from 'react-native';
import { CutOff } from '#/content/markdown/beginning';
import { cropped } from '#/platform/cropped';
import { Gradient } from '#/platform/gradient';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts } from '#/ui/tokens';
import { FOLD_ABOVE, foldMeasured, forgetFold, toggleFold, useFold } from './folds';

interface CollapsibleProps {
  children: ReactNode;
  /** The six-digit colour behind the content, into which its cut end fades. */
  fade?: string;
  /** What the content belongs to, such as a message. Once opened, it is open wherever that is shown. */
  foldKey?: string;
}

/** Cuts long content short, with a button to read on. */
export function Collapsible({ children, fade, foldKey }: CollapsibleProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const own = useId();
  const key = foldKey ?? own;
  const fold = useFold(key);
  const content = useRef<View>(null);
  useEffect(() => () => forgetFold(own), [own]);

  // Measured before anything is painted, so that the list around it gets the final height at once.
  useLayoutEffect(() => {
    const { offsetHeight } = (content.current ?? {}) as { offsetHeight?: number };
    if (offsetHeight) foldMeasured(key, offsetHeight);
  });

  const colour = fade ?? c.surfaceRoom;
  return (
    <View>
      <View style={[styles.box, fold === 'none' && styles.whole, fold === 'closed' && styles.closed]}>
        <View ref={content} onLayout={({ nativeEvent }) => foldMeasured(key, nativeEvent.layout.height)}>
          <CutOff height={fold === 'open' ? null : FOLD_ABOVE}>{children}</CutOff>
        </View>
        {fold === 'closed' && <Gradient colours={[`${colour}00`, colour]} to="bottom" style={styles.fade} />}
      </View>
      {fold !== 'none' && (
        <Pressable
          role="button"
          aria-expanded={fold === 'open'}
          hitSlop={6}
          onPress={() => toggleFold(key)}
          style={styles.button}
        >
          <Text style={styles.label}>{fold === 'open' ? 'Show less' : 'Read more'}</Text>
          <Icon name={fold === 'open' ? 'chevron-up' : 'chevron-down'} size={15} color={c.textLink} />
        </Pressable>
      )}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  // Tables reach this far past the text's right edge, and must not be cut off there.
  box: { marginRight: -16, paddingRight: 16 },
  whole: { ...cropped, maxHeight: FOLD_ABOVE },
  closed: { ...cropped, height: 380 },
  fade: { position: 'absolute', left: 0, right: 0, bottom: 0, height: 72 },
  button: { flexDirection: 'row', alignItems: 'center', alignSelf: 'flex-start', gap: 4, paddingVertical: 6 },
  label: { fontFamily: fonts.sans, fontSize: 13.5, fontWeight: '600', color: c.textLink },
}));
