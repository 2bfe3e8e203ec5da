/*
 * Lays out a page with a dark upper area and a card below it, for screens with fields to fill in.
 * AuthFrame puts `top` and `children` into one scrolling page and covers the status bar's strip.
 * Brand is made to stand in the upper area, where it grows to fill the height and sets the name at
 * its lower end. Both take their styles from the same useStyles.
 */
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { PageWithFields } from '#/platform/pageWithFields';
import { StatusBarContent } from '#/platform/statusBar';
import { IconButton } from '#/ui/controls/button';
import { AgentMark } from '#/ui/glyphs';
import { createStyles } from '#/ui/theme';
import { palette, serif } from '#/ui/tokens';

interface AuthFrameProps {
  /** Stands in the dark upper area. */
  top: ReactNode;
  /** Stand on the card below. */
  children: ReactNode;
  /** How many points the focused field keeps above the keyboard. */
  keepVisible?: number;
}

/**
 * The safe insets go into the padding, so the backgrounds still reach the edges of the screen.
 * With a top inset of 47 and a bottom one of 34, the upper area is padded by 55 points and the
 * card by 58.
 */
export function AuthFrame({ top, children, keepVisible = 24 }: AuthFrameProps) {
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  return (
    <View style={styles.window}>
      <StatusBarContent colour="light" />
      <PageWithFields
        bottomOffset={keepVisible}
        bounces={false}
        overScrollMode="never"
        showsVerticalScrollIndicator={false}
        contentContainerStyle={styles.page}
      >
        <View style={[styles.top, { paddingTop: insets.top + 8 }]}>{top}</View>
        <View style={[styles.card, { paddingBottom: insets.bottom + 24 }]}>{children}</View>
      </PageWithFields>
      {/* Nothing scrolls behind the clock. */}
      <View style={[styles.statusBar, { height: insets.top }]} />
    </View>
  );
}

/** The product's name, with a way back when there is one. */
export function Brand({ back }: { back?: () => void }) {
  const styles = useStyles();
  // A fragment, so that the button and the name become direct children of the upper area and its
  // flex layout applies to them.
  return (
    <>
      {back && <IconButton icon="chevron-left" label="Back" dark onPress={back} />}
      <View style={styles.brand}>
        <View style={styles.nameLine}>
          <Text role="heading" style={styles.name}>
            Wickloft
          </Text>
          <AgentMark size={24} color={palette.signal400} />
        </View>
        <Text style={styles.promise}>Where your team and its agents work in the same rooms.</Text>
      </View>
    </>
  );
}

/**
 * `page` and `top` both grow: on a tall screen the upper area takes the spare height and the card
 * rests at the bottom, while longer content scrolls. The status bar's strip lies over the page in
 * the same colour as the window and lets touches through.
 */
const useStyles = createStyles((c) => ({
  window: { flex: 1, backgroundColor: c.hallwayBg },
  page: { flexGrow: 1 },
  top: { flexGrow: 1, paddingHorizontal: 12, paddingBottom: 28 },
  card: {
    gap: 12,
    paddingTop: 24,
    paddingHorizontal: 20,
    borderTopLeftRadius: 28,
    borderTopRightRadius: 28,
    backgroundColor: c.surfaceRoom,
  },
  statusBar: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    backgroundColor: c.hallwayBg,
    pointerEvents: 'none',
  },
  brand: { flexGrow: 1, justifyContent: 'flex-end', paddingTop: 48, paddingHorizontal: 12, gap: 10 },
  nameLine: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  name: { ...serif(46), color: '#FFFFFF' },
  promise: { ...serif(19, 1.3, -0.005), color: c.hallwayTextMuted },
}));
