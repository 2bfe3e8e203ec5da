import type { LegendListProps, LegendListRef } from '@legendapp/list/react-native';
import type { ReactNode, Ref, RefAttributes } from 'react';
import type { ScrollViewProps, StyleProp, ViewStyle } from 'react-native';
import type { SharedValue } from 'react-native-reanimated';

/** The shapes that a phone service shares with its browser twin. */

export interface AlertButton {
  text: string;
  style?: 'cancel' | 'destructive';
  onPress?: () => void;
}

export interface AlertQuestion {
  title: string;
  message?: string;
  /** At most three. Without any, one "OK" closes the alert. */
  buttons?: AlertButton[];
}

/** JSON documents under text keys, each with the time of its last write. Everything may throw. */
export interface Documents {
  read(key: string): string | null;
  write(key: string, json: string, at: number): void;
  /** The keys that start with exactly this text. */
  keys(prefix: string): string[];
  /** Deletes the documents whose key starts with exactly this text. */
  clear(prefix: string): void;
  /** Of the documents whose key contains `part`, keeps only the `keep` written last. */
  trim(part: string, keep: number): void;
}

/** One of the phone's accessibility switches, followed live. It reads false until the phone has answered. */
export interface PhoneSwitch {
  current(): boolean;
  subscribe(listener: () => void): () => void;
}

export type Feedback = 'light' | 'medium' | 'selection' | 'success' | 'warning' | 'error';

export interface RefreshProps {
  refreshing: boolean;
  onRefresh: () => void;
  colour?: string;
  /** How far below the list's top the spinner rests, for lists that run under a header. */
  progressViewOffset?: number;
  /** The scroll view that this is given to as `refreshControl` fills these in. */
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

export interface WebFrameHandle {
  /** Sends the page a text, which arrives as a "message" event on its document. */
  post(text: string): void;
}

export interface WebFrameProps {
  /** The page's own text, or the address that it loads from. */
  source: { html: string } | { uri: string };
  /** What a screen reader calls the page. */
  title: string;
  /** Decides about every address before it loads. Without it the frame stays on the page it was given. */
  onNavigate?: (url: string) => boolean;
  /** Whether the page may run scripts, and with them send messages. Off unless given. */
  scripts?: boolean;
  /**
   * The width in points that the page's own viewport asks for; the page is scaled to the frame. The phone
   * reads it from the page, a browser's frame has to be told.
   */
  pageWidth?: number;
  /** A mere picture of the page: it doesn't scroll and is passed over by the keyboard. */
  still?: boolean;
  onLoadStart?: () => void;
  onLoadEnd?: () => void;
  /** A page didn't load, or broke. What the frame shows then is nothing to read. */
  onFail?: () => void;
  /** A text that the page sent, with the address of that page. */
  onMessage?: (text: string, from: string) => void;
  style?: StyleProp<ViewStyle>;
  ref?: Ref<WebFrameHandle>;
}

/** A file on this phone, ready to be sent. */
export interface PhoneFile {
  uri: string;
  name: string;
  type: string;
  size?: number | null;
}

/** What a picker or the camera gave. Null stands for what it didn't tell. */
export interface PickedItem {
  uri: string;
  name: string | null;
  type: string | null;
  size: number | null;
  video: boolean;
}

export interface DocumentChoice {
  several: boolean;
  /** A larger file is named with its size, but not copied: the app can't read it. Null or 0 for no limit. */
  maxBytes?: number | null;
}

/** A file in the app's cache folder. */
export interface CachedFile {
  uri: string;
  size: number;
}

export interface Download {
  /** The whole file, or null once it was cancelled. Fails when the file didn't come. */
  done: Promise<CachedFile | null>;
  cancel(): void;
}

/** Bytes written so far, and all of them when the server tells. */
export type DownloadProgress = (written: number, total: number | null) => void;

export type HashAlgorithm = 'MD5' | 'SHA-256';

export type Permission = 'granted' | 'undetermined' | 'denied';

/** A sound being played. Times are seconds; the duration is 0 until it is known. */
export interface Player {
  position: number;
  duration: number;
  playing: boolean;
  /** The sound has just played to its end. */
  finished: boolean;
  /** The sound can't be played, and this player can't try again. */
  failed: boolean;
  /** Starts over when the last play came to its end. */
  play(): void;
  pause(): void;
  seek(seconds: number): void;
}

export interface RecorderReport {
  durationMs: number;
  /** Decibels below full scale: 0 is the loudest. Null when the microphone tells nothing. */
  level: number | null;
}

export interface Recording {
  /** Ends the recording and gives its file's address, or null when nothing was recorded. */
  stop(): Promise<string | null>;
}

export interface CameraHandle {
  /** Records until `stop` or for `seconds` at most. Gives the file's address, or null when nothing came. */
  record(seconds: number): Promise<string | null>;
  stop(): void;
}

export interface LiveCameraProps {
  facing: 'front' | 'back';
  onReady: () => void;
  /** The camera doesn't start, mostly since another app has it. When it's free, `onReady` still comes. */
  onMissing: () => void;
  ref?: Ref<CameraHandle>;
  style?: StyleProp<ViewStyle>;
}

export interface VideoPlayerProps {
  uri: string;
  /** Starts as soon as it can. Otherwise the person starts it. */
  autoPlay?: boolean;
  /** The video can't be played. If it had `begun`, the file itself is sound, and the connection was lost. */
  onFail: (begun: boolean) => void;
  style?: StyleProp<ViewStyle>;
}

export interface NotificationChannel {
  id: string;
  name: string;
  /** A sound file of the app package; the phone's own sound when absent. */
  sound?: string;
  /** Milliseconds of pause and vibration in turn. */
  vibration: number[];
  light: string;
}

export interface NotificationButton {
  id: string;
  title: string;
}

/** A notification that the person tapped. */
export interface NotificationTap {
  id: string;
  /** The button tapped, or null for the notification itself. */
  button: string | null;
  data: Record<string, unknown>;
}

export interface PdfPages {
  pageCount(uri: string): Promise<number>;
  /** Draws a page, counted from 0, `width` pixels wide and gives the picture's address. */
  renderPage(uri: string, page: number, width: number): Promise<string>;
}

/** A step that led to a crash. */
export interface CrashTrace {
  category?: string;
  message?: string;
  data?: Record<string, unknown>;
}

/** A crash as it is about to be reported. */
export interface CrashEvent {
  message?: string;
  exception?: { values?: { value?: string }[] };
  request?: unknown;
  user?: unknown;
  extra?: unknown;
}

export interface CrashFilters {
  /** What to keep of a step, or null to drop it. */
  trace<Trace extends CrashTrace>(trace: Trace): Trace | null;
  event<Event extends CrashEvent>(event: Event): Event;
}

export interface ModalWindowProps {
  /** The phone's back action, and Escape in a browser. The window stays until it is no longer drawn. */
  onBack: () => void;
  /** The `id` of the element that names the window for a screen reader. */
  labelledBy?: string;
  children: ReactNode;
}

export interface ArrowKeysProps {
  /** How many buttons stand in a row, for the keys up and down. */
  columns?: number;
  /** The button, counted from 0, that the Tab key comes to. */
  entry: number;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** The list library's own props, but for what each list here sees to itself. */
type ListProps<Item> = Omit<LegendListProps<Item>, 'refScrollView' | 'onMetricsChange'>;

/** `keyboardOffset` tells how much less than the keyboard's height the content rises. */
export type ChatListProps<Item> = ListProps<Item> & RefAttributes<LegendListRef> & { keyboardOffset: number };

export type LongListProps<Item> = ListProps<Item> &
  RefAttributes<LegendListRef> &
  // Browsers have no keyboard that a list could close, so the library's types for them lack this property.
  Pick<ScrollViewProps, 'keyboardDismissMode'> & {
    /** Something is typed above or below the rows: the keyboard doesn't cover it. */
    holdsField?: boolean;
  };

export type CollapsingListProps<Item> = Omit<
  ListProps<Item>,
  'onScroll' | 'onScrollBeginDrag' | 'onScrollEndDrag' | 'onMomentumScrollEnd'
> & {
  /** Follows the list's scroll offset on the animation runtime. */
  offset: SharedValue<number>;
  /** Where the list goes on to from the offset at which it came to rest; the same one to stay. */
  restAt: (offset: number) => number;
};
