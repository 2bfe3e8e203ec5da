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
    systemVersion: string;
    appVersion: string;
    nativeBuild: string;
    applicationId: string;
    variant: string;
    pushProjectId: string;
    crashKey: string;
  }>;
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
