import { createContext, type ReactNode, use, useEffect, useId } from 'react';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { KeyboardAvoidingView } from 'react-native-keyboard-controller';
import Animated from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useOnChange } from '#/core/onChange';
import { pointersOnly } from '#/platform/control';
import { useKeyboardHeight } from '#/platform/keyboard';
import { ModalWindow } from '#/platform/modalWindow';
import { useScreenFocused } from '#/platform/screenFocused';
import { useWindowSize } from '#/platform/windowSize';
import { IconButton } from './controls/button';
import { Words } from './controls/text';
import { goneOn } from './goingOn';
import { Holding, Pressable } from './pressable';
import { RevealContext } from './revealer';
import { useSheetMotion } from './sheetMotion';
import { SheetScroll } from './sheetScroll';
import { createStyles } from './theme';
import { ToastOverSheet } from './toast';
import { serif, type } from './tokens';

interface SheetControls {
  /** Closes the sheet, and then does what has to wait until it has gone. Only the first call counts. */
  close(then?: () => void): void;
  /** Closes the sheet when its work is done, and calls `then`, even if the person has already closed it. */
  finish(then: () => void): void;
  /** Whether it is on its way out. */
  isClosing(): boolean;
}

const SheetContext = createContext<SheetControls>({
  close: (then) => then?.(),
  finish: (then) => then(),
  isClosing: () => false,
});

/** The sheet around the caller. Outside any, `close` goes straight on to what follows. */
export function useSheet(): SheetControls {
  return use(SheetContext);
}

interface SheetProps {
  /** The sheet has gone: the caller stops drawing it. */
  onClose: () => void;
  title?: ReactNode;
  /** For a title that has to be read to its end; others take two lines at most. */
  wholeTitle?: boolean;
  sub?: string;
  /** Stands in place of the close button. */
  action?: ReactNode;
  /** Stays visible under the body while that scrolls. */
  foot?: ReactNode;
  /** Dark in both looks. */
  dark?: boolean;
  /** As high as the screen. */
  full?: boolean;
  /** It holds what nobody can make again, such as a recording: only the person closes it. */
  stays?: boolean;
  /** Whether the body scrolls; false for content that scrolls by itself. */
  scroll?: boolean;
  scrollEnabled?: boolean;
  bodyStyle?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

export function Sheet({
  onClose,
  title,
  wholeTitle = false,
  sub,
  action,
  foot,
  dark = false,
  full = false,
  stays = false,
  ...body
}: SheetProps) {
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  const { height } = useWindowSize();
  const typing = useKeyboardHeight() > 0;
  const { close, isClosing, dragHandlers, scrimStyle, panelStyle } = useSheetMotion(onClose);
  const finish = (then: () => void) => (isClosing() ? then() : close(then));
  const titleId = useId();
  useEffect(goneOn, []);
  // A notification leads to another screen, and the sheet would stand before it.
  useOnChange(useScreenFocused(), (focused) => !focused && !stays && close());

  return (
    <ModalWindow onBack={() => close()} labelledBy={title ? titleId : undefined}>
      <SheetContext value={{ close, finish, isClosing }}>
        <Holding onHold={undefined}>
          <Animated.View style={[StyleSheet.absoluteFill, styles.scrim, scrimStyle]} />
          <KeyboardAvoidingView behavior="padding" style={[styles.stage, { paddingTop: insets.top + 8 }]}>
            {/* Keyboards use the close button, which does the same. */}
            <Pressable
              {...pointersOnly}
              aria-label="Close"
              onPress={() => close()}
              style={StyleSheet.absoluteFill}
            />
            <Animated.View
              accessibilityViewIsModal
              style={[
                styles.panel,
                dark && styles.darkPanel,
                full ? styles.fullPanel : { maxHeight: height - insets.top - 40 },
                { paddingBottom: typing ? 10 : Math.max(insets.bottom, 12) },
                panelStyle,
              ]}
            >
              <View {...dragHandlers}>
                <View style={[styles.grabber, dark && styles.darkGrabber]} />
                {title ? (
                  <View style={styles.titleRow}>
                    <View style={styles.titles}>
                      {/* One stop for a screen reader, whatever the title is made of. */}
                      <View accessible id={titleId}>
                        <Words lines={wholeTitle ? 0 : 2} style={[styles.title, dark && styles.darkTitle]}>
                          {title}
                        </Words>
                      </View>
                      {sub ? <Text style={[styles.sub, dark && styles.darkSub]}>{sub}</Text> : null}
                    </View>
                    {action ?? <IconButton icon="x" label="Close" dark={dark} onPress={() => close()} />}
                  </View>
                ) : (
                  <View style={styles.untitled} />
                )}
              </View>
              <SheetBody full={full} {...body} />
              {foot ? <View style={styles.foot}>{foot}</View> : null}
            </Animated.View>
          </KeyboardAvoidingView>
          <ToastOverSheet />
        </Holding>
      </SheetContext>
    </ModalWindow>
  );
}

type SheetBodyProps = Pick<SheetProps, 'full' | 'scroll' | 'scrollEnabled' | 'bodyStyle' | 'children'>;

function SheetBody({ full, scroll = true, scrollEnabled, bodyStyle, children }: SheetBodyProps) {
  const styles = useStyles();
  const size = full ? styles.growing : styles.shrinking;
  if (!scroll) {
    // The sheet that opened this one may scroll, but only for its own fields, not for those in here.
    return (
      <RevealContext value={null}>
        <View style={[size, styles.box, bodyStyle]}>{children}</View>
      </RevealContext>
    );
  }
  return (
    <SheetScroll style={size} contentStyle={[styles.scrolled, bodyStyle]} scrollEnabled={scrollEnabled}>
      {children}
    </SheetScroll>
  );
}

const useStyles = createStyles((c) => ({
  scrim: { backgroundColor: c.scrim },
  stage: { flex: 1, justifyContent: 'flex-end' },
  panel: {
    flexShrink: 1,
    borderTopLeftRadius: 28,
    borderTopRightRadius: 28,
    backgroundColor: c.surfaceRoom,
    shadowColor: '#000000',
    shadowOpacity: 0.25,
    shadowRadius: 24,
    shadowOffset: { width: 0, height: -12 },
    elevation: 24,
  },
  fullPanel: { flex: 1, borderTopLeftRadius: 20, borderTopRightRadius: 20 },
  darkPanel: { backgroundColor: c.hallwaySheet },
  grabber: {
    alignSelf: 'center',
    width: 38,
    height: 5,
    marginTop: 8,
    marginBottom: 2,
    borderRadius: 3,
    backgroundColor: c.lineStrong,
  },
  darkGrabber: { backgroundColor: 'rgba(255,255,255,0.18)' },
  untitled: { height: 10 },
  titleRow: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingTop: 8,
    paddingHorizontal: 16,
    paddingBottom: 10,
  },
  titles: { flex: 1 },
  // Words that can be selected would end the drag of a mouse.
  title: { ...serif(22, 1.15, -0.015), color: c.textStrong, userSelect: 'none' },
  darkTitle: { color: '#FFFFFF' },
  sub: { ...type.small, marginTop: 3, color: c.textMuted, userSelect: 'none' },
  darkSub: { color: c.hallwayTextFaint },
  growing: { flex: 1 },
  shrinking: { flexGrow: 0, flexShrink: 1 },
  box: { paddingHorizontal: 16 },
  scrolled: { paddingHorizontal: 16, paddingBottom: 8 },
  foot: { gap: 8, paddingTop: 10, paddingHorizontal: 16 },
}));
