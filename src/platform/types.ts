import type { ReactNode, Ref } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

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
  /** Lays the page out this many points wide and scales it to the frame. */
  pageWidth?: number;
  onLoadStart?: () => void;
  onLoadEnd?: () => void;
  /** A text that the page sent, with the address of that page. */
  onMessage?: (text: string, from: string) => void;
  style?: StyleProp<ViewStyle>;
  ref?: Ref<WebFrameHandle>;
}
