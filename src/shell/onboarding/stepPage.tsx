/*
 * Lays out the frame that the steps share: a bar on top, a scrolling middle and a foot with the
 * buttons. A step passes in its texts, fields and buttons, while the way back, the place and the
 * error are read from `setup`. The bar and the foot stand outside the scrolling part, so they stay
 * in view however long a step gets.
 */
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { PageWithFields } from '#/platform/pageWithFields';
import { AboveKeyboard } from '#/ui/aboveKeyboard';
import { IconButton } from '#/ui/controls/button';
import { ErrorLine } from '#/ui/controls/text';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, palette, serif, type } from '#/ui/tokens';
import { type Setup, STEPS } from './setup';

interface StepPageProps {
  /**
   * Read here for `back`, `place` and `error`, but not for `busy`: the buttons in `foot` have to
   * take that from the step itself.
   */
  setup: Setup;
  eyebrow: string;
  heading: string;
  lead: string;
  children?: ReactNode;
  /** The step's buttons. */
  foot: ReactNode;
}

/** One step: the way so far, what it asks, and its buttons, which stay above the keyboard. */
export function StepPage({ setup, eyebrow, heading, lead, children, foot }: StepPageProps) {
  const styles = useStyles();
  // The page fills the whole screen, so the insets are added by hand: the top one to the bar, the
  // bottom one to the foot. With a bottom inset of 34, the foot's padding there is 34 + 12 = 46.
  const insets = useSafeAreaInsets();
  return (
    <View style={styles.page}>
      <View style={[styles.bar, { paddingTop: insets.top + 4 }]}>
        {setup.back ? (
          <IconButton icon="chevron-left" label="Back" onPress={setup.back} />
        ) : (
          <View style={styles.noBack} />
        )}
        <Progress place={setup.place} />
        <Text style={styles.count}>{`${setup.place + 1}/${STEPS.length}`}</Text>
      </View>
      <PageWithFields
        bottomOffset={150}
        showsVerticalScrollIndicator={false}
        contentContainerStyle={styles.content}
      >
        <Eyebrow>{eyebrow}</Eyebrow>
        <Heading>{heading}</Heading>
        <Lead>{lead}</Lead>
        {children}
        {setup.error !== undefined && <ErrorLine style={styles.error}>{setup.error}</ErrorLine>}
      </PageWithFields>
      <AboveKeyboard overlap={insets.bottom}>
        <View style={[styles.foot, { paddingBottom: insets.bottom + 12 }]}>{foot}</View>
      </AboveKeyboard>
    </View>
  );
}

/**
 * Hidden from screen readers, because the count beside it says the same in words. `place` starts
 * at 0: at 2 of the six steps, dots 0 and 1 are dark, dot 2 is the wide one and dots 3 to 5 are
 * pale, next to "3/6".
 */
function Progress({ place }: { place: number }) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <View aria-hidden style={styles.dots}>
      {STEPS.map((step, index) => {
        const colour = index < place ? c.textStrong : c.lineStrong;
        // Comes after `styles.dot` in the list below, so its width of 24 wins over the 7 there,
        // while height and radius stay.
        const look = index === place ? styles.dotNow : { backgroundColor: colour };
        return <View key={step} style={[styles.dot, look]} />;
      })}
    </View>
  );
}

function Eyebrow({ children }: { children: string }) {
  const styles = useStyles();
  return <Text style={styles.eyebrow}>{children}</Text>;
}

/**
 * The role lets screen readers announce the text as a heading, which its size alone would not.
 */
function Heading({ children }: { children: string }) {
  const styles = useStyles();
  return (
    <Text role="heading" style={styles.heading}>
      {children}
    </Text>
  );
}

function Lead({ children }: { children: string }) {
  const styles = useStyles();
  return <Text style={styles.lead}>{children}</Text>;
}

/**
 * `noBack` is an empty box that takes the place of the back button. Without it the bar would have
 * two children, and `space-between` would push the dots to the left edge.
 */
const useStyles = createStyles((c) => ({
  page: { flex: 1, backgroundColor: c.surfaceRoom },
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingLeft: 8,
    paddingRight: 16,
    paddingBottom: 4,
  },
  noBack: { width: 44, height: 44 },
  dots: { flexDirection: 'row', gap: 6 },
  dot: { width: 7, height: 7, borderRadius: 3.5 },
  dotNow: { width: 24, backgroundColor: palette.signal400 },
  count: { ...type.meta, minWidth: 36, textAlign: 'right', color: c.textFaint },
  content: { flexGrow: 1, paddingTop: 20, paddingHorizontal: 20, paddingBottom: 24 },
  eyebrow: { ...type.label, color: c.agentInk },
  heading: { ...serif(32), marginTop: 10, color: c.textStrong },
  lead: {
    fontFamily: fonts.sans,
    fontSize: 15.5,
    lineHeight: 22,
    marginTop: 10,
    marginBottom: 20,
    color: c.textMuted,
  },
  error: { marginTop: 16 },
  foot: {
    gap: 8,
    paddingTop: 12,
    paddingHorizontal: 20,
    borderTopWidth: 1,
    borderTopColor: c.line,
    backgroundColor: c.surfaceRoom,
  },
}));
