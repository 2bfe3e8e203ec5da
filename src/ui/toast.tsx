import { createContext, type ReactNode, use, useId, useLayoutEffect, useRef, useState } from 'react';
import { Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { reasonOf } from '#/core/server/reason';
import { doubtAfter } from '#/core/workspace/buses';
import { useKeyboardHeight } from '#/platform/keyboard';
import { leavesWithScreen } from '#/platform/modalWindow';
import { useScreenFocused } from '#/platform/screenFocused';
import { Icon, type IconName } from './icon';
import { Pressable } from './pressable';
import { createStyles } from './theme';
import { fonts, palette } from './tokens';

interface ToastOptions {
  /** Makes it a notice at the top of the screen. */
  title?: string;
  action?: { label: string; onPress: () => void };
  /** What a tap on the toast does. */
  onPress?: () => void;
  /** Milliseconds it stays. */
  duration?: number;
  /** It stays on the screen when a sheet opens, where it would lie over the fields. */
  belowSheets?: boolean;
  icon?: IconName;
}

interface Toast {
  /**
   * Replaces the toast in the same place. Notices of messages stand at the top, so they don't take away
   * "Undo". Returns a function that hides the toast before its time.
   */
  show(text: string, options?: ToastOptions): () => void;
  /**
   * Says with a warning sign what went wrong: an error in its own words, or in the given ones when it has none.
   * A text is said as it is. Whatever is shown is loaded again when the failed change may have been made.
   */
  fail(failure: unknown, otherwise?: string): void;
}

type Place = 'top' | 'bottom';

interface ShownToast extends Omit<ToastOptions, 'duration' | 'icon'> {
  id: number;
  place: Place;
  icon: IconName;
  text: string;
}

const ToastContext = createContext<Toast>({ show: () => () => {}, fail: doubtAfter });

export function useToast(): Toast {
  return use(ToastContext);
}

interface ToastHost {
  /** At most one in each place. */
  toasts: readonly ShownToast[];
  hide(place: Place): void;
  /** The open sheets, the topmost last. */
  sheets: readonly string[];
  /** Returns what takes the sheet off again. */
  addSheet(id: string): () => void;
}

const HostContext = createContext<ToastHost>({
  toasts: [],
  hide: () => {},
  sheets: [],
  addSheet: () => () => {},
});

export function ToastProvider({ children }: { children: ReactNode }) {
  const [toasts, setToasts] = useState<readonly ShownToast[]>([]);
  const [sheets, setSheets] = useState<readonly string[]>([]);
  const timers = useRef<Partial<Record<Place, ReturnType<typeof setTimeout>>>>({});
  const hide = (place: Place) => setToasts((shown) => shown.filter((toast) => toast.place !== place));

  // These functions stay the same for good: a component that shows toasts isn't drawn again with each one.
  const [value] = useState<Toast>(() => {
    const put = (icon: IconName, text: string, { duration = 2600, ...options }: ToastOptions = {}) => {
      const place = options.title ? 'top' : 'bottom';
      const toast = { ...options, id: Date.now(), place, icon, text } as const;
      clearTimeout(timers.current[place]);
      setToasts((shown) => [...shown.filter((other) => other.place !== place), toast]);
      timers.current[place] = setTimeout(() => hide(place), duration);
      return () => setToasts((shown) => shown.filter((other) => other !== toast));
    };
    return {
      show: (text, { icon, ...options } = {}) =>
        put(icon ?? (options.title ? 'message-square' : 'check'), text, options),
      fail(failure, otherwise) {
        put('triangle-alert', typeof failure === 'string' ? failure : reasonOf(failure, otherwise));
        doubtAfter(failure);
      },
    };
  });
  const [addSheet] = useState(() => (id: string) => {
    setSheets((open) => [...open, id]);
    return () => setSheets((open) => open.filter((other) => other !== id));
  });

  return (
    <ToastContext value={value}>
      <HostContext value={{ toasts, hide, sheets, addSheet }}>
        {children}
        <ToastCards sheet={undefined} />
      </HostContext>
    </ToastContext>
  );
}

/** A sheet's window covers the app's own toast, so the topmost sheet in sight shows it instead. */
export function ToastOverSheet() {
  const { addSheet } = use(HostContext);
  const id = useId();
  const inSight = useScreenFocused() || !leavesWithScreen;
  useLayoutEffect(() => (inSight ? addSheet(id) : undefined), [addSheet, id, inSight]);
  return <ToastCards sheet={id} />;
}

/** The toasts that show in this sheet or, without one, on the screen below all sheets. */
function ToastCards({ sheet }: { sheet: string | undefined }) {
  const { toasts, sheets } = use(HostContext);
  return toasts
    .filter(({ belowSheets }) => sheet === (belowSheets ? undefined : sheets.at(-1)))
    .map((toast) => <ToastCard key={`${toast.place} ${toast.id}`} toast={toast} />);
}

function ToastCard({ toast }: { toast: ShownToast }) {
  const { icon, title, text, action, onPress, place } = toast;
  const { hide } = use(HostContext);
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  const keyboard = useKeyboardHeight();
  const edge =
    place === 'top' ? { top: insets.top + 8 } : { bottom: Math.max(insets.bottom, 10, keyboard) + 74 };

  const content = (
    <>
      <Icon name={icon} size={16} color={palette.signal400} />
      <View style={styles.words}>
        {title ? (
          <Text numberOfLines={1} style={styles.title}>
            {title}
          </Text>
        ) : null}
        <Text numberOfLines={title ? 2 : 3} style={[styles.text, title ? styles.titledText : null]}>
          {text}
        </Text>
      </View>
    </>
  );

  const hideThen = (next?: () => void) => () => {
    hide(place);
    next?.();
  };

  return (
    <View role="alert" aria-live="assertive" style={[styles.toast, edge]}>
      {/* A toast at the top covers the back button, so a tap at least takes the toast away. */}
      {onPress || place === 'top' ? (
        <Pressable role="button" onPress={hideThen(onPress)} style={styles.body}>
          {content}
        </Pressable>
      ) : (
        <View style={styles.body}>{content}</View>
      )}
      {action ? (
        <Pressable role="button" hitSlop={8} onPress={hideThen(action.onPress)} style={styles.action}>
          <Text style={styles.actionLabel}>{action.label}</Text>
        </Pressable>
      ) : null}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  toast: {
    position: 'absolute',
    left: 16,
    right: 16,
    flexDirection: 'row',
    paddingRight: 6,
    alignItems: 'center',
    borderWidth: 1,
    borderRadius: 16,
    // Sets it off from what is dark below it.
    borderColor: 'rgba(255,255,255,0.16)',
    backgroundColor: palette.ink900,
    shadowColor: '#000000',
    shadowOpacity: 0.3,
    shadowRadius: 16,
    shadowOffset: { width: 0, height: 12 },
    elevation: 12,
  },
  // The space around the words belongs to them: a tap there counts as one on the toast.
  body: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingVertical: 13,
    paddingLeft: 16,
    paddingRight: 10,
  },
  words: { flex: 1 },
  title: { fontFamily: fonts.sans, fontSize: 14, fontWeight: '600', color: '#FFFFFF' },
  text: { fontFamily: fonts.sans, fontSize: 14.5, color: '#FFFFFF' },
  titledText: { color: c.hallwayTextMuted },
  action: { paddingRight: 10 },
  actionLabel: { fontFamily: fonts.sans, fontSize: 14, fontWeight: '600', color: palette.signal400 },
}));
