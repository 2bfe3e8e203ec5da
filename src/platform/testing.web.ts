import type { NotificationTap, Permission } from './types';

/**
 * What a journey answers for the phone's services that a browser lacks. It fills in the object before the
 * app starts, and may change it while the app runs:
 *
 *     await page.addInitScript(() => { window.wickloftTest = { device: { appVersion: '1.2.0' } }; });
 *
 * Each browser twin adds its own optional entry here and reads it anew at every call.
 */
export interface PhoneAnswers {
  /** Set to `[]` to collect what the app asked of the phone that leaves no mark on the page. */
  asked?: { service: string; detail?: unknown }[];
  /** Laid over what the browser tells about itself: the names that `device.ts` exports. */
  device?: Partial<{
    deviceName: string;
    appVersion: string;
    nativeBuild: string;
    applicationId: string;
    variant: string;
    pushProjectId: string;
    crashKey: string;
    updateHost: string;
  }>;
  /** Notifications. Without this entry they are denied, since a page gets no push. */
  push?: {
    permission?: Permission;
    /** What the person answers when asked for the permission. */
    allows?: boolean;
    token?: string;
    /** The tap that opened the app. */
    openedBy?: NotificationTap;
  };
  /** Whether a newer version waits over the air. Without this entry the build has no such updates. */
  update?: 'available' | 'none';
  /** Set to true for a phone that can install packages. What was handed to its installer is noted in `asked`. */
  installer?: boolean;
  /** A phone that can change the app's icon, and the one that was chosen: null is the one it came with. */
  icon?: { name: string | null };
  /** A build that draws PDFs: the picture of each page, the same for every file. */
  pdfPages?: string[];
}

/**
 * What a journey can make happen while the app runs, by an event on the window:
 *
 *     window.dispatchEvent(new CustomEvent('phone:tap', { detail: { id: '1', button: null, data } }));
 */
export interface PhoneHappenings {
  /** The person taps a notification. */
  'phone:tap': NotificationTap;
  /** A notification with this data arrives. Whether it showed is noted in `asked`. */
  'phone:notification': Record<string, unknown>;
}

declare global {
  interface Window {
    wickloftTest?: PhoneAnswers;
  }
}

export function phoneAnswers(): PhoneAnswers {
  return window.wickloftTest ?? {};
}

/** Notes a request to the phone (a buzz, a badge, the settings) for a journey that watches for it. */
export function noteAsked(service: string, detail?: unknown): void {
  phoneAnswers().asked?.push({ service, detail });
}

/** Follows something that a journey makes happen. Returns the way to stop. */
export function onHappening<Name extends keyof PhoneHappenings>(
  name: Name,
  listener: (detail: PhoneHappenings[Name]) => void,
): () => void {
  const hear = (event: Event) => listener((event as CustomEvent<PhoneHappenings[Name]>).detail);
  window.addEventListener(name, hear);
  return () => window.removeEventListener(name, hear);
}
